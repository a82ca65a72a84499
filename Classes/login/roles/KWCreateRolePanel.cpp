#include "login/roles/KWCreateRolePanel.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/questions/Alert.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "login/LoginController.h"
#include "login/account/AccountInfoProxy.h"
#include "login/roles/ClassCarousel.h"
#include "login/roles/roleName.h"
#include "login/servers/KWLoginServerDataProxy.h"

#include <cmath>

namespace zav {

using namespace engine;

namespace {

// The cards on the left, on the right the panel that describes the chosen one, with everything else that is asked.
constexpr Size kMain{460, 270}, kAbout{230, 260};
constexpr float kBelowMiddle = 20, kMargin = 10;
constexpr float kTextWidth = kAbout.width - 30, kTextHeight = 34;
constexpr Size kName{155, 30};
constexpr float kSwipe = 10;  // points; less is a tap, whose finger may roll either way
constexpr size_t kLongestName = 36;
constexpr int kLongestAccount = 20;  // characters; the name of the server stands behind it

// Texts
constexpr int kWelcome = 2198, kServer = 2199, kAboutClass = 12518, kAboutTrait = 2200, kMan = 2201, kWoman = 2202;
constexpr int kNamePrompt = 2190, kCreate = 2184;

Rect mainPanel() { return {director().center() - Point{0, kBelowMiddle} - kMain.center(), kMain}; }
Rect aboutPanel()
{
    const Rect main = mainPanel();
    return {{main.right() - kMargin - kAbout.width, main.center().y - kAbout.height / 2}, kAbout};
}

}  // namespace

KWCreateRolePanel::KWCreateRolePanel()
{
    takeTouches(0);
    tileScreen(*this);
    addWelcome();
    const Rect main = mainPanel(), about = aboutPanel();
    box(main, "PropertyBk")->setOpacity(150);
    box(about, "taskRightBg");
    carousel_ = add(make<ClassCarousel>([this] { showClass(); }), {(main.left() + about.left()) / 2, main.center().y + 20});
    addDescription();
    addGender(false, kMan, about.origin + Point{60, 128});
    addGender(true, kWoman, about.origin + Point{140, 128});
    addName();
    addButtons();
}

void KWCreateRolePanel::addWelcome()
{
    auto* bar = add(make<Sprite>(getUISpriteFrame("startWelcomeBG")));
    const Size size = bar->size();
    bar->setPosition(director().center().x, director().size().height - size.height / 2 - 15);
    const std::string account = Util::splitStringByLength(AccountInfoProxy::getNickName(), kLongestAccount, true);
    bar->add(make<ShaderLabelFX>(text(kWelcome) + account), {20, size.height / 2})->setAnchor({0, 0.5f});
    bar->add(make<ShaderLabelFX>(text(kServer, AccountInfoProxy::getAreaId())), size.center());
}

void KWCreateRolePanel::addDescription()
{
    Point at = aboutPanel().origin + Point{15, kAbout.height - 8};
    for (auto [title, about] : {std::pair{kAboutClass, &class_}, {kAboutTrait, &trait_}}) {
        label(at, text(title, ""), {.color = kGoldenText, .anchor = {0, 1}});  // the words themselves stand below
        at.y -= 16;
        *about = label(at, "", {.anchor = {0, 1}});
        (*about)->setStringSize({kTextWidth, kTextHeight});
        at.y -= kTextHeight + 6;
    }
    showClass();
}

void KWCreateRolePanel::addGender(bool female, int caption, Point at)
{
    const auto choose = [=, this] {
        genderMark_->setPosition(at);
        carousel_->setFemale(female);
    };
    auto box = make<MenuItem>(make<Sprite>(getUISpriteFrame("checkbox_normal")), nullptr, nullptr, choose);
    box->setName(female ? "female" : "male");
    add(make<CCMyNormalMenu>(box), at);
    label(at + Point{18, 0}, text(caption));
    if (genderMark_) return;
    genderMark_ = picture(at, "checkbox_selected");
    genderMark_->setZ(1);
}

void KWCreateRolePanel::addName()
{
    const Point left = aboutPanel().origin + Point{18, 88};
    name_ = add(make<EditBox>(kName, make<NineSlice>(getUISpriteFrame("bgPanel_C")), 22.f), left + Point{kName.width / 2, 0});
    name_->setPlaceholder(text(kNamePrompt));
    name_->setLongest(kLongestName);
    name_->setName("name");

    auto dice = make<MenuItem>(make<Sprite>(getUISpriteFrame("startRandomBottom")), nullptr, nullptr, [this] {
        const std::string name = randomRoleName(carousel_->isFemale());
        name_->setPlaceholder(name, getLabelColorByType(kWhiteText));
        name_->setText(name);
    });
    dice->setName("random name");
    dice->setScale(1.2f);
    add(make<CCMyNormalMenu>(dice), left + Point{kName.width + 8 + dice->bounds().size.width / 2, 0});
}

void KWCreateRolePanel::addButtons()
{
    const auto addButton = [this](const char* frame, int caption, float x, MenuItem::Tap onTap) {
        const auto picture = [&](const char* state) { return make<Sprite>(getUISpriteFrame(std::string(frame) + state)); };
        auto item = make<MenuItem>(picture("_A"), picture("_B"), nullptr, std::move(onTap));
        item->add(make<BitmapLabel>(text(caption), "Fonts/torvik.fnt"), item->size().center());
        add(make<CCMyNormalMenu>(item), aboutPanel().origin + Point{x, 35});
    };
    addButton("fightReplayBtnBg", kBackCaption, 65, [] { post(kRoleCreationLeft); });
    addButton("fightSubmitBtnBg", kCreate, 165, [this] { createRole(); });
}

void KWCreateRolePanel::showClass()
{
    // Both genders of a class share its texts.
    const auto* info = KWLoginServerDataProxy::getInstance()->getLoginInfo(carousel_->classRow());
    class_->setString(info ? info->classDescription : "");
    trait_->setString(info ? info->traitDescription : "");
}

void KWCreateRolePanel::createRole()
{
    const std::string& name = name_->text();
    if (const int fault = faultOfRoleName(name)) return Alert::show(text(fault), 3, kRefusedIcon, this);
    LoginController::cmdCreateRole(name, int(carousel_->templateId()));
}

void KWCreateRolePanel::touchEnded(const Touch& touch)
{
    const float moved = touch.position.x - touch.start.x;
    const bool isOverCards = touch.start.x >= mainPanel().left() && touch.start.x <= aboutPanel().left();
    if (isOverCards && std::abs(moved) >= kSwipe) carousel_->turn(moved > 0 ? 1 : -1);
}

}  // namespace zav
