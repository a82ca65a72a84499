#include "login/account/KWLoginView.h"

#include "Components/buttons/UIButton3.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/text/Util.h"
#include "core/text/showHint.h"
#include "core/ui/UiHelpers.h"
#include "engine/Host.h"
#include "engine/ui/Menu.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/KWRecentlyAccountView.h"
#include "login/account/TarnwickUserMannager.h"

namespace zav {

using namespace engine;

namespace {

constexpr Size kField{132, 22};
constexpr float kNoteWidth = 140;
constexpr size_t kShortestPassword = 6;  // bytes
constexpr const char* kExampleAddress = "ninja@example.com";

// Texts
constexpr int kLogIn = 11048, kLogOut = 2226, kChangePassword = 11037, kCurrentAccount = 2224, kCurrentServer = 2225;
constexpr int kNoAccount = 2238, kNoPassword = 2240, kNotRepeated = 2241, kRepeatedWrongly = 2242, kTooShort = 2243,
              kNoOldPassword = 2244, kWrongOldPassword = 2245;

// What the login form offers to those who have no account yet.
struct Offer {
    int reason, button;
    KWViewState form;
};
constexpr Offer kRegister{2219, 2220, KWViewState::reg}, kBind{2222, 2223, KWViewState::bind};

// Empty when there is none.
TarnwickUserInfo recentAccount()
{
    const TarnwickUserInfo* info = TarnwickUserInfoDataProxy::getInstance()->getRecetlyKWAccountInfo();
    return info ? *info : TarnwickUserInfo();
}

}  // namespace

void KWLoginView::setViewState(KWViewState state)
{
    const std::string account = typed(Field::account), password = typed(Field::password);
    KWBaselayer::setViewState(state);
    removeAllElements();
    fields_.clear();
    switch (state) {
        case KWViewState::login:
        case KWViewState::guest:
        case KWViewState::switchAccount:
            addLoginForm(state);
            if (account.empty()) return;
            fields_[Field::account]->setText(account);  // a failed connection leads back here
            return fields_[Field::password]->setText(password);
        case KWViewState::reg:
        case KWViewState::bind:
            addRows({{"输入帐号", Field::account, 2229},
                     {"输入密码", Field::password, 2230},
                     {"再次确认", Field::confirmation, 2231},
                     {"手机号码", Field::phone, 2232}},
                    state == KWViewState::reg ? 2227 : 2228);
            return fields_[Field::account]->setPlaceholder(kExampleAddress);
        case KWViewState::changePassword:
            return addPasswordForm();
        default:
            return;
    }
}

// --- the forms

// On the right the account and its password, on the left what else can be done.
void KWLoginView::addLoginForm(KWViewState state)
{
    addField(Field::account, {242, 151});
    addCaption("输入帐号", {176, 171});
    addField(Field::password, {242, 95});
    addCaption("输入密码", {176, 115});
    addButton(kLogIn, {242, 32}, [this] { submit(); });
    auto recent = tintedItem("KW_down_btn", {200, 200, 200}, [this] { showRecentAccounts(); });
    recent->setName("recent accounts");
    elements().add(make<Menu>(Menu::Items{recent}, kPriority), {328, 151});

    if (state == KWViewState::switchAccount) return addCurrentAccount();
    const bool isGuest = state == KWViewState::guest;
    const Offer& offer = isGuest ? kBind : kRegister;
    auto* note = elements().add(make<ShaderLabelFX>(text(offer.reason), 10.f, kGreen), {102, 115});
    note->setStringSize({kNoteWidth, 0}, Align::center);
    note->setAnchor({0.5f, 1});
    auto* other = addButton(offer.button, {102, 32}, [=, this] { setViewState(offer.form); });
    if (isGuest) other->background()->setColor({255, 100, 0});
}

void KWLoginView::addCurrentAccount()
{
    const auto addLine = [this](const std::string& line, float y) {
        auto* label = elements().add(make<Label>(line, 10.f), {102, y});
        label->setAlign(Align::center);
        if (label->size().width > kNoteWidth) label->setBox({kNoteWidth, 0});
    };
    if (const TarnwickUserInfo recent = recentAccount(); !recent.account.empty())
        addLine(text(kCurrentAccount) + recent.email, 125);
    const int area = toInterger(AccountInfoProxy::getAreaId());
    if (const ServerInfo* server = TarnwickUserMannager::getInstance()->getServerInfoById(area))
        addLine(formatText("%.63s", text(kCurrentServer, server->realmId, server->realmName)), 100);
    addButton(kChangePassword, {62, 32}, [this] { setViewState(KWViewState::changePassword); });
    addButton(kLogOut, {142, 32}, [] { TarnwickUserMannager::getInstance()->doLoginOut(); });
}

void KWLoginView::addPasswordForm()
{
    const TarnwickUserInfo recent = recentAccount();
    if (recent.account.empty()) return;
    addRows({{"输入帐号", Field::none, 2234},
             {"原密码", Field::oldPassword, 2235},
             {"新密码", Field::password, 2236},
             {"再次输入", Field::confirmation, 2237}},
            2233);
    shrinkToWidth(*elements().add(make<Label>(recent.email, 10.f), {139, 177}), kField.width);
}

void KWLoginView::addRows(const std::vector<Row>& rows, int submitText)
{
    float y = 177;
    for (const Row& row : rows) {
        addCaption(row.caption, {23, y});
        if (row.field != Field::none) addField(row.field, {139, y});
        elements().add(make<Label>(text(row.hint), 8.f), {235, y})->setAnchor({0, 0.5f});
        y -= 32;
    }
    addButton(submitText, {182, 30}, [this] { submit(); });
}

// --- what they are made of

void KWLoginView::addField(Field field, Point at)
{
    auto* box = elements().add(make<EditBox>(kField, make<NineSlice>(getUISpriteFrame("KW_editbox_bg")), 12.f, kPriority), at);
    box->setFontColor(kBlack);
    box->setHidden(field != Field::account && field != Field::phone);
    static constexpr const char* kNames[] = {"", "account", "password", "confirmation", "phone", "old password"};
    box->setName(kNames[int(field)]);
    if (field == Field::account) {
        box->setKeyboard(Keyboard::email);
        // A keyboard puts a blank behind the word that it completes. A saved account may really end with one.
        box->setEvents({.ended = [](EditBox& typed) { typed.setText(trim(typed.text())); }});
    }
    if (field == Field::phone) box->setKeyboard(Keyboard::phone);
    fields_[field] = box;
}

void KWLoginView::addCaption(const char* caption, Point at)
{
    elements().add(createBMFontWith(caption, "Fonts/InnerWhiteFnt.fnt"), at)->setAnchor({0, 0.5f});
}

Button* KWLoginView::addButton(int caption, Point at, std::function<void()> onTap)
{
    return elements().add(make<UIButton3>(text(caption), ButtonStyle::login, std::move(onTap), kPriority), at);
}

void KWLoginView::showRecentAccounts()
{
    const auto fill = [this](const TarnwickUserInfo& info) {
        fields_[Field::account]->setText(info.email);
        fields_[Field::password]->setText(info.pwd);
    };
    elements().add(make<KWRecentlyAccountView>(fill), elements().fromWorld(toWorld(size().center())));
}

// --- what was typed

std::string KWLoginView::typed(Field field) const
{
    const auto box = fields_.find(field);
    return box == fields_.end() ? "" : box->second->text();
}

int KWLoginView::fault() const
{
    if (fields_.contains(Field::account) && typed(Field::account).empty()) return kNoAccount;
    if (fields_.contains(Field::oldPassword)) {
        if (typed(Field::oldPassword).empty()) return kNoOldPassword;
        if (typed(Field::oldPassword) != recentAccount().pwd) return kWrongOldPassword;
    }
    const std::string password = typed(Field::password), again = typed(Field::confirmation);
    if (password.empty()) return kNoPassword;
    if (!fields_.contains(Field::confirmation)) return 0;  // logging in
    if (again.empty()) return kNotRepeated;
    if (again != password) return kRepeatedWrongly;
    return password.size() < kShortestPassword ? kTooShort : 0;
}

void KWLoginView::submit()
{
    if (const int wrong = fault()) return showHint(text(wrong));
    auto& manager = *TarnwickUserMannager::getInstance();
    const std::string email = typed(Field::account), password = typed(Field::password);
    const std::string& account = AccountInfoProxy::getAccountOrUIN();
    switch (viewState()) {
        case KWViewState::reg:
            return manager.registerKW(email, password);
        case KWViewState::bind:
            return manager.bindKW(account, email, password);
        case KWViewState::changePassword:
            return manager.modifyPwdKW(account, password, typed(Field::oldPassword), recentAccount().email);
        default:
            return manager.loginKW(email, password, "0");
    }
}

}  // namespace zav
