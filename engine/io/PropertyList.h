#pragma once
// Property lists (.plist, XML): nested values read as text or numbers. Missing ones are empty.
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class PropertyList {
public:
    static std::optional<PropertyList> read(std::string_view file);  // through files()
    static std::optional<PropertyList> parse(std::string_view xml);

    const PropertyList& operator[](std::string_view key) const;
    bool has(std::string_view key) const;
    const std::map<std::string, PropertyList, std::less<>>& entries() const { return entries_; }
    const std::vector<PropertyList>& items() const { return items_; }
    const std::string& text() const { return text_; }
    bool isText() const { return isText_; }  // and no number or flag
    float number() const;
    int integer() const;
    bool flag() const;
    std::vector<float> numbers() const;  // "{{1,2},{3,4}}" as 1 2 3 4

private:
    struct Reader;

    std::string text_;  // "true" and "false" of flags
    bool isText_ = false;
    std::map<std::string, PropertyList, std::less<>> entries_;
    std::vector<PropertyList> items_;
};

}  // namespace engine
