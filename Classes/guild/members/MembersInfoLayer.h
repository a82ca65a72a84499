#pragma once
// One member in detail, or what he wears.
#include "Components/windows/Form.h"
#include "guild/FamilyData.h"

namespace zav {

struct Relation;

class MembersInfoLayer : public Form {
public:
    MembersInfoLayer(MEMBER_INFO member, std::function<void()> onClose);

    void askEquipment();  // the details stay until it has come
    bool showsEquipment() const { return equipment_ != nullptr; }

private:
    void addFigures();
    void addButtons(std::function<void()> onClose);
    void showEquipment(Relation player);
    void equipBackCallBack();

    const MEMBER_INFO member_;
    Form* details_;
    engine::Node* equipment_ = nullptr;
};

bool mayBefriend(const MEMBER_INFO& member);  // he is not the hero nor his friend, and the hero can have friends

}  // namespace zav
