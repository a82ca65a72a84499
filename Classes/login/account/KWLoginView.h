#pragma once
// The account centre's window. Its view state says which form it shows: log in, register, bind a guest's account or change the
// password. A form that is filled in wrongly says what is wrong and keeps what was typed.
#include "engine/ui/Button.h"
#include "engine/ui/EditBox.h"
#include "login/account/KWBaselayer.h"

#include <map>
#include <vector>

namespace zav {

class KWLoginView : public KWBaselayer {
public:
    void setViewState(KWViewState state) override;

private:
    enum class Field { none, account, password, confirmation, phone, oldPassword };
    struct Row {
        const char* caption;
        Field field;
        int hint;
    };

    // --- the forms
    void addLoginForm(KWViewState state);
    void addCurrentAccount();
    void addRows(const std::vector<Row>& rows, int submitText);
    void addPasswordForm();

    // --- what they are made of
    void addField(Field field, engine::Point at);
    void addCaption(const char* caption, engine::Point at);  // `at`: the middle of its left end
    engine::Button* addButton(int caption, engine::Point at, std::function<void()> onTap);

    void showRecentAccounts();
    std::string typed(Field field) const;
    int fault() const;  // the text that tells the player what is wrong; 0: nothing
    void submit();

    std::map<Field, engine::EditBox*> fields_;
};

}  // namespace zav
