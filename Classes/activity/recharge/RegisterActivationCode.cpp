#include "activity/recharge/RegisterActivationCode.h"

#include "Components/questions/Alert.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/DeploymentSettings.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "login/account/AccountInfoProxy.h"
#include "login/servers/ServerInfoMgr.h"

#include <map>

namespace zav {

using namespace engine;

namespace {
constexpr int kRedeemed = 2348, kPrompt = 2379, kNothingTyped = 2380;
constexpr size_t kLongestNumber = 36;
const std::map<std::string, int> kAnswers = {
    {"0", kRedeemed}, {"-1000", 2381}, {"-1001", 2382}, {"-1002", 2383}, {"-1003", 2384}};
}  // namespace

void RegisterActivationCode::open()
{
    if (!live()) PopUpManager::addPopUp(true, make<RegisterActivationCode>());
}

RegisterActivationCode::RegisterActivationCode() : LiveWindow({229, 105}, "", {.panel = "tipPanelBg", .darkness = 0})
{
    constexpr Size kField{122, 27};
    const float left = label({20, 72}, text(kPrompt))->bounds().right() + 5;
    card_ = editBox({left + kField.width / 2, 72}, kField);
    card_->setName("card");
    card_->setLongest(kLongestNumber);
    button({53, 27}, text(kCancelCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    button({176, 27}, text(kOkCaption), [this] { submitHandler(); });
}

void RegisterActivationCode::submitHandler()
{
    if (isPending_) return;
    const std::string card = trim(card_->text());
    if (card.empty()) return Alert::show(text(kNothingTyped), 5, kRefusedIcon, this);
    isPending_ = true;
    g_serverMgr.SendActiveCode(
        this, hero().id, AccountInfoProxy::getAreaId(), card, deploymentSetting("gift_sign_code"),
        [this, card](const std::string& result) { getActiveCom(result, card); },
        [this] {
            isPending_ = false;
            Alert::show(text(kFailure));
        });
}

void RegisterActivationCode::getActiveCom(const std::string& result, const std::string& card)
{
    log("激活码结果%s", result.c_str());
    isPending_ = false;
    const auto answer = kAnswers.find(result);
    if (answer == kAnswers.end()) return;
    Alert::show(text(answer->second), 3, kWarningIcon);
    if (answer->second == kRedeemed && trim(card_->text()) == card) close();  // else he is typing the next one
}

}  // namespace zav
