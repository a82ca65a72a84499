#pragma once
// The start page: who is logged in, the game server, and the button into the game. Announcement and guide open as web pages.
#include "Components/windows/Form.h"

namespace zav {

struct ServerInfo;

class KWIndexPage : public Form {
public:
    explicit KWIndexPage(int pagesBefore);  // in this process: the first one begins slowly

    void loginAndUpdateView();       // shows who is logged in, and his server
    void setShowServerInfo(int id);  // chooses a game server; nothing when the list has none of that id
    void onExit() override;

private:
    void onTap(std::string_view name, void (KWIndexPage::*action)());
    void addWidgets();
    void loadTitle(float wait);
    void playTitle(float wait);
    void slideIn();
    void playMusic();
    void findGuide();

    void showServers();
    const ServerInfo* knownServer() const;
    const ServerInfo* likelyServer() const;
    void enter();
    void onUpdated();
    void switchAccount();
    void openServerList();
    void takeRecommended();
    void openAnnouncement();
    void openGuide();

    engine::Node* popUps_;
    int chosen_ = -1, server_ = -1, recommended_ = -1;
    std::string guide_;  // its address
};

}  // namespace zav
