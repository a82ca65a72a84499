#pragma once
// The numbers of the texts that windows of every feature show: text(kOkCaption). All others are named where they are used, or
// stand there as numbers where the line itself explains them.

namespace zav {

inline constexpr int kOkCaption = 1020, kCancelCaption = 1021, kBackCaption = 8038, kCloseCaption = 11067;
inline constexpr int kSilverName = 8107, kGoldName = 8108;
inline constexpr int kLacksSilver = 1002, kLacksVipLevel = 1004, kLacksGold = 1006, kLacksInsight = 1005, kLevelIsTooLow = 3023;
// captions and heads
inline constexpr int kConfirmCaption = 3103, kGoCaption = 3006, kDeleteCaption = 8181, kExchangeCaption = 8040,
                     kClaimGiftCaption = 12397, kAddFriendCaption = 12048, kWhisperCaption = 12049, kRewardsCaption = 8160;
inline constexpr int kRankHead = 11029, kLevelHead = 12057, kClassHead = 2319, kInsightName = 8109, kFailure = 12191;
// with a number
inline constexpr int kGoldAmount = 40004, kSilverAmount = 20018, kFameAmount = 20019, kTimesAmount = 4030, kFameIs = 4027;
inline constexpr int kHintTitle = 12361;  // of message boxes

}  // namespace zav
