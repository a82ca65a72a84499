#pragma once
// The monthly sign-in, which the scripts put into their page: a cell for each day, five to a row. Today's signs on a tap, and
// once more when the hero has become the VIP who gets a multiple.
#include "Components/windows/Form.h"

namespace zav {

class ActNewSignIn : public Form {
public:
    ActNewSignIn();

private:
    void showDays();
    void onSignedIn();
};

}  // namespace zav
