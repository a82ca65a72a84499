// Spending gold: the question, the money, "don't ask again", and what a yes does.
#include "Components/questions/Alert.h"
#include "Components/questions/SubmitTipWindow3.h"
#include "Components/questions/spendGold.h"
#include "core/Feature.h"
#include "core/data/NativeUserData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/ui/PopUpManager.h"
#include "tests/TestClient.h"

using namespace engine;
using namespace zav;
using enum AlertGoldType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;

namespace {

struct GoldConfirmation : testing::Test {
    GoldConfirmation()
    {
        Language::loadConfig();
        for (const char* sheet : {"commonUI", "UIAssets_1", "UIAssets_2", "UIAssets_3"})
            frames().addSheet("UI/" + std::string(sheet) + ".plist");
        PopUpManager::initManager(client.stage().add(make<ColorLayer>(kBlack, 0)));
        for (int type = 0; type < int(AlertGoldType::count); ++type)
            feature.confirmed.push_back({AlertGoldType(type), [this, type](const AlertParameters&) { done.push_back(type); }});
        useFeatures({&feature});
    }
    ~GoldConfirmation() override
    {
        PopUpManager::dispose();
        PlayerDataProxy::destoryPlayerVO();
        useFeatures(usual);
    }

    void ask(AlertGoldType type, const AlertParameters& parameters)
    {
        PopUpManager::removeAllPopUp();
        Alert::show3(type, parameters);
        client.turn(0.7f);
    }
    void answer(int caption)
    {
        client.tap(text(caption));
        client.turn(0.4f);
    }

    TestClient client;
    const std::vector<const Feature*> usual = features();
    Feature feature{.name = "shop"};
    Owner listener;
    std::vector<int> done;
};

}  // namespace

TEST_F(GoldConfirmation, AYesIsCarriedOutWhenTheHeroCanPay)
{
    feature.ownedItem = [](uint32_t id) { return id == 5 ? std::optional(OwnedItem{"兑换券", 3}) : std::nullopt; };
    feature.markPoints = [] { return 50u; };
    PlayerDataProxy::changeGold(100);
    PlayerDataProxy::changeSilver(400);
    PlayerDataProxy::changeVIPlevel(2);
    const struct {
        AlertGoldType type;
        AlertParameters parameters;
        std::string refusal;  // "": carried out; "-": nothing happens
    } cases[] = {
        {buyVigour, {100, 50, 3}, ""},
        {buyVigour, {101, 50, 3}, text(1006)},
        {buyVigour, {0, 50, 3}, "-"},
        {buyVigour, {}, "-"},
        {clearCooldown, {20, 1}, ""},  // two parameters or three
        {clearCooldown, {20, 4, 2}, ""},
        {clearCooldown, {20, 3}, "-"},
        {deleteRole, {uint64_t(1) << 40}, ""},
        {exchangeMark, {1, 7, 50, "风"}, ""},
        {exchangeMark, {1, 7, 51, "风"}, text(1124)},
        {exchangeMark, {2, 7, 400, "风"}, ""},
        {exchangeMark, {2, 7, 500, "风"}, text(1002)},
        {exchangeMark, {2, 7, 0, "风"}, "-"},
        {finishConvoy, {2, 30}, ""},
        {finishConvoy, {4, 30}, text(5091, 4)},
        {finishConvoy, {0, 30}, ""},  // no VIP level is needed
        {drawHolyWeapon, {30, 2, "普通铸造", 3}, ""},
        {drawHolyWeapon, {30, 2, "普通铸造", 4}, "-"},
        {washHolyWeapon, {0, 0, 77, 1}, ""},
        {refreshMystery, {0}, ""},
        {washHolyWeapon, {2, 101, 77, 1, 0, 1}, text(1006)},
        {buyGoods, {"宝箱", 0, "金币", 0, 1, 2, 0}, ""},
        {buyGoods, {"宝箱", 401, "银币", 1, 1, 2, 0}, text(1002)},
        {buyGoods, {"宝箱", 3, "兑换券", 2, 1, 2, 5}, ""},
        {buyGoods, {"宝箱", 4, "兑换券", 2, 1, 2, 5}, text(1123, "兑换券")},
        {buyGoods, {"宝箱", 4, "兑换券", 2, 1, 2, 6}, "-"},
        {signInLater, {20, 1}, "-"},
        {AlertGoldType::count, {20}, "-"},
    };
    for (int row = 0; const auto& c : cases) {
        SCOPED_TRACE(row++);
        done.clear();
        ask(c.type, c.parameters);
        answer(1020);
        EXPECT_EQ(done, c.refusal.empty() ? std::vector{int(c.type)} : std::vector<int>{});
        EXPECT_EQ(PopUpManager::popsCount(), c.refusal.size() > 1 ? 1 : 0);
        EXPECT_TRUE(c.refusal.size() <= 1 || client.sees(c.refusal));
    }
}

TEST_F(GoldConfirmation, SomeAreAlsoAskedInOneSentence)
{
    NativeUserData::init();
    PlayerDataProxy::changeGold(100);
    const struct {
        AlertGoldType type;
        AlertParameters parameters;
        std::string asks;  // "": not asked
        int does = -1;
    } cases[] = {
        {clearCooldown, {100, 1}, text(1026, 100), int(clearCooldown)},
        {buyVigour, {20, 50, 3}, text(1027, 20, 50), int(buyVigour)},
        {buyVigour, {0, 50, 3}, text(1027, 0, 50), int(buyVigour)},
        {unused2, {20}, ""},
        {buyChallenge, {20}, text(1034, 20), int(buyChallenge)},
        {buyChallenge, {101}, ""},
        {deleteRole, {uint64_t(1) << 40}, text(1035), int(deleteRole)},
        {unused25, {20}, text(1036, 20), int(bossRebirth)},
        {AlertGoldType::count, {20}, ""},
    };
    for (int row = 0; const auto& c : cases) {
        SCOPED_TRACE(row++);
        done.clear();
        PopUpManager::removeAllPopUp();
        ASSERT_EQ(Alert::show2(c.type, c.parameters) != nullptr, !c.asks.empty());
        client.turn(0.4f);
        if (c.asks.empty()) continue;
        EXPECT_TRUE(client.sees(c.asks));
        answer(1020);
        EXPECT_THAT(done, ElementsAre(c.does));
        EXPECT_TRUE(PopUpManager::isPopUpClear());
    }
    done.clear();
    Alert::show2(buyVigour, {101, 50, 3});
    client.turn(0.4f);
    EXPECT_TRUE(client.sees(text(1025)));

    NativeUserData::setNativeUserDefault(UserDefaultType::askBeforeCooldown, 0);
    EXPECT_FALSE(Alert::show2(clearCooldown, {20, 1}));
    EXPECT_THAT(done, ElementsAre(int(clearCooldown)));
}

TEST_F(GoldConfirmation, EachQuestionIsPutTogetherFromItsParameters)
{
    const struct {
        AlertGoldType type;
        AlertParameters parameters;
        std::vector<std::string> says;
        std::string saysNot;
    } cases[] = {
        {buyVigour, {20, 50, 3}, {"购买体力", text(1037), text(1038, 20), text(1045), text(1046, 3), text(1022)}, "50"},
        {buyVigour, {20}, {text(1038, 20)}, text(1046, "")},
        {raiseSealPosition, {20, 1, 1}, {text(1070), " → ", text(1071)}, text(1072)},
        {raiseSealPosition, {20, 1, 2}, {text(1071), " → ", text(1072)}, text(1070)},
        {raiseSealPosition, {20, 1, 3}, {text(1069)}, " → "},
        {deleteRole, {9}, {"删除角色", text(1115), text(1116)}, text(1022)},
        {exchangeMark, {2, 7, 250000, "风"}, {text(1062, "25万"), "风"}, text(1061, 250000)},
        {composeNow, {20, 9, "铁剑", 0}, {text(1079), "铁剑"}, text(1080)},
        {composeNow, {20, 9, 1, 8, 3, "铁甲", 1}, {text(1080), "铁甲"}, text(1079)},
        {touchGoldOften, {10, 90, 5000}, {text(1097, 10), text(1038, 90), text(1062, 5000)}, text(1022)},
        {washHolyWeapon, {0, 30, 9, 1}, {text(1037), text(1038, 30), text(1104, 1)}, text(1103, 0)},
        {washHolyWeapon, {2, 0, 9, 10}, {text(1103, 2), text(1104, 10)}, text(1037)},
        {signedIn, {"宝箱", 2, 0}, {text(52001), "宝箱", "2"}, text(52002, 0)},
        {signedIn, {"宝箱", 2, 3}, {text(52002, 3)}, text(1022)},
        {unused8, {}, {text(1020), text(1021)}, text(1022)},
    };
    for (int row = 0; const auto& c : cases) {
        SCOPED_TRACE(row++);
        ask(c.type, c.parameters);
        EXPECT_THAT(client.texts(), IsSupersetOf(c.says));
        EXPECT_FALSE(client.sees(c.saysNot));
    }
}

TEST_F(GoldConfirmation, WhoTicksDontAskAgainIsNotAskedAgain)
{
    PlayerDataProxy::changeGold(20);
    const auto buy = [&](int price) {
        spendGold(buyVigour, {price, 50, 3});
        client.turn(0.4f);
    };
    const auto tick = [&] { client.tap(*client.find<CheckBox>()->control()); };
    buy(20);
    post(" NOTE_CHECKBOX_CHANGED", *client.find<CheckBox>());  // of some other window
    answer(1021);
    EXPECT_FALSE(StartLogin::getPayWinInfo(5));

    buy(20);
    tick();
    tick();
    EXPECT_FALSE(StartLogin::getPayWinInfo(5));
    const Point box = client.find<CheckBox>()->toWorld({0, 0});
    client.drag(box, box + Point{60, 0});  // ticks it as it moves, once
    answer(1021);                          // the tick counts all the same
    EXPECT_TRUE(StartLogin::getPayWinInfo(5));
    EXPECT_THAT(done, IsEmpty());

    buy(20);
    EXPECT_THAT(done, ElementsAre(int(buyVigour)));
    EXPECT_TRUE(PopUpManager::isPopUpClear());
    buy(21);
    EXPECT_TRUE(client.sees(text(20010)));
    EXPECT_EQ(done.size(), 1u);

    userDefaults().set("buyTiliclosed", "yes");  // anything but 1 asks
    EXPECT_FALSE(StartLogin::getPayWinInfo(5));
    StartLogin::setPayWinInfo(37, true);
    EXPECT_FALSE(StartLogin::getPayWinInfo(37));
}

TEST_F(GoldConfirmation, TheFirstOnADeviceStoresThatEveryKindAsks)
{
    StartLogin::setPayWinInfo(36, true);
    spendGold(buyVigour, {20, 50, 3});
    userDefaults().reload();
    EXPECT_TRUE(userDefaults().flag("goldTouchInfoXml"));
    EXPECT_EQ(userDefaults().text("touchclosed"), "0");
    EXPECT_EQ(userDefaults().text("washHolywepclosed"), "0");
    EXPECT_EQ(userDefaults().text("marketBuyclosed"), "1");
}

TEST_F(GoldConfirmation, ItAnswersOnceAndACallIsNoAnswer)
{
    PlayerDataProxy::changeGold(100);
    ask(buyVigour, {20, 50, 3});
    const Node* ok = client.find(text(1020));
    const Point at = ok->toWorld(ok->size().center());
    for (int finger : {0, 1}) touchBegan(finger, at);
    for (int finger : {0, 1}) touchEnded(finger, at);
    touchBegan(2, at);  // while it slides out
    touchEnded(2, at);
    EXPECT_EQ(done.size(), 1u);

    ask(buyVigour, {20, 50, 3});
    touchBegan(0, at);
    touchCancelled(0);
    client.turn(0.4f);
    EXPECT_TRUE(PopUpManager::isPopUpClear());
    EXPECT_EQ(done.size(), 1u);
}

TEST_F(GoldConfirmation, ASecondTapWhereHeAskedIsNoAnswer)
{
    PlayerDataProxy::changeGold(100);
    Alert::show3(buyVigour, {20, 50, 3});
    client.turn(0.5f);
    client.tap(text(1020));
    EXPECT_TRUE(done.empty());
}

TEST_F(GoldConfirmation, OkInAPlainBoxTellsWhoeverListens)
{
    std::vector<std::string> heard;
    observe(&listener, " NOTE_ALERT_WINDOW_SUBMIT", [&](const Note& note) {
        const auto* box = note.get<SubmitTipWindow2>();
        heard.push_back(box->key + (PopUpManager::isLeaving(box) ? " closed" : " open"));
    });
    observe(&listener, " NOTE_TIP_WINDOW_SUBMIT", [&](const Note& note) {
        heard.push_back(PopUpManager::isLeaving(note.get<SubmitTipWindow>()) ? "closed" : "open");
    });
    for (int caption : {1021, 1020}) {
        Alert::show0({200, 100}, "要祈福吗？", "pray");
        client.turn(0.4f);
        answer(caption);
    }
    Alert::show1({200, 80}, "祈福成功");
    client.turn(0.4f);
    answer(1020);
    EXPECT_THAT(heard, ElementsAre("pray open", "closed"));
    EXPECT_TRUE(PopUpManager::isPopUpClear());
}
