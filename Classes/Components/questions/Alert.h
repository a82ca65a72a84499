#pragma once
// Tells the player something or asks him. Each opens as a pop-up, under the parent if there is one.
#include "core/AlertGoldType.h"
#include "engine/scene/Node.h"

#include <string>

namespace zav {

class CostGoldWindow;
class SubmitTipWindow;
class SubmitTipWindow2;
class SubmitTipWindow3;

inline constexpr int kNewsIcon = 1, kWarningIcon = 2, kRefusedIcon = 3, kErrorIcon = 4;  // "tip_icon1" to "tip_icon4"

class Alert {
public:
    // A toast: stays for a while, at least one second, and takes the touch that closes it.
    static void show(const std::string& message, float seconds = 3, int icon = kRefusedIcon, engine::Node* parent = nullptr);

    // A box with OK.
    static SubmitTipWindow* show1(engine::Size panel, const std::string& message);
    // A question. OK posts `kQuestionAnswered` with the box, whose key tells the listeners which question it was.
    static SubmitTipWindow2* show0(engine::Size panel, const std::string& message, const std::string& key,
                                   engine::Node* parent = nullptr);
    // What something costs, in one sentence, for the types that have one. Null when it is not asked: for want of gold too.
    static CostGoldWindow* show2(AlertGoldType type, const AlertParameters& parameters, engine::Node* parent = nullptr);
    // The gold confirmation. spendGold() asks only if the player wants to be asked.
    static SubmitTipWindow3* show3(AlertGoldType type, const AlertParameters& parameters, engine::Node* parent = nullptr,
                                   engine::Color itemColor = engine::kWhite);
};

}  // namespace zav
