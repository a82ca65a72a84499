#include "guild/management/FamilyAnnouncementLayer.h"

#include "Components/texts/UITextFieldTTF.h"
#include "core/text/commonTexts.h"
#include "guild/FamilyData.h"
#include "guild/guildToast.h"
#include "guild/management/FamilyManagement.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kNoOffice = 12077, kTooLong = 12088, kNothingChanged = 12089, kNothingWritten = 12090;
constexpr size_t kLongest = 40;  // characters
constexpr Size kPage = FamilyManagement::kPageSize, kBox{kPage.width - 30, 80};
}  // namespace

FamilyAnnouncementLayer::FamilyAnnouncementLayer() : Form(kPage)
{
    declaration_ = addField("宣言设置:", kPage.height - 4, g_FamilyData.info.declaration);
    declaration_->setName("declaration");
    rules_ = addField("族规设置:", kPage.height - 108, g_FamilyData.info.rules);
    rules_->setName("rules");
    rules_->setKeyboardDisplace(true);
    button({kPage.width / 2, 18}, text(kConfirmCaption), [this] { fixCallBack(); }, {.waitsFor = FamilyData::kModify});
    refreshOn(kGuildChanged);
    FamilyData::SendFamilyAnnouncement();  // both texts are sent: what another officer has written since must not be lost
}

// `current` is a text of g_FamilyData, which the field follows.
UITextFieldTTF* FamilyAnnouncementLayer::addField(const char* heading, float top, const std::string& current)
{
    put({10, top}, createBMFontWith(heading, "Fonts/contentFnt.fnt"))->setAnchor({0, 1});
    const Rect place{{15, top - 20 - kBox.height}, kBox};
    box(place, "bgPanel_C");
    auto* field = put(place.center(), make<UITextFieldTTF>(""));
    field->label().setBox({kBox.width - 12, kBox.height - 10});
    keepFresh([field, &current] { field->setPlaceholder(current); });
    return field;
}

void FamilyAnnouncementLayer::fixCallBack()
{
    declaration_->closeIME();
    rules_->closeIME();
    const FAMILY_INFO& guild = g_FamilyData.info;
    const std::string &declaration = declaration_->text(), &rules = rules_->text();
    if (g_FamilyData.heroPost() == GuildPost::member) return guildToast(text(kNoOffice));
    if (declaration_->length() > kLongest || rules_->length() > kLongest) return guildToast(text(kTooLong));
    if (declaration.empty() && rules.empty())
        return guildToast(text(guild.declaration.empty() || guild.rules.empty() ? kNothingWritten : kNothingChanged));
    g_FamilyData.SendFamilyModify(declaration.empty() ? guild.declaration : declaration, rules.empty() ? guild.rules : rules);
}

}  // namespace zav
