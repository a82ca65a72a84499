#pragma once
// The attacking leader's page: his fighters in a row that scrolls. A tap sends one forward.
#include "Components/windows/Form.h"

namespace engine {
class ScrollView;
}

namespace zav {

class FBFightGo : public Form {
public:
    explicit FBFightGo(engine::Size size);

private:
    void addThoseInView();
    void drawMarks(Form& marks) const;

    std::vector<uint64_t> roleIds_;  // from the left
    size_t made_ = 0;                // icons so far
    engine::ScrollView* row_;
};

}  // namespace zav
