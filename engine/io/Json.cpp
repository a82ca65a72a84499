#include "engine/io/Json.h"

#include "engine/io/leadingNumber.h"

#include <json-c/json.h>
#include <charconv>
#include <memory>

namespace engine {

namespace {
constexpr int kDeepest = 200;  // a window of a layout file needs two levels for each panel within a panel

std::string digits(auto value)
{
    char text[32];
    return {text, std::to_chars(text, std::end(text), value).ptr};
}

std::string quoted(std::string_view text)
{
    std::string out = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\') out += '\\';
        if (uint8_t(c) >= 0x20) {
            out += c;
            continue;
        }
        char code[8];
        std::snprintf(code, sizeof code, "\\u%04x", unsigned(c));
        out += code;
    }
    return out + '"';
}
}  // namespace

Json::Json(bool value) : kind_(Kind::boolean), text_(value ? "true" : "false") {}
Json::Json(int64_t value) : kind_(Kind::number), text_(digits(value)) {}
Json::Json(double value)
{
    if (!std::isfinite(value)) return;  // has no form in JSON
    kind_ = Kind::number;
    text_ = digits(value);
}
Json::Json(std::string value) : kind_(Kind::text), text_(std::move(value)) {}

Json Json::array()
{
    Json empty;
    empty.kind_ = Kind::array;
    return empty;
}

Json Json::object()
{
    Json empty;
    empty.kind_ = Kind::object;
    return empty;
}

struct Json::Reader {
    static Json read(json_object* from)
    {
        Json value;
        switch (json_object_get_type(from)) {
            case json_type_null:
                break;
            case json_type_boolean:
                value = Json(bool(json_object_get_boolean(from)));
                break;
            case json_type_string:
                value = Json(std::string(json_object_get_string(from), size_t(json_object_get_string_len(from))));
                break;
            case json_type_int:
            case json_type_double:
                value.kind_ = Kind::number;
                value.text_ = json_object_get_string(from);
                break;
            case json_type_array:
                value.kind_ = Kind::array;
                for (size_t i = 0; i < json_object_array_length(from); ++i)
                    value.members_.emplace_back("", read(json_object_array_get_idx(from, i)));
                break;
            case json_type_object:
                value.kind_ = Kind::object;
                json_object_object_foreach(from, name, member) value.members_.emplace_back(name, read(member));
                break;
        }
        return value;
    }
};

std::optional<Json> Json::parse(std::string_view text)
{
    // Some editors put a mark in front.
    if (text.starts_with("\xef\xbb\xbf")) text.remove_prefix(3);
    std::string whole(text);  // with a zero behind it, which ends a bare number
    std::unique_ptr<json_tokener, void (*)(json_tokener*)> reader(json_tokener_new_ex(kDeepest), json_tokener_free);
    std::unique_ptr<json_object, int (*)(json_object*)> root(
        json_tokener_parse_ex(reader.get(), whole.c_str(), int(whole.size() + 1)), json_object_put);
    if (json_tokener_get_error(reader.get()) != json_tokener_success) return std::nullopt;
    size_t end = json_tokener_get_parse_end(reader.get());
    if (end < whole.size() && whole.find_first_not_of(" \t\r\n", end) != std::string::npos) return std::nullopt;
    return Reader::read(root.get());
}

static const Json kMissing;

const Json* Json::find(std::string_view name) const
{
    if (kind_ != Kind::object) return nullptr;
    for (const auto& [itsName, value] : members_)
        if (itsName == name) return &value;
    return nullptr;
}

bool Json::has(std::string_view name) const { return find(name) != nullptr; }

const Json& Json::operator[](std::string_view name) const
{
    const Json* member = find(name);
    return member ? *member : kMissing;
}

const Json& Json::at(size_t index) const { return index < members_.size() ? members_[index].second : kMissing; }

std::string Json::text(std::string_view absent) const
{
    bool plain = kind_ == Kind::text || kind_ == Kind::number || kind_ == Kind::boolean;
    return plain ? text_ : std::string(absent);
}

int64_t Json::integer(int64_t absent) const { return kind_ == Kind::boolean ? text_ == "true" : leadingInteger(text_, absent); }

double Json::number(double absent) const { return kind_ == Kind::boolean ? text_ == "true" : leadingNumber(text_, absent); }

bool Json::flag(bool absent) const { return text_ == "true" || (text_ != "false" && number(absent) != 0); }

void Json::set(std::string name, Json value)
{
    if (kind_ != Kind::object) *this = object();
    if (const Json* old = find(name))
        const_cast<Json&>(*old) = std::move(value);
    else
        members_.emplace_back(std::move(name), std::move(value));
}

void Json::add(Json value)
{
    if (kind_ != Kind::array) *this = array();
    members_.emplace_back("", std::move(value));
}

std::string Json::write(bool indented) const { return writeWith(indented ? "\n" : ""); }

std::string Json::writeWith(const std::string& lineBreak) const
{
    switch (kind_) {
        case Kind::null:
            return "null";
        case Kind::text:
            return quoted(text_);
        case Kind::boolean:
        case Kind::number:
            return text_;
        case Kind::array:
        case Kind::object:
            break;
    }
    bool isObject = kind_ == Kind::object;
    std::string inner = lineBreak.empty() ? "" : lineBreak + "  ";
    std::string out(1, isObject ? '{' : '[');
    for (const auto& [name, value] : members_) {
        if (out.size() > 1) out += ',';
        out += inner;
        if (isObject) out += quoted(name) + (lineBreak.empty() ? ":" : ": ");
        out += value.writeWith(inner);
    }
    if (!members_.empty()) out += lineBreak;
    return out + (isObject ? '}' : ']');
}

}  // namespace engine
