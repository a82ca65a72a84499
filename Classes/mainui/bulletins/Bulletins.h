#pragma once
// The server's bulletins on the main screen. Each goes one of three ways: through the marquee, into the chat, or to the owl,
// who counts his notices and keeps each until the server has taken its confirmation. All of it ends with the main screen.
#include "engine/scene/Node.h"
#include "mainui/bulletins/composeBulletin.h"

#include <deque>
#include <map>

namespace engine {
class Label;
}

namespace zav {

class Announcement;
struct BulletInfo;

class Bulletins : public engine::Node {
public:
    Bulletins();

private:
    void addOwl();
    void DistinguishOfAnnouncement(const BulletInfo& batch);
    void playNextAnnouncement();
    void rsetBubbleCount();
    void sysNoticeCallBack();
    void confirm(uint32_t bulletinId);
    void ResetBubbleShow(bool isTaken);

    std::deque<std::string> announcements_;  // that wait
    engine::Weak<Announcement> marquee_;
    struct Notice {
        bubbleInfo bubble;
        int refusals = 0;  // of its confirmation: it waits behind those with fewer
    };
    std::map<uint32_t, Notice> bubbles_;  // by the bulletin's id
    uint32_t confirmed_ = 0;              // the id that was sent last
    engine::Node* owl_ = nullptr;
    engine::Label* count_ = nullptr;
};

}  // namespace zav
