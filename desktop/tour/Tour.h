#pragma once
// The game from its launch on, with a practice world of its own and a player who says what he must see. Each part of the tour
// gets a fresh one, and so may a test or a benchmark; one at a time.
//
//     static void buyVigour(Tour& tour)
//     {
//         tour.enterAsVeteran([](sandbox::Role& role) { role.gold = 25; });
//         tour.open("vigour");
//         tour.picture("the offer");
//         tour.tap("buy");
//         tour.expectSent(520);
//         tour.seeToast(text(kBought));
//     }
//
// Game and servers go in step: between two frames all that was asked is answered, so every run is the same. After a gesture the
// replies have been read. What is not as it is said here ends in Stuck, and so does every fault that the Inspector finds.
#include "Net/PacketIo.h"
#include "desktop/Player.h"

#include <map>
#include <memory>
#include <typeinfo>

namespace zav::sandbox {
class PracticeServer;
struct Role;
class Visit;
class World;
}  // namespace zav::sandbox

namespace desktop {

class Inspector;

class Tour : public Player {
public:
    struct Options {
        std::string folder = {};  // for the pictures and the log; without one the pictures are drawn and not kept
        engine::Size pixels{960, 640};
        unsigned lag = 0;  // as Tour::lag
    };
    Tour() : Tour(Options()) {}
    explicit Tour(const Options& options);  // on Thursday, 1 January 2026, at ten in the morning
    ~Tour() override;

    // --- into the world, on server 1, from wherever the player is. `change` sets the role up before he enters.
    using RoleChange = std::function<void(zav::sandbox::Role&)>;
    void enterAsVeteran(const RoleChange& change = {});  // the same one each time
    void enterAsNewRole(const RoleChange& change = {});  // another one each time
    void enterAgain();                                   // as the last one
    void loseConnection();                               // and past the message, to the start page
    void restart();                                      // game and world end and start anew, with nothing but their folders
    void reachStartPage();                               // from the launch: the tables and the common sheets are loaded

    // --- hands, besides those of Player. What is meant by name or text is waited for until it is shown and stands still.
    engine::Point at(std::string_view nameOrText) override;  // its middle
    void doubleTap(engine::Point at);                        // faster than any reply
    void doubleTap(std::string_view nameOrText) { doubleTap(at(nameOrText)); }
    void tapTwice(std::string_view nameOrText);   // quickly, but the replies to the first tap have come before the second
    engine::Node& open(std::string_view window);  // by its name in desktop/tour/windows.h

    // --- time
    void settle() override;  // until the replies are read, nothing slides and nothing rests
    void waitOutToast();     // a toast would take the next touch
    void goToBackground(int seconds, const std::function<void()>& meanwhile = {});  // and back
    void pass(int seconds);  // for game and server alike, in frames of a whole second
    void waitUntil(std::string_view what, const std::function<bool()>& isSo, float seconds = 10) override;

    // --- eyes. What must be seen gets two seconds to come; waitFor() gives it longer.
    engine::Node& see(std::string_view nameOrText);
    template <class T>
    T& see(std::string_view nameOrText = "")
    {
        waitUntil(
            std::string("a ") + typeid(T).name() + " is shown", [&] { return find<T>(nameOrText) != nullptr; }, kSoon);
        return *find<T>(nameOrText);
    }
    void seePart(std::string_view part);      // of any text
    void seeToast(std::string_view text);     // and waits it out
    void seeNo(std::string_view nameOrText);  // when all has settled
    void seeNoPart(std::string_view part);
    void expect(bool isSo, std::string_view what);
    void picture(const std::string& name);   // when all has settled; saved as "03 name.png"
    void snapshot(const std::string& name);  // the same of the very next frame
    bool logged(std::string_view part);      // in any line so far
    void tolerate(std::string part);         // faults with this in their line: for showing what the game does about them

    // --- requests of one code, counted from the last time that it was expected
    zav::PacketReader expectSent(uint16_t code, int times = 1);  // exactly so often; gives the body of the last
    void expectSent(zav::Request&& request);                     // once, with this body: expectSent(request(30).u64(id))
    void expectNotSent(uint16_t code);
    int timesSent(uint16_t code);  // also begins the count anew

    // From now on all that the servers send comes 0.2 to 0.8 s late, by this dice, and the player waits for it after each
    // gesture and before he looks. 0 = at once again.
    void lag(unsigned seed);

    // --- behind the stage. What the server tells the client about it has been read afterwards.
    void onServer(const std::function<void(zav::sandbox::Visit&)>& act);
    void command(const std::string& line);  // of the chat: "skip 60", "nextday", "setgold 0"
    zav::sandbox::PracticeServer& server();
    zav::sandbox::World& world() { return *world_; }

    void finish();                 // reads the last replies and looks for faults once more
    void pictureOfTheEnd() const;  // "stuck.png"
    int pictures() const { return pictures_; }

protected:
    void frame(bool draws) override;
    void letReact() override;

private:
    static constexpr float kSoon = 2;
    struct Requests {
        std::vector<zav::PacketPtr> all;
        size_t counted = 0;
    };

    void chooseRole();
    void enter(uint64_t roleId, const RoleChange& change);
    void step(float seconds, bool draws);
    void catchUp();
    bool isOnlyWebLate();
    bool hasAllReplies();
    void inspect();
    bool seesPart(std::string_view part) const;

    const std::string folder_, home_;
    Game game_;
    std::unique_ptr<zav::sandbox::World> world_;
    std::unique_ptr<Inspector> inspector_;
    std::map<uint16_t, Requests> requests_;
    unsigned lag_ = 0;
    uint64_t roleId_ = 0;
    int pictures_ = 0, newRoles_ = 0;
};

// A package lists its parts in a function of its own, which tour/parts.cpp names.
struct TourPart {
    std::string name;  // begins with the feature's: "items-bag"
    void (*play)(Tour&);
};
using TourParts = std::vector<TourPart>;
TourParts tourParts();

}  // namespace desktop
