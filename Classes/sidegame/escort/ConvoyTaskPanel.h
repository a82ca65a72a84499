#pragma once
// The hero's own task in the hall: the way to a new one, the wait for the guild's help, or the escort under way.
#include "Components/windows/Form.h"

#include <optional>

namespace zav {

class ConvoyTaskPanel : public Form {
public:
    ConvoyTaskPanel();

private:
    void refreshTaskStatue();

    engine::Node* page_ = nullptr;
    std::optional<int> askedHelpFor_;  // a task level. The state tells of the request only with the next page of the hall
};

}  // namespace zav
