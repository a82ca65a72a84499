#include "items/bag/UIItemCompose.h"

#include "Components/lists/PressRecogniser.h"
#include "Components/lists/RowList.h"
#include "Components/questions/spendGold.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "items/bag/ItemCell.h"
#include "items/bag/equipment.h"
#include "map/MapMode.h"
#include "map/dungeons/dungeons.h"
#include "map/scene/MapScene.h"
#include "partner/role/UIRoleWindow.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 2060, kCompose = 8021, kComposeNow = 8022, kProductLevel = 2063, kDropsThere = 2064;
constexpr int kLevelsLost = 5;
const Rect kLeft{20, 45, 200, 175}, kRight{229, 45, 211, 175};

std::string whereItDrops(const ItemTemplate& material)
{
    const ConfigCopyVO* copy = material.outputcopy ? MapTables::getCopyInfoById(material.outputcopy) : nullptr;
    const MapVO* map = copy ? MapTables::getMapInfoByMapId(copy->mapid) : nullptr;
    if (!map) return "";
    return (map->name == copy->copyname ? "" : map->name + " ") + copy->copyname + " " + text(kDropsThere);
}

Ref<Form> materialRow(const ItemTemplate& material, uint32_t owned, uint32_t needed)
{
    auto row = make<Form>(Size{kRight.size.width, 42});
    row->put({10, 4}, make<ItemCell>(material.id))->show(material.id)->setScale(0.85f);
    const std::string source = whereItDrops(material);
    const Rect name = row->label({50, source.empty() ? 21.f : 28.f}, material.name)->bounds();
    row->label({name.right() + 5, name.center().y}, formatText("%d/%d", owned, needed))
        ->setColor(owned < needed ? kRed : kGreen);
    row->label({50, 14}, source);
    row->box({1, 0, kRight.size.width - 2, 1}, "dividingLine");
    return row;
}

}  // namespace

UIItemCompose::UIItemCompose(const Player_Item& source, WornEquipment worn)
    : LiveWindow({460, 260}, text(kTitle), {.panel = "Lvl3Bk", .offset = {0, -16}}),
      sourceUid_(source.uid),
      source_(*source.tpl()),
      worn_(worn)
{
    closeButton({440, 240}, [this] { close(); });
    box(kLeft, "UIAreaBk");
    showProduct();

    box(kRight, "UIAreaBk");
    materials_ = put(kRight.origin + Point{0, 3}, make<RowList>(Size{kRight.size.width, kRight.size.height - 6}));
    keepFresh([this] { showMaterials(); });
    add(make<PressRecogniser>(PressRules{},
                              PressHandlers{.thingAt = [this](Point at) { return ItemCell::keyAt(*materials_, at); },
                                            .onTap = [this](const Press& press) { findMaterial(uint32_t(press.thing)); }}));

    const uint16_t code = isRecipe() ? PlayerItemsManager::makeEquipment : PlayerItemsManager::compose;
    button({230, 24}, text(kCompose), [this] { compose(); },
           {.enabledIf = [this] { return !lacksSomething(); }, .waitsFor = code});
    showIf(button({306, 24}, text(kComposeNow), [this] { askForGold(); }, {.waitsFor = code}),
           [this] { return goldCanHelp(); });
    refreshOn(kItemsChanged);
    observe<uint64_t>(this, kItemComposed, [this](auto uid) {
        if (uid == sourceUid_) close();
    });
}

void UIItemCompose::open(uint64_t sourceUid, WornEquipment worn)
{
    const Player_Item* source = g_ItemsManager.getItemByUId(sourceUid);
    if (source && source->tpl()) openOnce(*source, worn);
}

// --- what it takes

const ItemTemplate* UIItemCompose::product() const
{
    if (source_.newitem.empty()) return nullptr;
    const ItemTemplate* product = g_ItemTemplateMgr.getItem(source_.newitem[0].id);
    if (!product) log("警告: 找不到物品配置信息, itemid=%u", source_.newitem[0].id);
    return product;
}

const Player_Item* UIItemCompose::baseEquipment() const
{
    return worn_.uid ? g_ItemsManager.getItemByUId(worn_.uid) : g_ItemsManager.getBagItemByItemId(source_.baseitem.id);
}

std::vector<UIItemCompose::Material> UIItemCompose::materials() const
{
    const auto inBag = [](const ItemCount& need) {
        return Material{need.id, need.count, g_ItemsManager.getBagItemNumByItemId(need.id)};
    };
    std::vector<Material> all;
    if (isRecipe()) all.push_back(worn_.uid ? Material{source_.baseitem.id, 1, 1} : inBag(source_.baseitem));
    for (const ItemCount& need : source_.materials) all.push_back(inBag(need));
    return all;
}

bool UIItemCompose::lacksSomething() const
{
    return std::ranges::any_of(materials(), [](const Material& material) { return material.owned < material.needed; });
}

// It buys materials whose price is known, but not the equipment itself.
bool UIItemCompose::goldCanHelp() const
{
    const auto hasNoPrice = [](const Material& material) {
        return material.owned < material.needed && !g_ItemTemplateMgr.getItem(material.id);
    };
    return lacksSomething() && hero().vipLevel >= g_ItemTemplateMgr.needviplevel && (!isRecipe() || baseEquipment()) &&
           std::ranges::none_of(materials(), hasNoPrice);
}

// --- what it shows

void UIItemCompose::showProduct()
{
    const float x = kLeft.center().x;
    picture({x, kLeft.top() - 54}, isRecipe() ? "EquipPotBk" : "PillPotBk");
    const ItemTemplate* made = product();
    if (!made) return;
    put({x - 20.5f, 166}, make<ItemCell>())->show(made->id);
    auto* name = label({x, 152}, made->name, {.fontSize = 11, .anchor = kCentredText.anchor});
    name->setColor(GetEquipColor(made->quality));
    name->setOutline(1);
    if (!isRecipe()) {
        label({x, 106}, made->commenttext, {.anchor = {0.5f, 1}})->setStringSize({160, 58}, Align::center);
        return;
    }
    const int level = baseEquipment() ? std::max(baseEquipment()->strengthenLevel - kLevelsLost, 1) : 1;
    const std::vector<std::string> attributes = attributeLines(*made, level, Initiative::leftOut);
    float y = kLeft.bottom() + 12 * float(attributes.size() + 1);
    label({x, y}, text(kProductLevel, level), kCentredText);
    for (const std::string& line : attributes) label({x, y -= 12}, line, kCentredText);
}

void UIItemCompose::showMaterials()
{
    materials_->clear();
    for (const auto& [id, needed, owned] : materials()) {
        const ItemTemplate* material = g_ItemTemplateMgr.getItem(id);
        if (!material) return log("找不到合成材料配置信息 itemid=%u", id);
        materials_->addRow(materialRow(*material, owned, needed));
    }
}

// --- what the player does

void UIItemCompose::compose()
{
    if (!g_ItemsManager.getItemByUId(sourceUid_)) return log("合成 找不到物品");
    if (isRecipe())
        g_ItemsManager.CmdMakeItem(sourceUid_, worn_.uid, worn_.partnerId, false);
    else
        g_ItemsManager.CmdComposeItem(sourceUid_, false);
}

void UIItemCompose::askForGold()
{
    const ItemTemplate* made = product();
    if (!made || !g_ItemsManager.getItemByUId(sourceUid_)) return log("合成 找不到物品");
    uint64_t price = 0;
    for (const auto& [id, needed] : source_.materials)
        if (const ItemTemplate* material = g_ItemTemplateMgr.getItem(id))
            price += uint64_t(material->goldprice) * (needed - std::min(needed, g_ItemsManager.getBagItemNumByItemId(id)));
    spendGold(AlertGoldType::composeNow,
              isRecipe() ? AlertParameters{price, sourceUid_, int(worn_.uid != 0), worn_.uid, worn_.partnerId, made->name, 1}
                         : AlertParameters{price, sourceUid_, made->name, 0},
              nullptr, GetEquipColor(made->quality));
}

void UIItemCompose::composeForGold(const AlertParameters& parameters)
{
    if (parameters.number(-1) == 0) return g_ItemsManager.CmdComposeItem(parameters.number(1), true);
    const uint64_t wornUid = parameters.count() > 4 ? parameters.number(3) : 0;  // the short form names none
    g_ItemsManager.CmdMakeItem(parameters.number(1), wornUid, uint32_t(parameters.number(4)), true);
}

// Off to the dungeon that drops it.
void UIItemCompose::findMaterial(uint32_t id)
{
    close();
    if (UIRoleWindow* window = UIRoleWindow::live()) window->close();
    const ItemTemplate* material = g_ItemTemplateMgr.getItem(id);
    if (!material || material->outputcopy == 0 || MapScene::mapType() != kTownMap) return;
    if (MapTables::getCopyInfoById(material->outputcopy)) startMaterialFind(material->outputcopy);
}

}  // namespace zav
