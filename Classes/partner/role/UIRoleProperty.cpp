#include "partner/role/UIRoleProperty.h"

#include "items/bag/PlayerItemsManager.h"
#include "partner/role/PropertyDescTemplate.h"
#include "partner/role/UIRolePartner.h"
#include "partner/role/shownPartner.h"

namespace zav {

using namespace engine;

namespace {

using P = PlayerPartner;

struct Row {
    Point at;
    int caption;
    P::Property property;
};
// clang-format off
constexpr Row kRows[] = {
    {{20, 220}, 9003, P::hp},               {{130, 220}, 2257, P::chakra},
    {{20, 206}, 2258, P::initiative},
    {{20, 171}, 50006, P::ninjitsuAttack},  {{130, 171}, 50009, P::ninjitsuDefence},
    {{20, 157}, 50007, P::magicAttack},     {{130, 157}, 50010, P::magicDefence},
    {{20, 143}, 50008, P::leixlaegAttack},  {{130, 143}, 50011, P::leixlaegDefence},
    {{20, 100}, 50013, P::accuracy},        {{130, 100}, 50015, P::dodge},
    {{20, 86}, 50017, P::critical},         {{130, 86}, 50019, P::toughness},
    {{20, 72}, 50023, P::block},            {{130, 72}, 50021, P::pierce},
    {{20, 58}, 50025, P::criticalDamage},   {{130, 58}, 50026, P::counter},
    {{20, 44}, 50027, P::damageDealt},      {{130, 44}, 50028, P::damageSpared},
};
// clang-format on
constexpr ColorStyle kValueColor = kGreenText;

std::string shownValue(P::Property property)
{
    const int32_t value = shownPartner().properties[property];
    const bool isShare = property == P::damageDealt || property == P::damageSpared;
    return isShare ? formatText("%d%%", uint32_t(value) / 100) : toString(value);
}

void explain()
{
    if (auto* tab = UIRolePartner::live()) tab->showTip(make<UIPropertyTips>(g_PropertyDescTpl.rows()));
}

}  // namespace

UIRoleProperty::UIRoleProperty()
{
    setName("properties");
    box({0, 20, 238, 245}, "bgPanel_A");
    const Node* title = put({119, 246}, createBMFontWith("详细属性", "Fonts/contentFnt.fnt"));
    helpButton({title->bounds().right() + 16, 246}, explain);
    for (float y : {190.f, 122.f}) box({1, y - 3, 236, 6}, "dividingLine2");
    for (const Row& row : kRows) {
        label(row.at, text(row.caption));
        label(row.at + Point{60, 0}, [&row] { return shownValue(row.property); }, {.color = kValueColor});
    }
    refreshOn(kPartnerChanged);
    observe(this, kItemsChanged, [this] {  // he may dress him meanwhile
        if (isShown()) g_PartnerSystem.CmdAskPartnerProperty(g_PartnerSystem.shownPartnerId);
    });
}

}  // namespace zav
