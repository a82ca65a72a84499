#pragma once
// Where the guild's declaration and rules are written. A field that stays empty keeps its text, which it shows in grey.
#include "Components/windows/Form.h"

namespace zav {

class UITextFieldTTF;

class FamilyAnnouncementLayer : public Form {
public:
    FamilyAnnouncementLayer();

private:
    UITextFieldTTF* addField(const char* heading, float top, const std::string& current);
    void fixCallBack();

    UITextFieldTTF *declaration_, *rules_;
};

}  // namespace zav
