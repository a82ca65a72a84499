#pragma once
// Deposing a leader who stays away: the page on which a member starts the vote and casts his own, and the count so far.
#include "Components/windows/WindowFrame.h"

namespace zav {

class FamilyImpeach : public Form {
public:
    FamilyImpeach();  // empty until the server has told how things stand

private:
    void addViews();
};

class FamilyEmpeachResult : public WindowFrame {
public:
    FamilyEmpeachResult();

private:
    void addVotes(float y, int caption, int votes);
};

}  // namespace zav
