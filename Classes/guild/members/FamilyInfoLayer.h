#pragma once
// One guild in detail, as it is when the panel is made.
#include "Components/windows/Form.h"

namespace zav {

struct FAMILY_INFO;
struct ListedFamily;

class FamilyInfoLayer : public Form {
public:
    FamilyInfoLayer();                                     // the hero's own: its rules, and the way to its hall
    explicit FamilyInfoLayer(const ListedFamily& listed);  // its declaration; to apply, or to take that back

private:
    FamilyInfoLayer(const FAMILY_INFO& guild, const char* heading, const std::string& words);
};

}  // namespace zav
