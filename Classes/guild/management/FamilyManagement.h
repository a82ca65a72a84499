#pragma once
// The management tab of the guild window: on the left the pages that the hero's office allows, on the right the chosen one.
// A page that waits for a reply comes only while it is still the chosen one.
#include "Components/windows/Form.h"

namespace zav {

class RowList;

enum class FAMILY_MANAGEMENT_TYPE { log, applications, spoils, transfer, leave, levelUp, declaration, rename, impeachment };

class FamilyManagement : public Form {
public:
    static constexpr engine::Size kPageSize{285.5f, 245.5f};

    FamilyManagement();  // on the log

private:
    void showMenu();
    void choose(FAMILY_MANAGEMENT_TYPE page);
    void showApplicants();

    FAMILY_MANAGEMENT_TYPE chosen_ = FAMILY_MANAGEMENT_TYPE::log;
    std::vector<FAMILY_MANAGEMENT_TYPE> offered_;
    RowList* menu_;
    engine::Node* page_;
};

}  // namespace zav
