#include "Components/questions/SubmitTipWindow3.h"

#include "Components/questions/spendGold.h"
#include "core/Feature.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr Size kPanel{224, 136};
constexpr float kTopOfLines = 34, kLineGap = 6, kWidest = kPanel.width - 14;
}  // namespace

SubmitTipWindow3::SubmitTipWindow3(AlertGoldType type, const AlertParameters& parameters, Color itemColor) : TipWindow(kPanel)
{
    const Confirmation& question = confirmationOf(type);
    const bool warns = question.look == Confirmation::Look::warning;
    const PayType payType = payTypeOf(type, parameters);
    const float x = warns ? -57 : 57, y = payType ? -20 : -35;  // the check box needs room below
    addButton(1020, warns ? ButtonStyle::quit : ButtonStyle::strong, {x, y}, [this, type, parameters] {
        carryOut(type, parameters, true);
        close();
    })->rest(kSecondTap);
    auto* cancel = addButton(1021, warns ? ButtonStyle::strong : ButtonStyle::quit, {-x, y}, [this] { close(); });
    addTitle(question, parameters);
    addLines(question, parameters, itemColor);
    if (payType) addCheckBox(payType, cancel);
    if (question.payment == Payment::unchecked || question.payment == Payment::nothing) return;
    observe(this, kNewDay, [this] {  // prices begin anew, and what he would pay for may be free again
        close();
        director().scene()->rest(0.5f);  // his yes may be on its way
    });
}

void SubmitTipWindow3::addTitle(const Confirmation& question, const AlertParameters& parameters)
{
    const bool warns = question.look == Confirmation::Look::warning;
    const char* font = warns ? "Fonts/contentRedFnt.fnt" : "Fonts/contentFnt.fnt";
    auto* title = add(make<BitmapLabel>(question.title.say(parameters), font));
    title->setPosition(centre_ + Point{0, kPanel.height / 2 - title->size().height});
}

// Line below line; together they begin below the title.
void SubmitTipWindow3::addLines(const Confirmation& question, const AlertParameters& parameters, Color itemColor)
{
    float top = kTopOfLines;
    for (const TextLine& line : question.lines) {
        std::vector<ColorLabel::Segment> segments;
        for (const Piece& piece : line.pieces)
            if (std::string text = piece.say(parameters); !text.empty())
                segments.push_back({text, piece.inItemColor ? itemColor : getLabelColorByType(piece.color)});
        if (segments.empty()) continue;

        Node* row = add(make<ColorLabel>(segments, line.fontSize));
        if (line.wrapsAt > 0 && row->size().width > line.wrapsAt) {
            row->removeSelf();
            auto* label = add(make<ShaderLabelFX>(segments[0].text, line.fontSize, segments[0].color));
            label->setStringSize({line.wrapsAt, 0}, Align::center);
            row = label;
        }
        shrinkToWidth(*row, kWidest);  // a long name
        row->setAnchor({0.5f, 1});
        row->setPosition(centre_ + Point{0, top});
        top -= row->size().height + kLineGap;
    }
}

// What the player ticks counts at once, also when he then says no.
void SubmitTipWindow3::addCheckBox(PayType payType, const UIButton3* below)
{
    auto* rule = add(make<Sprite>(getUISpriteFrame("dividingLine2")));
    rule->setPosition(centre_.x, below->bounds().bottom() - 5);
    dontAsk_ = add(make<UICheckBox2>(text(1022), [payType](bool ticked) { StartLogin::setPayWinInfo(payType, ticked); }),
                   centre_ - Point{kPanel.width / 2 - 20, kPanel.height / 2 - 18});
    AddTouchControl(dontAsk_->control());
}

// The box is small: a finger that slides has ticked it.
void SubmitTipWindow3::touchMoved(const Touch& touch)
{
    if (dontAsk_) endNow(touch, dontAsk_->control());
    TipWindow::touchMoved(touch);
}

}  // namespace zav
