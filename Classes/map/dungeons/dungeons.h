#pragma once
// Dungeon copies: short maps of the hero's own that are entered from a town. Normal ones open one after another, elite ones
// have a few entries a day. A cleared copy gives a score and a box, and can be swept from then on: the server repeats it
// without battles. This is all that the scene and other features need; it includes no window.
#include "core/data/RewardVO.h"

#include <cstdint>
#include <vector>

namespace zav {

struct MapCopyVO;
struct PSVRCopyScore;

enum CopyType : uint8_t { normalCopy, eliteCopy, openingCopy };  // ConfigCopyVO::copytype

inline constexpr int kTooLittleVigour = 1001;  // a text
inline constexpr uint32_t kFirstCopyFace = 2;  // a copy whose `specialpicture` is lower has none

// Each does nothing while its panel or the sweep is open. A pointer shows the copy; 0: none.
void openNormalCopies(uint32_t copyId = 0, uint32_t taskId = 0);  // of the copy's town, else of this map
void openEliteCopies(uint32_t townMapId, uint32_t copyId = 0);
inline void startMaterialFind(uint32_t copyId) { openNormalCopies(copyId); }  // the copy that yields it
bool isCopyWindowOpen();  // one of the panels, or the sweep: the hero stays where he is

void enterCopyMap(const MapCopyVO& copy, bool checkVigour);  // or a toast says why not
uint32_t usableVigour();                                     // the hero's own and what a scene buff adds
bool hasVigour(uint32_t needed);                             // false after a toast

void showCopyScore(const PSVRCopyScore& score);
void showCopyBox(uint32_t boxId, const std::vector<RewardVO>& rewards);

}  // namespace zav
