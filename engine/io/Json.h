#pragma once
// JSON values, read and written. Members keep their order; what is missing or of another kind reads as empty or 0, and a
// number given as text reads as that number ("42" is 42; "12ab" is 12).
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

class Json {
public:
    enum class Kind { null, boolean, number, text, array, object };

    Json() = default;  // null
    Json(bool value);
    Json(int value) : Json(int64_t{value}) {}
    Json(int64_t value);
    Json(double value);
    Json(std::string value);
    Json(const char* value) : Json(std::string(value)) {}
    static Json array();
    static Json object();
    // Nothing when the text is no JSON or nested too deeply.
    static std::optional<Json> parse(std::string_view text);

    Kind kind() const { return kind_; }
    bool has(std::string_view name) const;
    const Json& operator[](std::string_view name) const;  // a null value when missing
    const Json& at(size_t index) const;
    size_t size() const { return members_.size(); }
    const std::vector<std::pair<std::string, Json>>& members() const { return members_; }  // an array's have no names

    std::string text(std::string_view absent = "") const;
    int64_t integer(int64_t absent = 0) const;
    double number(double absent = 0) const;
    bool flag(bool absent = false) const;

    void set(std::string name, Json value);  // what is no object becomes one
    void add(Json value);                    // what is no array becomes one
    std::string write(bool indented = false) const;

private:
    struct Reader;
    const Json* find(std::string_view name) const;
    std::string writeWith(const std::string& lineBreak) const;

    Kind kind_ = Kind::null;
    std::string text_;  // of a number too, so that 64 bits survive
    std::vector<std::pair<std::string, Json>> members_;
};

}  // namespace engine
