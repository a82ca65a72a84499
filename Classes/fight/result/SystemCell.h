#pragma once
// One system of growth with its rank, in the advisor and on the result of a lost battle. A tap leads to the window in which it
// is raised, and closes both of them. Its place is its lower left corner.
#include "Components/windows/Form.h"

namespace zav {

struct WeakSystem;

inline constexpr std::string_view kAdviceTaken = "deleteLayer";

class SystemCell : public Form {
public:
    explicit SystemCell(const WeakSystem& system);
};

bool isRank(const std::string& rank);  // S, A, B, C or D: it has the frame "marksS" and so on

}  // namespace zav
