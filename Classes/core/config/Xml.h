#pragma once
// Enciphered XML tables. XmlRow reads an element's attributes by name: what is absent or no number is 0 or "". A row that does
// not exist is an empty one, so sections can be asked for without a check.
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

class TiXmlElement;

namespace zav {

class XmlRow {
public:
    explicit XmlRow(const TiXmlElement* element = nullptr) : element_(element) {}
    explicit operator bool() const { return element_ != nullptr; }

    int32_t i32(const char* name) const;  // leading digits; cut to the width like the others
    uint32_t u32(const char* name) const { return uint32_t(i64(name)); }
    uint16_t u16(const char* name) const { return uint16_t(i64(name)); }
    uint8_t u8(const char* name) const { return uint8_t(i64(name)); }
    int64_t i64(const char* name) const;
    float f32(const char* name) const;
    std::string text(const char* name) const;
    bool has(const char* name) const;
    std::string content() const;  // the text between its tags
    std::string_view name() const;

    XmlRow child(int position) const;      // from 1, elements only
    XmlRow child(const char* name) const;  // the first of that name
    XmlRow next() const;                   // the element after it

    // for (XmlRow row : section) walks the child elements.
    struct Iterator;
    Iterator begin() const;
    Iterator end() const;

private:
    const TiXmlElement* element_;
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
inline XmlRow::Iterator XmlRow::begin() const { return {child(1)}; }
inline XmlRow::Iterator XmlRow::end() const { return {XmlRow()}; }

// A table file, read and deciphered. Nothing, with the log line "没有找到资源： %s", when that fails.
class XmlFile {
public:
    static std::optional<XmlFile> open(const std::string& file);
    XmlRow root() const;

private:
    std::shared_ptr<void> document_;
};

}  // namespace zav
