#pragma once
// What a tip, a question or a piece of news is beside being a node: it comes and goes by taps too, but the player stays with
// what he was doing.
//
//     class UIHelpMark : public UIPopupWindow, public Aside { ... };

namespace zav {

struct Aside {};

}  // namespace zav
