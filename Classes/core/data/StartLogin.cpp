#include "core/data/StartLogin.h"

#include "core/ui/UiHelpers.h"
#include "engine/io/UserDefaults.h"

namespace zav {

namespace {
struct Keys {
    const char *known, *answer;  // a flag: the answer was written; "1": don't ask
};
// Their names are fixed: players have them on their devices.
constexpr Keys kKeys[] = {
    {"goldTouchInfoXml", "touchclosed"},                              // 1: gold touch
    {"jinshuInfoXml", "jinshuclosed"},                                // blood pill
    {"goldForgeXml", "goldforgeclosed"},                              // holy weapon
    {"goldGemXml", "goldgemclosed"},                                  // gem
    {"buyTiliXml", "buyTiliclosed"},                                  // 5: vigour
    {"clearCD1Xml", "clearCD1closed"},                                // cooldown of the quiz
    {"clearCD2Xml", "clearCD2closed"},                                // cooldown of a seal
    {"clearCD3Xml", "clearCD3closed"},                                // cooldown of the arena
    {"buyGroundXml", "buyGroundclosed"},                              // seal position
    {"updateGroundXml", "updateGroundclosed"},                        // 10: its next grade
    {"refreshJYXml", "refreshJYclosed"},                              // other seals
    {"refreshJYFullXml", "refreshJYFullclosed"},                      // highest seal
    {"prayGoldXml", "prayGoldclosed"},                                // guild prayer
    {"tailGoldXml", "tailGoldclosed"},                                // attempts at spirit beasts
    {"FYGoldXml", "FYGoldclosed"},                                    // 15: sealing a beast
    {"drawCardsXml", "drawCardsclosed"},                              // another card
    {"flowerGoldXml", "flowerGoldclosed"},                            // flowers
    {"callHelperXml", "callHelperclosed"},                            // mark host
    {"goldPillXml", "goldPillclosed"},                                // gold pill
    {"relifeXml", "relifeclosed"},                                    // 20: rebirth at the world boss
    {"reviveAtOnceXml", "reviveAtOnceclosed"},                        // revival there
    {"inspireGoldXml", "inspireGoldclosed"},                          // inspiration there
    {"mysteryShopXml", "mysteryShopclosed"},                          // new goods of the mysterious shop
    {"finishedTaskQuickXml", "finishedTaskQuickclosed"},              // faster convoy
    {"finishedTaskImmediatelyXml", "finishedTaskImmediatelyclosed"},  // 25: finished convoy
    {"refreshTaskXml", "refreshTaskclosed"},                          // other convoys
    {"getSTaskXml", "getSTaskclosed"},                                // best convoy
    {"refreshTimeXml", "refreshTimeclosed"},                          // cooldown of robbing
    {"callHelperGolemXml", "callHelperGolemclosed"},                  // helper at the great seal
    {"gemGoldStepXml", "gemGoldStepclosed"},                          // 30: steps on the gem road
    {"callShadowXml", "callShadowclosed"},                            // robbing once more
    {"refreshCopyNumXml", "refreshCopyNumclosed"},                    // entries of copies
    {"addChallengeCountXml", "addChallengeCountclosed"},              // arena attempts
    {"buyVipGiftsXml", "buyVipGiftsclosed"},                          // VIP gift
    {"washHolywepXml", "washHolywepclosed"},                          // 35: washing a holy weapon
    {"marketBuyXml", "marketBuyclosed"},                              // goods of the mall
};
static_assert(std::size(kKeys) == StartLogin::kLastPayType);

const Keys* keysOf(PayType type) { return type >= 1 && type <= StartLogin::kLastPayType ? &kKeys[type - 1] : nullptr; }

void keep(const Keys& keys, bool dontAsk)  // on disk with the next flush
{
    engine::userDefaults().set(keys.known, true);
    engine::userDefaults().set(keys.answer, dontAsk ? "1" : "0");
}

// The first gold action on a device writes all of them.
void keepMissing()
{
    bool isOneNew = false;
    for (const Keys& keys : kKeys) {
        if (engine::userDefaults().flag(keys.known)) continue;
        keep(keys, false);
        isOneNew = true;
    }
    if (isOneNew) engine::userDefaults().flush();
}
}  // namespace

bool StartLogin::getPayWinInfo(PayType type)
{
    const Keys* keys = keysOf(type);
    if (!keys) return false;
    keepMissing();
    return toInterger(engine::userDefaults().text(keys->answer)) == 1;
}

void StartLogin::setPayWinInfo(PayType type, bool dontAsk)
{
    const Keys* keys = keysOf(type);
    if (!keys) return;
    keep(*keys, dontAsk);
    engine::userDefaults().flush();
}

void StartLogin::askAgain()
{
    for (const Keys& keys : kKeys) keep(keys, false);
    engine::userDefaults().flush();
}

}  // namespace zav
