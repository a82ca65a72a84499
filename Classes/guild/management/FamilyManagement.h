#pragma once
// The management tab of the guild window: on the left the pages that the hero's office allows, on the right the chosen one.
// A page that waits for a reply comes only while it is still the chosen one:
//
//     if (auto* management = FamilyManagement::live()) management->fill(FAMILY_MANAGEMENT_TYPE::spoils, make<Spoils>());
#include "Components/windows/Form.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class RowList;

enum class FAMILY_MANAGEMENT_TYPE { log, applications, spoils, transfer, leave, levelUp, declaration, rename, impeachment };

class FamilyManagement : public LiveWindow<FamilyManagement, Form> {
public:
    static constexpr engine::Size kPageSize{285.5f, 245.5f};

    FamilyManagement();  // on the log

    void choose(FAMILY_MANAGEMENT_TYPE page);
    FAMILY_MANAGEMENT_TYPE chosen() const { return chosen_; }
    void fill(FAMILY_MANAGEMENT_TYPE page, engine::Ref<engine::Node> content);  // in place of what is there

private:
    void showMenu();

    FAMILY_MANAGEMENT_TYPE chosen_ = FAMILY_MANAGEMENT_TYPE::log;
    std::vector<FAMILY_MANAGEMENT_TYPE> offered_;
    RowList* menu_;
    engine::Node* page_;
};

}  // namespace zav
