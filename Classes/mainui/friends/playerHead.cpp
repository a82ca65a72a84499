#include "mainui/friends/playerHead.h"

#include "Components/pictures/Portrait.h"
#include "core/config/FigureTables.h"
#include "core/config/PartnerTables.h"
#include "engine/base/Log.h"

namespace zav {

using namespace engine;

Ref<Node> playerHead(uint32_t partnerTplId, float side, bool isGray)
{
    const ConfigPartnerVO* role = PartnerTables::GetPartnerTpl(partnerTplId);
    if (!role) {
        log("找不到主伙伴配置id=%d", int(partnerTplId));
        return nullptr;
    }
    if (!FigureTables::getNpcModeConfigByID(role->modelid)) {
        log("警告：找不到NpcModel -- modelID=%d", int(role->modelid));
        return nullptr;
    }
    auto head = make<Node>();
    head->add(make<NineSlice>(getUISpriteFrame("HeadImgBk"), Size{side, side}));
    head->add(make<Portrait>(role->modelid, Size{side - 4, side - 4}))->setGray(isGray);
    return head;
}

}  // namespace zav
