#include "Components/questions/UIYesNoMsg.h"

#include "Components/buttons/UICheckBox.h"
#include "core/text/commonTexts.h"

namespace zav {

using namespace engine;

namespace {
constexpr Size kPanel{230, 140};
constexpr size_t kSegmentsInRow = 3, kRows = 3;
constexpr float kGap = 3, kWidest = kPanel.width - 20;
}  // namespace

UIYesNoMsg* UIYesNoMsg::ask(Node* parent, const Question& question, Answer answer)
{
    return parent->add(make<UIYesNoMsg>(question, std::move(answer)), 255);
}

UIYesNoMsg::UIYesNoMsg(const Question& question, Answer answer)
    : LiveWindow(kPanel, "", {.panel = "tipPanelBg", .darkness = 0}), answer_(std::move(answer))
{
    auto* no = button({30, 20}, text(kCancelCaption), [this] { finish(false); }, {.style = ButtonStyle::quit});
    auto* yes = button({kPanel.width - 30, 20}, text(kOkCaption), [this] { finish(true); }, {.style = ButtonStyle::tip});
    no->setAnchor({0, 0});
    yes->setAnchor({1, 0});

    float top = kPanel.height - 5;
    if (!question.heading.empty()) {
        auto* heading = put({kPanel.width / 2, top}, createBMFontWith(question.heading, "Fonts/contentRedFnt.fnt"));
        heading->setAnchor({0.5f, 1});
        top -= heading->size().height;
    }
    std::vector<Node*> rows = addSegments(question.segments);
    auto* message = label({0, 0}, question.text, kCentredText);
    if (message->size().width > kWidest) message->setStringSize({kWidest, 0});
    rows.push_back(message);
    if (question.checked) rows.push_back(addCheckBox(*question.checked));
    stack(rows, (top + no->bounds().top()) / 2);
}

std::vector<Node*> UIYesNoMsg::addSegments(const std::vector<YesNoMsgUnit>& segments)
{
    std::vector<Node*> rows;
    for (size_t i = 0; i < segments.size(); ++i) {
        if (i % kSegmentsInRow == 0 && rows.size() < kRows) rows.push_back(put({0, 0}, make<Node>()));
        Node* row = rows.back();
        auto* label = row->add(make<ShaderLabelFX>(segments[i].text, 10, segments[i].color), {row->size().width, 0});
        label->setAnchor({0, 0});
        if (label->size().width > kWidest) label->setStringSize({kWidest, 0});
        row->setSize({row->size().width + label->size().width + kGap, label->size().height});
        row->setAnchor(kCentred);
    }
    // All begin where the first does, which is centred.
    for (Node* row : rows) row->setSize({rows.front()->size().width, row->size().height});
    return rows;
}

Node* UIYesNoMsg::addCheckBox(bool checked)
{
    auto* row = put({0, 0}, make<Node>());
    checkBox_ = row->add(make<UICheckBox2>(text(8143)));
    checkBox_->setSelected(checked, true);
    AddTouchControl(checkBox_->control());
    const Point mark = checkBox_->control()->size().center();
    checkBox_->setPosition(mark);
    row->setSize({mark.x + checkBox_->size().width, checkBox_->size().height});
    row->setAnchor(kCentred);
    return row;
}

// One below the other.
void UIYesNoMsg::stack(const std::vector<Node*>& rows, float middle) const
{
    float height = -kGap;
    for (const Node* row : rows) height += row->size().height + kGap;
    float top = middle + height / 2;
    for (Node* row : rows) {
        row->setPosition(panel_.width / 2, top - row->size().height / 2);
        top -= row->size().height + kGap;
    }
}

void UIYesNoMsg::finish(bool yes)
{
    if (const Answer answer = std::exchange(answer_, nullptr)) answer(yes, checkBox_ && checkBox_->getSelected());
    removeSelf();
}

}  // namespace zav
