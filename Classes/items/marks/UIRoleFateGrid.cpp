#include "items/marks/UIRoleFateGrid.h"

#include "Components/lists/PagedStrip.h"
#include "Components/pictures/figures.h"
#include "core/config/ConfigData.h"
#include "items/marks/MarkCell.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace zav {

using namespace engine;

namespace {

constexpr int kExtensionTitle = 12546, kMarkPower = 12547;
constexpr Size kPage{230, 280};
constexpr Point kMiddle{115, 147}, kFeet{115, 97};
constexpr float kRadius = 78, kTitleY = 258;
constexpr ColorStyle kTitleColor = kGreenText, kLockedColor = kRedText;

// Clockwise from the top.
Point placeOfSlot(int slot)
{
    const float angle = float(slot) * 2 * std::numbers::pi_v<float> / kMarkSlots;
    return kMiddle + Point{std::sin(angle), std::cos(angle)} * kRadius;
}

class RingPage : public Form {
public:
    explicit RingPage(uint32_t owner) : Form(kPage), owner_(owner)
    {
        picture(kMiddle, "BodyMarkBk");
        if (partner()) {
            addPartner();
        } else {
            label({kMiddle.x, kTitleY}, text(kExtensionTitle), {.color = kTitleColor, .fontSize = 13, .anchor = kCentred});
            picture(kMiddle, "MarkTmpBagBody");
        }
        for (uint8_t slot = 0; slot < kMarkSlots; ++slot) {
            auto* cell = put(placeOfSlot(slot), make<MarkCell>(slot));
            cell->setName(formatText("slot%d", slot));
            keepFresh([cell, owner] { cell->show(g_PlayerMarksManager.markInSlot(owner, cell->index)); });
            if (partner()) addLock(slot);
        }
        refreshOn(kMarksChanged);
        refreshOn(kPartnerChanged);
    }

private:
    const PlayerPartner* partner() const { return g_PartnerSystem.getPartner(owner_); }

    void addPartner()
    {
        if (const ConfigPartnerVO* row = partner()->config()) put(kFeet, figureWithShadow(row->modelid));
        auto* name = label({0, 0}, partner()->name(), {.color = kTitleColor, .fontSize = 13});
        auto* power = label({0, 0}, "", {.fontSize = 12});
        power->setColor({255, 0, 255});
        keepFresh([=, this] {
            if (partner()) power->setText(text(kMarkPower, partner()->properties[PlayerPartner::markPower]));
            const float half = (name->size().width + 10 + power->size().width) / 2;
            name->setPosition(kMiddle.x - half, kTitleY);
            power->setPosition(kMiddle.x + half - power->size().width, kTitleY);
        });
    }

    void addLock(uint8_t slot)
    {
        const auto isLocked = [this, slot] { return partner() && !partner()->markSlots[slot].open; };
        showIf(picture(placeOfSlot(slot), "MarkGridClose"), isLocked);
        if (const MarkSlotTemplate* row = g_MarkTemplateMgr.GetMarkSlotTpl(slot + 1))
            showIf(label(placeOfSlot(slot) - Point{0, 24}, formatText("Lv.%d", row->partnerLevel),
                         {.color = kLockedColor, .anchor = kCentred}),
                   isLocked);
    }

    const uint32_t owner_;
};

}  // namespace

UIRoleFateGrid::UIRoleFateGrid() : Form(kPage)
{
    strip_ = put({0, 0}, make<PagedStrip>(kPage, 0, [this](int page) { return make<RingPage>(owners_[size_t(page)]); }));
    put({kMiddle.x, 25}, strip_->dots());
    InitRoleFateGrid();
    observe(this, kTeamChanged, [this] { InitRoleFateGrid(); });
    observe<uint32_t>(this, kPartnerJoined, [this](auto id) {
        InitRoleFateGrid();
        SetCurPartner(id);
    });
}

// It stays with its partner if he is still there.
void UIRoleFateGrid::InitRoleFateGrid()
{
    const uint32_t shown = owners_.empty() ? g_PartnerSystem.mainRoleId() : curPartner();
    strip_->setPages(0);
    owners_.clear();
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList()) owners_.push_back(partner->id);
    owners_.push_back(kExtensionBag);
    strip_->setPages(int(owners_.size()));
    SetCurPartner(shown);
}

void UIRoleFateGrid::SetCurPartner(uint32_t id)
{
    const auto page = std::ranges::find(owners_, id);
    if (page != owners_.end()) strip_->showPage(int(page - owners_.begin()));
}

uint32_t UIRoleFateGrid::curPartner() const { return owners_[size_t(strip_->page())]; }

const MarkCell* UIRoleFateGrid::cellAt(Point world) const
{
    return strip_->shows(world) ? MarkCell::at(strip_->made(strip_->page()), world) : nullptr;
}

}  // namespace zav
