/*
 * Builds a chapter's card in one go from its table row and the stars the server told. Nothing is
 * updated later, so a change of stars needs a new node.
 */
#include "fight/rebirth/RChapterItemNode.h"

#include "Components/buttons/LayerMenu.h"
#include "Components/pictures/figures.h"
#include "core/config/RebornTables.h"
#include "fight/rebirth/RebornController.h"

namespace zav {

using namespace engine;

namespace {
constexpr Size kCard{79, 185};
constexpr Point kFeet{0, -70}, kStars[] = {{-22, 32}, {0, 44}, {22, 32}};
constexpr float kNumberHeight = 75;
}  // namespace

RChapterItemNode::RChapterItemNode(const ProtocolRebirthInfo& chapter)
{
    const RebornChapterInfo* row = RebornTables::getRebornCharpterInfo(chapter.id);
    if (!row) return;
    // The id is copied into the tap's function, because the chapter is a reference that need not
    // live as long as the card.
    auto card = make<MenuItem>(make<NineSlice>(getUISpriteFrame("bgPanel_B2"), kCard), nullptr, nullptr,
                               [id = chapter.id] { RebornController::CmdGroups(id); });
    card->setName(formatText("chapter%u", chapter.id));
    put({0, 0}, make<LayerMenu>(card));

    auto* shadow = picture(kFeet + Point{0, 3}, "roleshadow");
    shadow->setScale(0.42f);
    shadow->setOpacity(200);
    auto* figure = put(kFeet, standingPicture(row->show));
    figure->setAnchor({0.5f, 0.04f});
    figure->setScale(0.5f);

    auto* number = label({0, kNumberHeight}, std::to_string(chapter.id), {.fontSize = 12, .anchor = kCentred});
    // Measured from the number, so the two pictures keep clear of it with more digits: a width of
    // 20 puts them 22 to either side.
    const float beside = number->size().width / 2 + 12;
    picture({-beside, kNumberHeight}, "di");
    picture({beside, kNumberHeight}, "zhang");
    // Two stars give the first two places "Rebirth_star_2" and the third "Rebirth_star_1".
    for (int i = 0; i < 3; ++i) picture(kStars[i], i < chapter.stars ? "Rebirth_star_2" : "Rebirth_star_1");
}

}  // namespace zav
