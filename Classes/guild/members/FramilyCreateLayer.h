#pragma once
// The founding page of the guild window: the badge's two pictures and their colours, the name, and how to pay.
#include "Components/windows/Form.h"
#include "guild/FamilyConfigData.h"
#include "guild/FamilyData.h"

namespace engine {
class EditBox;
}

namespace zav {

class BadgeComponent;

class FramilyCreateLayer : public Form {
public:
    FramilyCreateLayer();

private:
    void addStrip(BadgePart part, const char* heading, engine::Rect place);
    engine::Ref<engine::Node> makeCell(BadgePart part, const FamilyIconInfo& icon);
    void addPayments();
    void itemClickHandler(BadgePart part, int id);
    void createF();

    BadgeComponent* badge_;
    engine::EditBox* name_;
    engine::Weak<engine::Node> picker_;  // while it is open, the page does nothing else
    FamilyData::Payment payment_ = FamilyData::Payment::silver;
};

}  // namespace zav
