#include "partner/training/PlayerEducate.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "Net/messages/awaitedReplies.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/EducateTemplateMgr.h"

#include <algorithm>
#include <optional>

namespace zav {

namespace {

constexpr int kAtLimit = 2269, kSaved = 2270, kSavedOfBatch = 2271;
constexpr float kBriefly = 0.3f;
constexpr ResultToast kToasts[] = {{kAnyCode, 1534, kLacksSilver, kRefusedIcon, kBriefly},
                                   {kAnyCode, 1535, kLacksGold, kRefusedIcon, kBriefly},
                                   {PlayerEducate::train, 1536, kLacksVipLevel, kRefusedIcon, kBriefly},
                                   {PlayerEducate::train, 1537, kAtLimit, kRefusedIcon, kBriefly}};

bool canTrain(uint32_t id, int toastIcon)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(id);
    if (!partner) return false;
    const EducateTemplate* level = g_EducateTemplateMgr.GetEducateTpl(partner->level);
    if (!level) {
        engine::log("警告：找不到培养配置数据");
        return false;
    }
    if (int64_t(std::ranges::min(partner->educateValues)) < level->maxtrain) return true;
    Alert::show(text(kAtLimit), 3, toastIcon);
    return false;
}

EducateValue readValues(PacketReader& in) { return {in.u32(), in.u32(), in.u32()}; }

// What a training and a batch answer with; none when its style is unknown.
std::optional<EducateBatch> readResults(PacketReader& in, size_t count)
{
    const uint32_t partner = in.u32();
    const uint8_t style = in.u8();
    in.u32();  // of no use here
    EducateBatch batch{partner, in.list(count, [&] { return readValues(in); })};
    if (g_EducateTemplateMgr.GetEducateStyleTpl(style + 1)) return batch;
    engine::log("警告:找不到培养方式配置数据 train.xml");
    return {};
}

void setUnsaved(uint32_t id, const EducateValue& values, bool waitsToBeSaved)
{
    PlayerPartner* partner = g_PartnerSystem.getPartner(id);
    if (!partner) return;
    partner->tmpEducateValues = values;
    partner->hasTmpEducate = waitsToBeSaved;
    engine::post(kPartnerChanged, id);
}

// What both ways of saving answer with; null when it was refused.
PlayerPartner* storeSaved(PacketReader& in, int success)
{
    if (in.result() != 0) return nullptr;
    PlayerPartner* partner = g_PartnerSystem.getPartner(in.u32());
    const EducateValue values = readValues(in);
    if (!partner) return nullptr;
    partner->educateValues = values;
    Alert::show(text(success), 3, kNewsIcon);
    return partner;
}

void OnEducateRet(PacketReader& in)
{
    if (toastResult(kToasts, PlayerEducate::train, in.result())) return;
    if (const auto rolled = readResults(in, 1)) setUnsaved(rolled->partner, rolled->results.front(), true);
}

void OnEducateSaveRet(PacketReader& in)
{
    if (const PlayerPartner* partner = storeSaved(in, kSaved)) setUnsaved(partner->id, {}, false);
}

void OnMultiEducateRet(PacketReader& in)
{
    if (toastResult(kToasts, PlayerEducate::trainBatch, in.result())) return;
    if (const auto batch = readResults(in, EducateBatch::kResults)) engine::post(kEducateBatch, *batch);
}

void OnMultiEducateSaveRet(PacketReader& in)
{
    const PlayerPartner* partner = storeSaved(in, kSavedOfBatch);
    if (!partner) return;
    engine::post(kEducateBatch, EducateBatch{partner->id, {}});
    engine::post(kPartnerChanged, partner->id);
}

// They are paid for, and wait on. A result that he has got meanwhile stays.
void OnTmpEducateValues(PacketReader& in)
{
    struct LeftOver {
        uint32_t id;
        EducateValue values;
    };
    for (const LeftOver& one : in.list(in.u8(), [&] {
             return LeftOver{in.u32(), in.flag() ? readValues(in) : EducateValue{}};
         }))
        if (const PlayerPartner* partner = g_PartnerSystem.getPartner(one.id); partner && !partner->hasTmpEducate)
            setUnsaved(one.id, one.values, one.values != EducateValue{});
}

}  // namespace

int32_t educateLimit(const PlayerPartner& partner)
{
    const EducateTemplate* level = g_EducateTemplateMgr.GetEducateTpl(partner.level);
    if (!level) engine::log("找不到培养配置信息  -- Id: %d, level:%d", int(partner.id), partner.level);
    return level ? level->maxtrain : 0;
}

bool PlayerEducate::CmdEducatePartner(uint32_t id, uint8_t style)
{
    return canTrain(id, kRefusedIcon) && request(train).u32(id).u8(style).sendOnce();
}

bool PlayerEducate::CmdMultiEducatePartner(uint32_t id, uint8_t style)
{
    return canTrain(id, kWarningIcon) && request(trainBatch).u32(id).u8(style).sendCalmly();
}

void PlayerEducate::CmdEducateSavePartner(uint32_t id) { request(save).u32(id).sendOnce(); }

void PlayerEducate::CmdMultiEducateSavePartner(uint32_t id, uint8_t result)
{
    request(saveOfBatch).u32(id).u8(result).sendOnce();
}

void PlayerEducate::CmdAskTmpEducateValue()
{
    if (!hasAskedLeftOver_) hasAskedLeftOver_ = request(leftOver).send();
}

void PlayerEducate::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case train:
            return OnEducateRet(in);
        case save:
            return OnEducateSaveRet(in);
        case trainBatch:
            return OnMultiEducateRet(in);
        case saveOfBatch:
            return OnMultiEducateSaveRet(in);
        case cancel:
            return setUnsaved(in.u32(), {}, false);
        case leftOver:
            return OnTmpEducateValues(in);
    }
}

}  // namespace zav
