#pragma once
// How the gold confirmation puts each of its questions, what it costs, and where "don't ask again" is kept.
#include "Components/texts/ColorLabel.h"
#include "core/AlertGoldType.h"
#include "core/data/StartLogin.h"

#include <optional>
#include <string_view>
#include <vector>

namespace zav {

// A piece of a sentence: a text of the language table by its number, one of the layouts by its key, or a parameter as it is.
struct Piece {
    struct Condition {
        int parameter;
        uint64_t value;
        bool holds;  // or must not
    };
    int text = 0;
    std::string_view words = {};
    bool isKey = true;             // of the layouts' texts; else the words themselves
    std::optional<int> parameter;  // goes into the text; when it is missing, the piece is left out
    std::optional<Condition> condition;
    int color = 0;  // a label style
    bool inItemColor = false, isShort = false;

    Piece(int text) : text(text) {}
    Piece(const char* key) : words(key) {}
    Piece(int text, int parameter) : text(text), parameter(parameter) {}

    Piece in(int style) const { return with(&Piece::color, style); }
    Piece inItsColor() const { return with(&Piece::inItemColor, true); }
    Piece shortened() const { return with(&Piece::isShort, true); }  // "25万"
    Piece when(int parameter, uint64_t value) const { return with(&Piece::condition, Condition{parameter, value, true}); }
    Piece unless(int parameter, uint64_t value) const { return with(&Piece::condition, Condition{parameter, value, false}); }

    std::string say(const AlertParameters& parameters) const;  // "" when it is left out

private:
    template <class Field, class Value>
    Piece with(Field Piece::*field, Value value) const
    {
        Piece changed = *this;
        changed.*field = value;
        return changed;
    }
};

struct TextLine {
    std::vector<Piece> pieces;
    float fontSize = 10;
    float wrapsAt = 0;  // points; 0: one line, its pieces side by side
};

enum class Payment : uint8_t {
    gold,        // more than none
    goldOrFree,  //
    vipAndGold,  // parameter 0 is the VIP level needed
    goods,       // a price of 0 is fine; parameters 3 and 6: the currency, and the item to pay with
    marks,       // parameter 0: the currency, parameter 2: the amount
    unchecked,   // the server looks
    nothing,     // it only tells something
};

struct Confirmation {
    enum class Look : uint8_t { usual, warning };
    Piece title = "";
    PayType payType = 0;
    std::vector<TextLine> lines = {};
    Payment payment = Payment::gold;
    int price = 0;  // the parameter that holds it
    Look look = Look::usual;
};

const Confirmation& confirmationOf(AlertGoldType type);
// Where its "don't ask again" is kept; 0: this one is always asked.
PayType payTypeOf(AlertGoldType type, const AlertParameters& parameters);

}  // namespace zav
