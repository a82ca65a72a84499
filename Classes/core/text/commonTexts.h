#pragma once
// The numbers of the texts that windows of every feature show: text(kOkCaption). All others are named where they are used.

namespace zav {

inline constexpr int kOkCaption = 1020, kCancelCaption = 1021, kBackCaption = 8038, kCloseCaption = 11067;
inline constexpr int kSilverName = 8107, kGoldName = 8108;
inline constexpr int kLacksSilver = 1002, kLacksVipLevel = 1004, kLacksGold = 1006;
inline constexpr int kHintTitle = 12361;  // of message boxes

}  // namespace zav
