/*
 * Builds the card of a group in one of three forms: locked, blank, or complete with picture, name,
 * stars and box. Only the complete one reacts to a tap.
 */
#include "fight/rebirth/RCopyItemNode.h"

#include "Components/buttons/LayerMenu.h"
#include "Components/pictures/Portrait.h"
#include "core/config/RebornTables.h"
#include "fight/rebirth/RFightView.h"

namespace zav {

using namespace engine;

namespace {
constexpr Point kStars[] = {{-20, 37}, {0, 40}, {20, 37}};
}

RCopyItemNode::RCopyItemNode() { picture({0, 0}, "copyitembg_lock")->setName("locked group"); }

RCopyItemNode::RCopyItemNode(const ProtocolRebirthInfo& group)
{
    // The chapter must be selected before the node is made. The tap keeps this id and a copy of
    // the group, so a later selection does not change what it opens.
    const uint32_t chapterId = RebirthDataProxy::getInstance()->getSelectedChapterId();
    const RebornChapterCopyGroupInfo* row = RebornTables::getRebornGroupInfo(chapterId, group.id);
    if (!row) {
        picture({0, 0}, "copyitembg");
        return;
    }
    auto card =
        make<MenuItem>(make<Sprite>(getUISpriteFrame("copyitembg")), make<Sprite>(getUISpriteFrame("copyitembg_touched")),
                       nullptr, [=] { RFightView::openOnce(chapterId, group); });
    card->setName(formatText("group%u", group.id));
    put({0, 0}, make<LayerMenu>(card));

    const bool hasBox = row->boxtype == 1 || row->boxtype == 2;
    // Without a picture the name is drawn in the large bitmap font instead. With one, the name
    // lies on the mask, 9 higher when a box needs the room below.
    if (put({0, 14}, make<Portrait>(row->pictype, Size{72, 42}))->frame()) {
        picture({0, -20.5f}, "copyHalfMask");
        label({0, hasBox ? -12.f : -21.f}, row->groupname, {.fontSize = 12, .anchor = kCentred});
    } else {
        put({0, 4}, make<BitmapLabel>(row->groupname, "UI/copyNumFont.fnt"));
    }
    for (int i = 0; i < 3; ++i) picture(kStars[i], i < group.stars ? "Rebirth_star_3" : "Rebirth_star_4");
    if (hasBox) picture({0, -40}, row->boxtype == 1 ? "R_box1" : "R_box")->setAnchor({0.5f, 0});
}

}  // namespace zav
