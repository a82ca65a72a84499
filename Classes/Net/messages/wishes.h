#pragma once
// The window that the player has asked to look at, while the reply that opens it is on its way. He may want something else by
// then, so there is one wish at a time, and the reply opens nothing once it is over:
//
//     request(1017).look();                             // the button
//     if (isWished(1017)) MallLayer::openOnce();        // the reader of the reply
//
// A wish ends when he asks for another window, opens or closes one by a later tap, or changes the map. Tips and questions
// (Aside.h) end none. What asks only to keep a window fresh sends with send() and wishes for nothing.
#include <cstdint>

namespace zav {

void wishFor(uint16_t reply);
bool isWished(uint16_t reply);  // true until its reader has run
bool isAnyWished();             // he waits for a window

// --- for those who notice that a wish is over
void endWish();
void forgetWishes();                // also those of scripts
void endWishByTap();                // nothing outside a tap, or in the one that has wished
void endWishFor(uint16_t reply);    // it has come, or never will
void expectWindow(uint16_t reply);  // a script has asked: its window opens whatever he does meanwhile

}  // namespace zav
