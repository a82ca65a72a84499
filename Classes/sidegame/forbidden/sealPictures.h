#pragma once
// What the windows of the forbidden art draw alike.
#include "core/text/formatText.h"
#include "sidegame/forbidden/ForbiddanceData.h"

#include <algorithm>

namespace zav {

inline constexpr const char* kForbiddenSheet = "forbiddanceRes";
inline constexpr int kSealPanelDepth = 200;  // in the main window

inline std::string sealFrame(SealKind kind, int level)  // level 0: the kind as such
{
    return formatText(kind == SealKind::money ? "forbiddanceMon_%d" : "forbiddanceExp_%d", level);
}

inline int qualityOf(const YINGWEI_INFO& position) { return std::clamp<int>(position.quality, 1, kTopSealQuality); }
inline std::string positionFrame(const YINGWEI_INFO& position)
{
    return formatText("forbiddanceQualityBG_%d", qualityOf(position));
}

}  // namespace zav
