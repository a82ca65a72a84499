#include "Components/UIYesNoMsg.h"

#include "Components/UIButton3.h"
#include "Components/UICheckBox.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kPriority = -129;
constexpr Size kPanel{230, 140};
constexpr size_t kSegmentsInRow = 3, kRows = 3;
constexpr float kGap = 3, kWidest = kPanel.width - 20;
}  // namespace

UIYesNoMsg* UIYesNoMsg::ask(Node* parent, const Question& question, Answer answer)
{
    return parent->add(make<UIYesNoMsg>(question, std::move(answer)), 255);
}

UIYesNoMsg::UIYesNoMsg(const Question& question, Answer answer) : LiveWindow(kPriority), answer_(std::move(answer))
{
    const Point centre = director().center();
    const Rect panel{centre - kPanel.center(), kPanel};
    add(make<NineSlice>(getUISpriteFrame("tipPanelBg"), kPanel), centre);

    auto* no = add(make<UIButton3>(text(1021), ButtonStyle::quit, [this] { finish(false); }), 250);
    auto* yes = add(make<UIButton3>(text(1020), ButtonStyle::tip, [this] { finish(true); }), 250);
    no->setPosition(panel.left() + 30 + no->size().width / 2, panel.bottom() + 20 + no->size().height / 2);
    yes->setPosition(panel.right() - 30 - yes->size().width / 2, panel.bottom() + 20 + yes->size().height / 2);
    AddTouchControl(yes);
    AddTouchControl(no);

    float top = panel.top() - 5;
    if (!question.heading.empty()) {
        auto* heading = add(createBMFontWith(question.heading, "Fonts/contentRedFnt.fnt"), {centre.x, top});
        heading->setAnchor({0.5f, 1});
        top -= heading->size().height;
    }
    std::vector<Node*> rows = addSegments(question.segments);
    auto* message = add(make<ShaderLabelFX>(question.text));
    if (message->size().width > kWidest) message->setStringSize({kWidest, 0});
    rows.push_back(message);
    if (question.checked) rows.push_back(addCheckBox(*question.checked));
    stack(rows, {centre.x, (top + no->bounds().top()) / 2});
}

std::vector<Node*> UIYesNoMsg::addSegments(const std::vector<YesNoMsgUnit>& segments)
{
    std::vector<Node*> rows;
    for (size_t i = 0; i < segments.size(); ++i) {
        if (i % kSegmentsInRow == 0 && rows.size() < kRows) rows.push_back(add(make<Node>()));
        Node* row = rows.back();
        auto* label = row->add(make<ShaderLabelFX>(segments[i].text, 10, segments[i].color), {row->size().width, 0});
        label->setAnchor({0, 0});
        row->setSize({row->size().width + label->size().width + kGap, label->size().height});
        row->setAnchor({0.5f, 0.5f});
    }
    return rows;
}

Node* UIYesNoMsg::addCheckBox(bool checked)
{
    auto* row = add(make<Node>());
    checkBox_ = row->add(make<UICheckBox2>(text(8143)));
    checkBox_->setSelected(checked, true);
    AddTouchControl(checkBox_->control());
    const Point mark = checkBox_->control()->size().center();
    checkBox_->setPosition(mark);
    row->setSize({mark.x + checkBox_->size().width, checkBox_->size().height});
    row->setAnchor({0.5f, 0.5f});
    return row;
}

// One below the other, together in the middle.
void UIYesNoMsg::stack(const std::vector<Node*>& rows, Point centre)
{
    float height = -kGap;
    for (const Node* row : rows) height += row->size().height + kGap;
    float top = centre.y + height / 2;
    for (Node* row : rows) {
        row->setPosition(centre.x, top - row->size().height / 2);
        top -= row->size().height + kGap;
    }
}

void UIYesNoMsg::finish(bool yes)
{
    if (const Answer answer = std::exchange(answer_, nullptr)) answer(yes, checkBox_ && checkBox_->getSelected());
    removeSelf();
}

}  // namespace zav
