#include "map/dungeons/SweepView.h"

#include "Components/buttons/UICheckBox.h"
#include "Components/lists/ScrollNumberPicker.h"
#include "Components/questions/Alert.h"
#include "Net/ProtocolNames.h"
#include "Net/messages/CopyMessages.h"
#include "core/Feature.h"
#include "core/app/Shell.h"
#include "core/config/MapTables.h"
#include "engine/base/Scheduler.h"
#include "map/dungeons/CopyPanel.h"
#include "map/dungeons/SweepShowLayer.h"
#include "map/dungeons/VigourBar.h"
#include "map/dungeons/dungeons.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kCannotSweep = 1003, kSellItems = 2016, kVigourNeeded = 2018, kDone = 2019, kNothingToSweep = 2020, kStart = 8013,
              kStop = 8014;
constexpr uint16_t kOutOfVigour = 2013, kBagIsFull = 1525;
constexpr int kMostRuns = 80;
constexpr Point kCorner{15, 12};
constexpr float kRight = kCorner.x + 362;  // the middle of the right column
constexpr Size kChooser{140, 130};
constexpr Point kChooserPlace{kCorner.x + 292, kCorner.y + 97};
constexpr float kEliteRow = 26;

uint32_t vigourOf(uint32_t copyId)
{
    const ConfigCopyVO* copy = MapTables::getCopyInfoById(copyId);
    return copy ? copy->needvigour : 0;
}
}  // namespace

// --- how it looks

SweepView::SweepView(uint32_t target) : target_(target)
{
    setTitle("扫荡");
    put({115, 293}, make<VigourBar>());
    box({kCorner, {450, 262}}, "UIAreaBk");
    box({kCorner + Point{11, 10}, {262, 244}}, "PropertyBk");
    gains_ = put(kCorner + Point{16, 12}, make<SweepShowLayer>(*this));

    put({kRight, kCorner.y + 243}, createBMFontWith("次数设置", "Fonts/contentFnt.fnt"));
    picture(kChooserPlace + kChooser.center(), "sweepRightbg");
    label({kRight, kCorner.y + 85}, [this] { return text(kVigourNeeded, vigourForAll()); },
          {.color = kYellowText, .anchor = kCentred});
    sells_ = put(kCorner + Point{314, 63}, make<UICheckBox2>(text(kSellItems)));
    picture({kRight, kCorner.y + 46}, "dividingLine2")->setScale(0.75f, 1);
    // Off while it starts, or the second of two quick taps would stop it again.
    button_ = button({kRight, kCorner.y + 25}, text(kStart), [this] { onButton(); }, {.waitsFor = PRaidCopy::code});

    observe<PRaidCopy>(this, nameOf<PRaidCopy>(), [this](const PRaidCopy& reply) { onStarted(reply.result, reply.runs); });
    observe<PSVRRaidCopy>(this, nameOf<PSVRRaidCopy>(), [this](const PSVRRaidCopy& report) { onReport(report); });
    observe<PRaidStopCopy>(this, nameOf<PRaidStopCopy>(),
                           [this](const PRaidStopCopy&) { setState(State::idle); });  // nothing is left to stop
    onMissedReply(this, PRaidCopy::code, [this] {
        if (state_ == State::starting) setState(State::idle);
    });
    observe(this, kEntersBackground, [this] { stopIfRunning(); });
}

SweepView::SweepView(uint32_t copyId, int suggestedRuns) : SweepView(copyId)
{
    picker_ = put(kChooserPlace, make<ScrollNumberPicker>(kChooser));
    picker_->setDataprovider(5, 1, kMostRuns, suggestedRuns);
    everyFrame(this, "cost", [this, last = 0](float) mutable {  // also while the drum turns: he may start then
        const int runs = picker_->getvalue();
        if (std::exchange(last, runs) != runs) refresh();
    });
}

SweepView::SweepView(uint32_t townMapId, const std::vector<MapCopyVO>& eliteCopies) : SweepView(townMapId)
{
    listEliteCopies(eliteCopies);
    observe(this, kNewDay, [this] { PGetCopyInfo::send(target_, eliteCopy); });
    observe<PGetCopyInfo>(this, kCopiesListed, [this](const PGetCopyInfo& reply) {
        if (reply.result == 0 && reply.type == eliteCopy && reply.cityMapId == target_) listEliteCopies(reply.copies);
    });
}

void SweepView::listEliteCopies(const std::vector<MapCopyVO>& copies)
{
    if (eliteList_) eliteList_->removeSelf();
    elitesLeft_.clear();
    eliteLabels_.clear();
    for (const MapCopyVO& copy : copies)
        if (canSweep(copy) && copy.getConfigCopyInfo()) elitesLeft_.push_back(copy.copyId);
    for (uint32_t id : elitesLeft_) eliteLabels_[id] = nullptr;
    eliteList_ = put(kChooserPlace, make<ScrollView>(kChooser, nullptr, Scroll::vertical));
    eliteList_->setContentSize({kChooser.width, std::max(kChooser.height, kEliteRow * float(eliteLabels_.size()))});
    eliteList_->scrollToTop();
    Point at{kChooser.width / 2, eliteList_->contentSize().height - kEliteRow / 2};
    elitePointer_ = eliteList_->container()->add(make<Sprite>(getUISpriteFrame("pickerSelectionIndicator2")), at);
    for (auto& [id, name] : eliteLabels_) {
        name = eliteList_->container()->add(make<ShaderLabelFX>(MapTables::getCopyInfoById(id)->copyname), at);
        at.y -= kEliteRow;
    }
    refresh();
}

// The list keeps it in its middle, as far as it can.
void SweepView::pointAtNextElite()
{
    if (elitesLeft_.empty()) return;
    const Point next = eliteLabels_[std::ranges::min(elitesLeft_)]->position();
    elitePointer_->setPosition(next);
    eliteList_->setOffset({0, std::clamp(kChooser.height / 2 - next.y, eliteList_->leastOffset().y, 0.f)}, 0.2f);
}

void SweepView::setState(State state)
{
    if (state == State::sweeping && std::exchange(isNew_, false)) gains_->resetAll(sells_->getSelected());
    if (std::exchange(state_, state) != state) button_->rest();
    sells_->setEnabled(state == State::idle);
    button_->setLabel(text(state == State::sweeping ? kStop : kStart));
    if (!picker_) return;
    picker_->setShut(state != State::idle);
    picker_->setIndicator(state == State::sweeping ? "pickerSelectionIndicator2" : "pickerSelectionIndicator");
}

// --- what it costs

uint32_t SweepView::vigourForAll() const
{
    uint32_t sum = picker_ ? vigourOf(target_) * uint32_t(picker_->getvalue()) : 0;
    for (uint32_t id : elitesLeft_) sum += vigourOf(id);
    return sum;
}

// Elite copies are swept as far as the vigour goes.
uint32_t SweepView::vigourToStart() const { return elitesLeft_.empty() ? vigourForAll() : vigourOf(elitesLeft_.front()); }

// --- start and stop

void SweepView::onButton()
{
    if (state_ == State::sweeping) PRaidStopCopy::send();
    if (state_ != State::idle) return;
    if (vigourToStart() == 0) return Alert::show(text(kNothingToSweep));
    if (!hasVigour(vigourToStart())) return;
    runs_ = picker_ ? picker_->getvalue() : 1;
    if (!PRaidCopy::send(picker_ ? normalCopy : eliteCopy, target_, uint8_t(runs_), sells_->getSelected())) return;
    isNew_ = true;
    setState(State::starting);
}

void SweepView::onStarted(uint16_t result, int runs)
{
    if (result == 0) runs_ = runs;
    if (state_ != State::starting) return;  // it was stopped meanwhile, or a report came first
    if (result != 0) {
        Alert::show(text(kCannotSweep), 3, kErrorIcon);
        return setState(State::idle);
    }
    if (picker_) picker_->setvalue(runs);
    setState(State::sweeping);
}

void SweepView::onReport(const PSVRRaidCopy& report)
{
    if (report.result != 0) {
        log("扫荡出错，错误码：%d", report.result);
        if (report.result == kOutOfVigour) Alert::show(text(kTooLittleVigour), 3, kErrorIcon);
        if (report.result == kBagIsFull) Alert::show(text(kCannotSweep), 3, kErrorIcon);
        return setState(State::idle);
    }
    if (report.copyId == 0) {
        Alert::show(text(kDone), 2, kNewsIcon);
        return setState(State::idle);
    }
    if (state_ != State::sweeping) setState(State::sweeping);
    gains_->setRewardValue(report.rewards);
    if (picker_) return picker_->setvalue(runs_ - report.runs);
    if (!std::erase(elitesLeft_, report.copyId)) return;
    eliteLabels_[report.copyId]->setColor(getLabelColorByType(kRedText));
    pointAtNextElite();
    refresh();
}

void SweepView::stopIfRunning()
{
    if (state_ == State::idle) return;
    PRaidStopCopy::send();
    setState(State::idle);
}

void SweepView::close()
{
    stopIfRunning();
    UIWindow2::close();
}

void SweepView::onExit()
{
    stopIfRunning();
    UIWindow2::onExit();
}

}  // namespace zav
