#pragma once
// Three cards on a carousel, one for each class that a new role can have. The one in the middle is chosen; the plate under a
// card at the side turns it there.
#include "engine/ui/Menu.h"

#include <array>

namespace zav {

class GraySprite;

class ClassCarousel : public engine::Node {  // its place is the middle of the middle card
public:
    explicit ClassCarousel(std::function<void()> onTurned);
    ~ClassCarousel() override;

    void turn(int step);  // 1: to the right, -1: to the left. Nothing while it turns
    void setFemale(bool female);
    bool isFemale() const { return isFemale_; }
    uint32_t classRow() const;  // of the role table: it describes the chosen class for both genders
    uint32_t templateId() const { return classRow() + isFemale_; }  // the role template of the chosen class and gender

private:
    struct Card {
        uint32_t man;                         // his role template; the woman's is the next one
        int place;                            // see kPlaces
        std::array<engine::Node*, 2> parts;   // the card, and the plate below it: they move together
        std::array<GraySprite*, 3> pictures;  // in colour while it is chosen
        GraySprite* figure;
    };
    void addCard(int name, uint32_t man, int place);
    static void showChosen(const Card& card);

    std::function<void()> onTurned_;
    std::vector<Card> cards_;
    engine::Menu* plates_;
    bool isFemale_ = false, turns_ = false;
};

}  // namespace zav
