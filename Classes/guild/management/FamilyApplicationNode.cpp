#include "guild/management/FamilyApplicationNode.h"

#include "core/text/commonTexts.h"
#include "guild/FamilyData.h"
#include "guild/guildToast.h"
#include "guild/management/FamilyManagement.h"
#include "guild/members/looks.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kPrevious = 4052, kNext = 4053, kName = 12072, kClass = 12073, kArenaRank = 12074, kRefuse = 12075,
              kAccept = 12076, kNoOffice = 12077;
constexpr Size kPage = FamilyManagement::kPageSize, kRow{kPage.width, 31};

struct Column {
    int heading;
    float x;
    std::string (*value)(const MEMBER_INFO&);
};
constexpr Column kColumns[] = {
    {kName, 39, [](const MEMBER_INFO& one) { return one.name; }},
    {kClass, 90, [](const MEMBER_INFO& one) { return className(one.templateId); }},
    {kLevelHead, 119, [](const MEMBER_INFO& one) { return toString(one.level); }},
    {kArenaRank, 148, [](const MEMBER_INFO& one) { return std::to_string(one.statB); }},
};

const ApplicantPage& page() { return g_FamilyData.applicantPage; }
void turnBy(int pages) { FamilyData::SendFamilyMemberList(uint8_t(page().pageNo + pages)); }

void answer(uint64_t roleId, bool accepts)
{
    if (g_FamilyData.heroPost() == GuildPost::member) return guildToast(text(kNoOffice));
    FamilyData::SendFamilyApplyJoiner(roleId, accepts);
}

Ref<Form> makeRow(const MEMBER_INFO& applicant)
{
    auto row = make<Form>(kRow);
    const float y = kRow.height / 2;
    row->box({0, 1, kRow.width, kRow.height - 2}, "bgPanel_B2");
    for (const Column& column : kColumns) row->label({column.x, y}, column.value(applicant), kCentredText);
    for (const bool accepts : {false, true}) {
        const auto onTap = [id = applicant.roleId, accepts] { answer(id, accepts); };
        row->button({accepts ? 254.f : 198.f, y}, text(accepts ? kAccept : kRefuse), onTap,
                    {.waitsFor = FamilyData::kApplyJoiner})
            ->setScale(0.82f);
    }
    return row;
}

}  // namespace

FamilyApplicationNode::FamilyApplicationNode() : Form(kPage)
{
    for (const Column& column : kColumns)
        label({column.x, kPage.height - 11}, text(column.heading), {.color = kYellowText, .anchor = kCentred});
    rows_ = put({0, kPage.height - 22}, make<Node>());
    keepFresh([this] { showApplicants(); });

    label(
        {kPage.width / 2, 17}, [] { return formatText("%d/%d", page().pageNo, page().pageCount); }, kCentredText);
    button({kPage.width / 2 - 60, 17}, text(kPrevious), [] { turnBy(-1); }, {.enabledIf = [] { return page().pageNo > 1; }});
    button({kPage.width / 2 + 60, 17}, text(kNext), [] { turnBy(1); },
           {.enabledIf = [] { return page().pageNo < page().pageCount; }});

    refreshOn(kApplicantsArrived);
    observe(this, kApplicantAnswered, [] { turnBy(0); });
}

void FamilyApplicationNode::showApplicants()
{
    rows_->removeAll();
    rows_->rest();
    for (size_t i = 0; i < std::min<size_t>(page().applicants.size(), FamilyData::kApplicantsAPage); ++i)
        rows_->add(makeRow(page().applicants[i]), {0, -kRow.height * float(i + 1)});
}

}  // namespace zav
