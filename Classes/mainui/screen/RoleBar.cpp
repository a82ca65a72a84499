#include "mainui/screen/RoleBar.h"

#include "Components/buttons/FixedMenus.h"
#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "ResLoader/predownload/PreDownloadInterativeNode.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "mainui/mainui.h"
#include "mainui/screen/BuffTips.h"
#include "partner/role/UIRoleWindow.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kLevel = 2497, kPower = 2498;
constexpr int kFullVigour = 200;
constexpr size_t kMostBuffs = 3;
constexpr Point kHead{27, -24};  // all places count from the bar's upper left corner
constexpr float kHeadSize = 46;

}  // namespace

RoleBar::RoleBar()
{
    setOrigin({2, size().height - 5});
    auto bar = make<MenuItem>(make<Sprite>(getUISpriteFrame("roleInfoBarBG")), nullptr, nullptr,
                              [] { UIRoleWindow::openGuided(eRoleUIWindow::role, hero().templateId); });
    bar->setName("role bar");
    bar->setAnchor({0, 1});
    put({0, 0}, make<CCMyNormalMenu>(bar));
    addHead();
    addReadOuts();

    buffs_ = put({20, -74}, make<Node>());
    refreshBuf();
    observe(buffs_, kSceneBuffsChanged, [this] { refreshBuf(); });
    if (AssetsPreDownloadController::getInstance()->getCurrentDownloadInfo())
        put({20, -112}, make<PreDownloadInterativeNode>())->setScale(0.8f);
}

void RoleBar::addHead()
{
    const ConfigPartnerVO* kind = ConfigData::GetPartnerTpl(hero().templateId);
    const uint32_t frame = kind && kind->class_ >= 2 && kind->class_ <= 5 ? kind->class_ : 1;
    picture(kHead, "fightResultAvatar_" + std::to_string(frame));

    const ConfigNpcModelVO* model = ConfigData::getNpcModeConfigByID(hero().modelId);
    if (!model) return logFault("警告：找不到NpcModel -- modelID=%d", int(hero().modelId));
    auto* head = put(kHead, make<Sprite>(getIconSource(model->modelhead)));
    head->setScale(kHeadSize / std::max({head->size().width, head->size().height, 1.f}));
}

void RoleBar::addReadOuts()
{
    label({58, -10}, [] { return hero().name; }, {.color = kCreamText});
    label({134, -10}, [] { return text(kLevel, hero().level); });
    label({207, -10}, [] { return formatText("VIP %d", hero().vipLevel); }, {.color = kGoldenText, .anchor = {1, 0.5f}});
    label({73, -24.5f}, [] { return Util::monetarySimplification(hero().gold); });
    label({149, -24.5f}, [] { return Util::monetarySimplification(hero().silver); });
    label({134, -38}, [] { return text(kPower, hero().power); }, {.color = kGoldenText});

    auto* vigour = label({73, -38}, "");
    keepFresh([vigour] {
        const BUF_INFO buff = getSceneBufInfo(kVigourBuff);
        vigour->setText(formatText("%d/%d", hero().phyPower + buff.value, kFullVigour));
        vigour->setColor(getLabelColorByType(buff.id != 0 ? kGreenText : kWhiteText));
    });

    for (const std::string_view change :
         {kVipLevelChanged, kLevelChanged, kGoldChanged, kSilverChanged, kVigourChanged, kPowerChanged, kSceneBuffsChanged})
        refreshOn(change);
}

void RoleBar::refreshBuf()
{
    buffs_->removeAll();
    for (const BUF_INFO& buff : activeSceneBuffs()) {
        const ConfigSceneBufs* row = ConfigData::getSceneBuf(buff.id);
        const size_t shown = buffs_->children().size();
        if (!row || shown == kMostBuffs) continue;
        auto picture = make<Sprite>(getIconSource(row->effecticon));
        if (!picture->frame()) picture->setFrame(getUISpriteFrame("expIconBuf"));
        auto icon = make<MenuItem>(picture, nullptr, nullptr, [id = buff.id] { BuffTips::open(id); });
        icon->setName("buff " + std::to_string(buff.id));
        buffs_->add(make<CCMyNormalMenu>(icon), {float(shown) * 50, 0});
    }
}

}  // namespace zav
