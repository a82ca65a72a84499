#pragma once
// Steps that several journeys and tests take.
#include "desktop/tour/Tour.h"

namespace zav {
struct TaskVO;
}

namespace desktop {

void enterAtTask(Tour& tour, uint32_t taskId, int level);           // a new role in the first town, to whom it is offered
void enterGuildTerritory(Tour& tour);                               // as the veteran
void talkTo(Tour& tour, uint32_t npcId);                            // walks to him, until his dialogue shows
void chooseAt(Tour& tour, uint32_t npcId, std::string_view entry);  // and taps this entry of it
void followTaskIcon(Tour& tour);                                    // until the dialogue or the list of copies opens
void findTask(Tour& tour, uint32_t taskId);                         // sets out from the task window
void answerDialogue(Tour& tour, const zav::TaskVO& task);           // one tap: on its entry, or else to close it
void fightThroughCopy(Tour& tour);                                  // until its score shows
void openChest(Tour& tour, const char* picture = nullptr);          // from the score on
void waitForMap(Tour& tour, uint32_t mapId);

}  // namespace desktop
