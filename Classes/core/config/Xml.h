#pragma once
// Enciphered XML tables. An element's attributes are read by name into fields of any width: {.id = row["id"], ...}. What is
// absent or no number is 0 or "". A row that does not exist is an empty one, so sections can be asked for without a check.
#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class TiXmlAttribute;
class TiXmlElement;

namespace zav {

class XmlValue {
public:
    explicit XmlValue(const std::string& text) : text_(&text) {}
    template <std::integral T>
    operator T() const  // its leading digits, cut to the width
    {
        return T(number());
    }
    operator float() const;
    operator std::string() const { return *text_; }
    operator std::vector<std::string>() const;  // the pieces between its colons, none of them empty

private:
    int64_t number() const;
    const std::string* text_;
};

class XmlRow {
public:
    explicit XmlRow(const TiXmlElement* element = nullptr) : element_(element) {}
    explicit operator bool() const { return element_ != nullptr; }

    XmlValue operator[](const char* attribute) const;
    bool has(const char* attribute) const;
    std::string content() const;  // the text between its tags
    std::string_view name() const;

    XmlRow child(int position) const;      // from 1, elements only
    XmlRow child(const char* name) const;  // the first of that name
    XmlRow next() const;                   // the element after it
    XmlRow record() const;                 // itself, or its first child when it has no attributes of its own

    // for (XmlRow row : section) walks the child elements, section.from("name") those from the first of that name on.
    struct Iterator;
    struct Siblings;
    Iterator begin() const;
    Iterator end() const;
    Siblings from(const char* name) const;

private:
    const TiXmlAttribute* find(const char* attribute) const;

    const TiXmlElement* element_;
    mutable const TiXmlAttribute* next_ = nullptr;  // after the one found last: most rows are read in the order of the file
};

struct XmlRow::Iterator {
    XmlRow row;
    XmlRow operator*() const { return row; }
    Iterator& operator++()
    {
        row = row.next();
        return *this;
    }
    bool operator!=(const Iterator& other) const { return row.element_ != other.row.element_; }
};
struct XmlRow::Siblings {
    XmlRow first;
    Iterator begin() const { return {first}; }
    Iterator end() const { return {XmlRow()}; }
};
inline XmlRow::Iterator XmlRow::begin() const { return {child(1)}; }
inline XmlRow::Iterator XmlRow::end() const { return {XmlRow()}; }
inline XmlRow::Siblings XmlRow::from(const char* name) const { return {child(name)}; }

// A table file, read and deciphered. Nothing, with a log line, when that fails.
class XmlFile {
public:
    static std::optional<XmlFile> open(const std::string& file, std::string_view complaint = "没有找到资源： %s");
    XmlRow root() const;

private:
    std::shared_ptr<void> document_;
};

}  // namespace zav
