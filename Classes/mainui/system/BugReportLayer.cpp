#include "mainui/system/BugReportLayer.h"

#include "Components/lists/RowList.h"
#include "Components/questions/Alert.h"
#include "Components/texts/UITextFieldTTF.h"
#include "core/text/ShieldWord.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "mainui/system/SysData.h"
#include "mainui/titleTabs.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTypeHere = 2457, kWrongLength = 2458, kNoAnswerYet = 2459, kForbiddenWord = 12101, kSubmit = 12431;
constexpr unsigned kLongestQuestion = 140;  // characters
const Rect kLeft{10, 8, 214.5f, 257}, kRight{235.5f, 8, 214.5f, 257}, kSheet{246, 52, 193, 204.5f};
constexpr Size kList{200, 222};
constexpr float kGap = 20;

void submit(const std::string& question)
{
    if (question.empty()) return Alert::show(text(kWrongLength), 3, kFeedbackIcon);
    ShieldWord filter;
    filter.readWord("wordfilter.conf");
    if (filter.isTheShield(question)) return Alert::show(text(kForbiddenWord));
    if (Util::getStringLength(question) > kLongestQuestion) return Alert::show(text(kWrongLength), 3, kFeedbackIcon);
    g_SysData.sendSubmitBugReport(question);
}

Ref<Form> rowOf(const BUG_REPORT_INFO& one)
{
    auto row = make<Form>();
    const auto* answer = row->label({0, 0}, one.answer.value_or(text(kNoAnswerYet)),
                                    {.color = kSandText, .anchor = {0, 0}, .wrapsAt = kList.width});
    const auto* question = row->label({0, answer->size().height}, one.question, {.anchor = {0, 0}, .wrapsAt = kList.width});
    row->setSize({kList.width, question->bounds().top()});
    return row;
}

}  // namespace

BugReportLayer::BugReportLayer() : Form(kTabPanel)
{
    box(kLeft, "bgPanel_A");
    put({kLeft.center().x, kLeft.top() - 15}, createBMFontWith("我的问题列表", "Fonts/contentFnt.fnt"));
    questions_ = put(kLeft.origin + Point{8, 5}, make<RowList>(kList, kGap));
    showQuestions();

    box(kRight, "bgPanel_A");
    box(kSheet, "bgPanel_C");
    const Size room{kSheet.size.width - 14, kSheet.size.height - 14};
    auto* field = put(kSheet.center(), make<UITextFieldTTF>(text(kTypeHere)));
    field->setName("question");
    field->label().setBox(room);
    field->label().setAlign(Align::left);
    field->setSize(room);
    field->setClip(Rect{{}, room});
    button({kRight.center().x, 30}, text(kSubmit), [field] { submit(field->text()); });

    observe(this, kQuestionsArrived, [this] { showQuestions(); });
    observe<std::string>(this, kQuestionAccepted, [field](const auto& question) {
        if (field->text() == question) field->setText("");  // else he writes on
    });
}

void BugReportLayer::showQuestions()
{
    questions_->clear();
    for (const BUG_REPORT_INFO& one : g_SysData.questions()) questions_->addRow(rowOf(one));
}

}  // namespace zav
