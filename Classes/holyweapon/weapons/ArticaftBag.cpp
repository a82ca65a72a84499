#include "holyweapon/weapons/ArticaftBag.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/tutorial.h"
#include "holyweapon/weapons/ArticaftBagDetailInfo.h"
#include "holyweapon/weapons/weaponPictures.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr Size kSize{231, 237}, kView{229, 237};
constexpr int kColumns = 4, kCellsOfAPage = 12, kPages = ArticaftData::kWeaponBagSize / kCellsOfAPage;
}  // namespace

ArticaftBag::ArticaftBag(Use use) : Form(kSize), use_(std::move(use))
{
    useSheet("articaftRes");
    places_.follow(sortHW());
    strip_ = put({1, 0}, make<PagedStrip>(kView, kPages, [this](int page) { return CreateOneBagPage(page); }));
    put({kSize.width / 2, 8}, strip_->dots());
    watchPresses();

    keepFresh([this] { followWeapons(); });
    refreshOn(kWeaponsChanged);
    observe(this, kWeaponsListed, [this] {
        places_.clear();
        places_.follow(sortHW());
    });
}

std::vector<uint64_t> ArticaftBag::sortHW() const
{
    if (!g_ArticaftData.hwListLoaded) return {};
    const bool isFood = use_.type == eBAGTYPE::food;
    std::vector<uint64_t> uids;
    for (const auto& [uid, weapon] : g_ArticaftData.weapons())
        if (weapon.config() && weapon.partnerId == 0 && uid != use_.without && !(isFood && weapon.locked)) uids.push_back(uid);
    std::ranges::stable_sort(uids, {}, [isFood](uint64_t uid) {
        const int quality = g_ArticaftData.templateOf(uid)->quality;
        return isFood ? quality : -quality;
    });
    return uids;
}

void ArticaftBag::followWeapons()
{
    if (const auto newcomer = places_.follow(sortHW())) strip_->showPage(int(*newcomer) / kCellsOfAPage);
    for (int page = 0; page < kPages; ++page)
        if (Form* made = strip_->made<Form>(page)) made->refresh();
}

Ref<Node> ArticaftBag::CreateOneBagPage(int page)
{
    using Kind = ArticaftBagDetailInfo::Kind;
    auto cells = make<Form>(kView);
    for (int k = 0; k < kCellsOfAPage; ++k) {
        const size_t index = size_t(page * kCellsOfAPage + k);
        auto* cell = cells->put({6 + 56 * float(k % kColumns), kView.height - 56 - 73 * float(k / kColumns)},
                                make<ArticaftBagDetailInfo>(use_.type == eBAGTYPE::food ? Kind::asFood : Kind::inBag));
        cell->setName(formatText("weaponBag%d", index));
        cells->keepFresh([=, this] {
            const uint64_t uid = places_.at(index);
            cell->SetItem(uid, use_.isGrey && use_.isGrey(uid));
        });
    }
    return cells;
}

// --- under the finger

void ArticaftBag::watchPresses()
{
    const auto weaponAt = [this](Point at) {
        const auto* cell = ArticaftBagDetailInfo::at(strip_, at);
        return cell ? std::optional(cell->uid()) : std::nullopt;
    };
    const auto ghost = [this](const Press& press) -> Ref<Node> {
        const bool lifts = use_.onDrop && press.thing && (tapBlocked_ || !isGuided());
        return lifts ? weaponIcon(press.thing) : nullptr;
    };
    add(make<PressRecogniser>(PressRules{.liftsAfter = 0.2f},
                              PressHandlers{.thingAt = weaponAt,
                                            .onDown = [this](Point) { strip_->setTouchEnabled(!isGuided()); },
                                            .onTap = [this](const Press& press) { OnClick(press.thing); },
                                            .ghost = ghost,
                                            .onDrop = [this](const Press& press) { use_.onDrop(press.thing, press.at); }}));
}

void ArticaftBag::OnClick(uint64_t uid)
{
    if (tapBlocked_ && isGuided()) return;
    endGuidedStep();
    if (uid) use_.onTap(uid);
}

Node& ArticaftBag::gameGuide(bool blockTaps)
{
    tapBlocked_ = blockTaps;
    strip_->showPage(0);
    return *strip_->made(0)->children().front();
}

}  // namespace zav
