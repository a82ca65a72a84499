#include "login/roles/ClassCarousel.h"

#include "Components/pictures/ShaderSprite.h"
#include "core/ui/UiHelpers.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

// Where the cards stand, from the left to the right
struct Place {
    float x, scale;
    int z;
};
constexpr Place kPlaces[] = {{-50, 0.8f, 0}, {0, 1, 2}, {50, 0.8f, 0}};
constexpr int kMiddle = 1, kPlaceCount = std::size(kPlaces);
constexpr float kTurnSeconds = 0.5f, kPlateBelow = 25;

std::string figureFile(uint32_t templateId) { return getIconSource("npc200" + std::to_string(templateId)); }

}  // namespace

ClassCarousel::ClassCarousel(std::function<void()> onTurned) : onTurned_(std::move(onTurned))
{
    plates_ = add(make<Menu>(Menu::Items{}, 0), 3);
    addCard(12043, 5, 0);
    addCard(12042, 1, kMiddle);
    addCard(12044, 3, 2);
}

ClassCarousel::~ClassCarousel()
{
    for (const Card& card : cards_)
        for (uint32_t id : {card.man, card.man + 1}) textures().forget(figureFile(id));
}

void ClassCarousel::addCard(int name, uint32_t man, int place)
{
    auto* card = add(make<Node>());
    auto* picture = card->add(make<GraySprite>(getUISpriteFrame("startCardBG_1")));
    auto* figure = card->add(Util::getGraySprite(figureFile(man)));

    auto platePicture = make<GraySprite>(getUISpriteFrame("startProfessionBG_1"));
    const auto turnHere = [this, i = cards_.size()] { turn(kMiddle - cards_[i].place); };
    auto* plate = plates_->add(make<MenuItem>(platePicture, nullptr, nullptr, turnHere));
    plate->setPosition(0, -picture->size().height / 2 - kPlateBelow);
    plate->add(make<BitmapLabel>(text(name), "Fonts/torvik.fnt"), plate->size().center());

    cards_.push_back({man, place, {card, plate}, {picture, figure, platePicture.get()}, figure});
    showChosen(cards_.back());
    for (Node* part : cards_.back().parts) {
        part->setPosition(kPlaces[place].x, part->position().y);
        part->setScale(kPlaces[place].scale);
        part->setZ(kPlaces[place].z);
    }
}

void ClassCarousel::showChosen(const Card& card)
{
    for (GraySprite* picture : card.pictures) picture->setGray(card.place != kMiddle);
}

void ClassCarousel::turn(int step)
{
    if (turns_ || step == 0) return;
    turns_ = true;
    for (Card& card : cards_) {
        card.place = (card.place + step + kPlaceCount) % kPlaceCount;
        const Place& to = kPlaces[card.place];
        for (Node* part : card.parts) {
            part->setZ(to.z);
            part->run(together(moveTo(kTurnSeconds, {to.x, part->position().y}), scaleTo(kTurnSeconds, to.scale)));
        }
        showChosen(card);
    }
    run(sequence(delay(kTurnSeconds), call([this] {
                     turns_ = false;
                     onTurned_();
                 })));
}

void ClassCarousel::setFemale(bool female)
{
    isFemale_ = female;
    for (const Card& card : cards_) card.figure->setFile(figureFile(card.man + female));
}

uint32_t ClassCarousel::classRow() const { return std::ranges::find(cards_, kMiddle, &Card::place)->man; }

}  // namespace zav
