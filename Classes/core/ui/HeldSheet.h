#pragma once
// A sheet of the interface stays loaded while somebody holds it, over a change of the map too, and goes with its last holder.
// A Form says useSheet("gamstone"); anything else keeps a member:
//
//     const HeldSheet sheet_ = holdSheet("gamstone");  // "UI/gamstone.plist"
//
// holdLater() has a worker unpack the picture, which takes longer than a turn may.
//
// One that was loaded before its first holder, like those of the start, stays after the last.
#include "engine/base/Object.h"

#include <functional>
#include <memory>
#include <string>

namespace zav {

using HeldSheet = std::shared_ptr<const void>;
HeldSheet holdSheet(const std::string& name);
HeldSheet holdFigureSheet(const std::string& name);  // "s_src/NAME.plist"; it also stays while a figure of the map uses it
// "UI/NAME" or "s_src/NAME". At once if it is loaded. When there is no such sheet, f still runs.
void holdLater(engine::Owner* owner, const std::string& sheet, std::function<void(HeldSheet)> f);

}  // namespace zav
