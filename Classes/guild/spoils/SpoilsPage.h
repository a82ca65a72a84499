#pragma once
// The spoils page of the guild's management. It asks for what there is, and then shows one of three panels: the holds, the
// yield of the guild's own, or the allotment of a battle's spoils. When something was handed out it starts over.
#include "Components/windows/Form.h"

namespace zav {

class SpoilsPage : public Form {
public:
    explicit SpoilsPage(engine::Size size);

private:
    void ask();
    void showHolds();
    void showAllotment();
    void show(engine::Ref<engine::Node> panel);

    engine::Weak<engine::Node> holds_;  // while that panel shows
};

}  // namespace zav
