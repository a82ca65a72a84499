#include "mainui/bulletins/Bulletins.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/questions/SubmitTipWindow.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "mainui/bulletins/Announcement.h"
#include "mainui/bulletins/ShowBubbleTips.h"
#include "mainui/chat/MainUiData.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kLongestAnnouncement = 55;  // characters
// A hundred announcements run for half an hour: older ones are no news. Notices that find no room stay with the server.
constexpr size_t kMostAnnouncements = 100, kMostBubbles = 999;

void worldChatCallBack(uint16_t messageId, const ComposedBulletin& relay)
{
    using Goal = ComposedBulletin::Goal;
    if (relay.goal == Goal::world || relay.goal == Goal::alsoWorld)
        return g_MainUiData.OnReceiveChat(CHAT_CHANNEL_TYPE::world, relay.text, uint8_t(messageId));
    if (relay.goal != Goal::guild) return;
    g_MainUiData.OnReceiveChat(CHAT_CHANNEL_TYPE::guild, relay.text, 0);
    g_MainUiData.CmdSendChat(CHAT_CHANNEL_TYPE::guild, relay.text);
}
}  // namespace

Bulletins::Bulletins()
{
    addOwl();
    observe<BulletInfo>(this, kBulletinsArrived, &Bulletins::DistinguishOfAnnouncement);
    observe(this, kAnnounceOver, [this] { playNextAnnouncement(); });
    observe<bool>(this, kBulletinAnswered, &Bulletins::ResetBubbleShow);
    observe<ShowBubbleTips>(this, kTipSubmitted, [this](const auto& tip) { confirm(tip.bulletinId); });
}

void Bulletins::DistinguishOfAnnouncement(const BulletInfo& batch)
{
    std::map<uint16_t, ComposedBulletin> relays;  // one for each template
    for (const BulletDelInfo& bulletin : batch.items) {
        const ComposedBulletin composed = CombinationOfStrings(bulletin);
        switch (composed.outlet) {
            case ComposedBulletin::Outlet::marquee:
                if (announcements_.size() == kMostAnnouncements) announcements_.pop_front();
                announcements_.push_back(Util::splitStringByLength(composed.text, kLongestAnnouncement, true));
                break;
            case ComposedBulletin::Outlet::chat:
                relays.emplace(bulletin.messageId, composed);
                break;
            case ComposedBulletin::Outlet::owl:
                if (bubbles_.size() < kMostBubbles) bubbles_.try_emplace(bulletin.id, composed.bubble);
                break;
            case ComposedBulletin::Outlet::none:
                break;
        }
    }
    if (!marquee_) playNextAnnouncement();
    rsetBubbleCount();
    for (const auto& [messageId, relay] : relays) worldChatCallBack(messageId, relay);
}

void Bulletins::playNextAnnouncement()
{
    if (announcements_.empty()) {
        if (marquee_) marquee_->removeSelf();
        marquee_ = nullptr;
        return;
    }
    if (!marquee_) marquee_ = g_MapScene->getTipsLayer()->add(make<Announcement>(), 1);
    marquee_->play(announcements_.front());
    announcements_.pop_front();
}

// --- the owl

void Bulletins::addOwl()
{
    auto owl = make<MenuItem>(make<Sprite>(getUISpriteFrame("owl_2")), nullptr, nullptr, [this] { sysNoticeCallBack(); });
    owl->setName("owl");
    const Point corner{owl->size().width + 2, owl->size().height - 4};
    owl->add(make<Sprite>(getUISpriteFrame("bubbleInfo")), corner);
    count_ = owl->add(make<ShaderLabelFX>(), corner);
    count_->setName("owl count");
    owl->run(repeatForever(sequence(scaleTo(1, 0.8f), scaleTo(0.2f, 1))));
    owl_ = add(make<CCMyNormalMenu>(owl), {owl->size().width / 2 + 2, director().size().height / 4});
    rsetBubbleCount();
}

void Bulletins::rsetBubbleCount()
{
    owl_->setVisible(!bubbles_.empty());
    count_->setText(std::to_string(bubbles_.size()));
}

void Bulletins::sysNoticeCallBack()
{
    if (MapDataProxy::getInstance()->isInFight || bubbles_.empty() || ShowBubbleTips::live()) return;
    const auto& [id, notice] = *std::ranges::min_element(bubbles_, {}, [](const auto& one) { return one.second.refusals; });
    add(make<ShowBubbleTips>(notice.bubble, id));
}

void Bulletins::confirm(uint32_t bulletinId)
{
    if (bubbles_.contains(bulletinId) && MainUiData::SendBulletMsg(bulletinId)) confirmed_ = bulletinId;
}

void Bulletins::ResetBubbleShow(bool isTaken)
{
    if (isTaken)
        bubbles_.erase(confirmed_);
    else if (const auto refused = bubbles_.find(confirmed_); refused != bubbles_.end())
        ++refused->second.refusals;
    rsetBubbleCount();
}

}  // namespace zav
