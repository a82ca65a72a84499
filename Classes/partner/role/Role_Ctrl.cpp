#include "partner/role/Role_Ctrl.h"

#include "Components/pictures/UIIcon.h"
#include "Components/pictures/UIProgressCtrl.h"
#include "Components/pictures/figures.h"
#include "Components/windows/PartnerTips.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "core/text/commonTexts.h"
#include "items/bag/equipment.h"
#include "partner/role/UIRolePartner.h"
#include "partner/role/shownPartner.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kNinjitsu = 8100, kMagic = 8101, kLeixlaeg = 8102, kHp = 8103, kSkill = 8105;
constexpr float kMiddle = Role_Ctrl::kSize.width / 2;
constexpr Point kFeet{kMiddle, 134};
}  // namespace

std::string_view GetEquipSlotFileByPos(int bodySlot)
{
    constexpr std::string_view kFrames[] = {"equipgrid_5", "equipgrid_6", "equipgrid_4",
                                            "equipgrid_1", "equipgrid_2", "equipgrid_3"};
    return bodySlot >= 0 && bodySlot < kBodySlots ? kFrames[bodySlot] : "";
}

// --- how it looks

Role_Ctrl::Role_Ctrl(const PlayerPartner& shown) : Form(kSize), id_(shown.id)
{
    setName("page " + std::to_string(id_));
    addFigure(shown.config()->modelid);
    box({kMiddle - 46, 238, 92, 28}, "PropertyBk");
    label({kMiddle, 252}, shown.name(), kCentredText);
    for (int slot = 0; slot < kBodySlots; ++slot) addCell(slot);
    addExperience();
    addValues(shown.config()->class_);
    refreshOn(kPartnerChanged);
    refreshOn(kItemsChanged);
    refreshOn(kUniqueIdChanged);
}

void Role_Ctrl::addFigure(uint32_t modelId)
{
    picture({kMiddle, 194}, "Ren")->setOpacity(84);
    for (Point at : {Point{kMiddle - 28, 220}, Point{kMiddle + 28, 160}}) picture(at, "RoleBkCloud")->setOpacity(38);
    put(kFeet, figureWithShadow(modelId));
    if (!PlayerDataProxy::isModuleOpen(kPropertiesModule)) return;
    const Point hint = picture({kMiddle + 29, 141}, "ViewProperty")->position();
    put(hint, createBMFontWith("查看", "Fonts/InnerWhiteFnt.fnt"));
}

void Role_Ctrl::addCell(int slot)
{
    const Point corner{slot < 3 ? 8.f : 156.f, 225.f - 45 * float(slot % 3)};
    auto* icon = put(corner, make<UIIcon>(make<Sprite>(getUISpriteFrame(GetEquipSlotFileByPos(slot)))));
    icon->setName("body " + toString(slot));
    keepFresh([=, this] { icon->SetItem(partner().equipUids[size_t(slot)]); });

    const Rect place = icon->bounds();
    showIf(pictureButton(place.center(), "GoldPillLvlupFlag", "", [=, this] { wearBest(id_, slot); }),
           [=, this] { return !worn(slot); });
    Sprite* arrow = picture({place.right() - 9, place.bottom() + 9}, "EquipLvlupArrow");
    arrow->setName("upgrade");
    showIf(arrow, [=, this] { return recipeFor(slot) != nullptr; });
    cells_[size_t(slot)] = {icon, arrow};
}

void Role_Ctrl::addExperience()
{
    label({10, 116}, [this] { return formatText("Lv.%d", partner().level); });
    const auto sprite = [](const char* frame) { return make<Sprite>(getUISpriteFrame(frame)); };
    auto* bar = put({122, 116}, make<UIProgressCtrl>(sprite("ProgressBk"), sprite("ProgressValue")));
    bar->setAnchor(kCentred);
    keepFresh([=, this] {
        const ConfigExpVO* row = ConfigData::GetExpTpl(partner().level);
        const bool isTop = row && row->exp == -1;
        if (isTop) row = ConfigData::GetExpTpl(partner().level - 1);
        if (!row) return;
        bar->setMaximumValue(row->exp);
        bar->setValue(isTop ? uint32_t(row->exp) : partner().exp);
    });
}

void Role_Ctrl::addValues(uint32_t classId)
{
    const auto number = [this](PlayerPartner::Property property) {
        return [=, this] { return toString(partner().properties[property]); };
    };
    addValue({8, 86, 104, 18}, kClassHead, [=] { return GetJobName(int(classId)); });
    if (ConfigData::GetPartnerBattleTpl(id_)) addValue({8, 66, 104, 18}, kHp, number(PlayerPartner::hp));
    addValue({116, 86, 81, 18}, kNinjitsu, number(PlayerPartner::ninjitsu));
    addValue({116, 66, 81, 18}, kMagic, number(PlayerPartner::magic));
    addValue({116, 46, 81, 18}, kLeixlaeg, number(PlayerPartner::leixlaeg));

    if (!ConfigData::getSkillConfigByID(partner().skillId())) return;
    const auto skillName = [this] {
        const ConfigSkillVO* skill = ConfigData::getSkillConfigByID(partner().skillId());
        return skill ? skill->name : "";
    };
    addValue({8, 46, 104, 18}, kSkill, skillName, 52);
    helpButton({101, 55}, [this] {
        if (auto* tab = UIRolePartner::live()) tab->showTip(make<UISkillTips>(partner().skillId()));
    });
}

void Role_Ctrl::addValue(Rect place, int caption, Text value, float widest)
{
    box(place, "PropertyBk");
    label({place.left() + 6, place.center().y}, text(caption), {.color = kSandText});
    label({place.left() + 32, place.center().y}, std::move(value), {.widest = widest});
}

// --- what he wears

const PlayerPartner& Role_Ctrl::partner() const { return partnerOrNobody(id_); }

const Player_Item* Role_Ctrl::worn(int slot) const { return g_ItemsManager.getItemByUId(partner().equipUids[size_t(slot)]); }

// One whose product he could wear.
const Player_Item* Role_Ctrl::recipeFor(int slot) const
{
    const Player_Item* item = worn(slot);
    const Player_Item* recipe = item ? g_ItemsManager.getEquipPaperItemByBaseItem(item->id) : nullptr;
    if (!recipe || recipe->tpl()->newitem.size() != 1) return nullptr;
    const ItemTemplate* product = g_ItemTemplateMgr.getItem(recipe->tpl()->newitem.front().id);
    return product && partner().level >= product->needlevel ? recipe : nullptr;
}

// --- under the finger

std::optional<int> Role_Ctrl::bodySlotAt(Point at) const
{
    for (int slot = 0; slot < kBodySlots; ++slot)
        if (isHit(*cells_[size_t(slot)].icon, at)) return slot;
    return std::nullopt;
}

const Player_Item* Role_Ctrl::wornAt(Point at) const
{
    const std::optional<int> slot = bodySlotAt(at);
    return slot ? worn(*slot) : nullptr;
}

const Player_Item* Role_Ctrl::recipeAt(Point at) const
{
    const std::optional<int> slot = bodySlotAt(at);
    return slot && isHit(*cells_[size_t(*slot)].arrow, at) ? recipeFor(*slot) : nullptr;
}

bool Role_Ctrl::isFigureAt(Point at) const { return Rect(kFeet.x - 50, kFeet.y - 5, 100, 95).contains(fromWorld(at)); }

}  // namespace zav
