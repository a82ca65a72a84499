#include "engine/io/PropertyList.h"

#include "engine/io/Files.h"
#include "engine/io/XmlDocument.h"
#include "engine/io/leadingNumber.h"

namespace engine {

struct PropertyList::Reader {
    static PropertyList read(const TiXmlElement& element)
    {
        PropertyList value;
        std::string_view kind = element.Value();
        value.isText_ = kind == "string";
        if (kind == "dict")
            readEntries(element, value);
        else if (kind == "array")
            for (auto* e = element.FirstChildElement(); e; e = e->NextSiblingElement()) value.items_.push_back(read(*e));
        else if (kind == "true" || kind == "false")
            value.text_ = kind;
        else if (const char* text = element.GetText())
            value.text_ = text;
        return value;
    }

    static void readEntries(const TiXmlElement& dictionary, PropertyList& into)
    {
        const TiXmlElement* key = dictionary.FirstChildElement("key");
        while (key) {
            const TiXmlElement* element = key->NextSiblingElement();
            if (!element) break;
            if (element->ValueStr() == "key") {  // a key without a value
                key = element;
                continue;
            }
            const char* name = key->GetText();
            into.entries_.insert_or_assign(name ? name : "", read(*element));
            key = element->NextSiblingElement("key");
        }
    }
};

std::optional<PropertyList> PropertyList::read(std::string_view file)
{
    auto bytes = files().read(file);
    return bytes ? parse(*bytes) : std::nullopt;
}

std::optional<PropertyList> PropertyList::parse(std::string_view xml)
{
    std::string text(xml);
    XmlDocument document;
    const TiXmlElement* root = document.parse(text, TIXML_ENCODING_UTF8) ? document.RootElement() : nullptr;
    if (!root) return std::nullopt;
    if (root->ValueStr() == "plist") root = root->FirstChildElement();
    if (!root) return std::nullopt;
    return Reader::read(*root);
}

const PropertyList& PropertyList::operator[](std::string_view key) const
{
    static const PropertyList missing;
    auto at = entries_.find(key);
    return at == entries_.end() ? missing : at->second;
}

bool PropertyList::has(std::string_view key) const { return entries_.contains(key); }
float PropertyList::number() const { return float(leadingNumber(text_)); }
int PropertyList::integer() const { return int(leadingInteger(text_)); }
bool PropertyList::flag() const { return text_ == "true" || leadingNumber(text_) != 0; }

std::vector<float> PropertyList::numbers() const
{
    std::vector<float> found;
    for (const char* at = text_.c_str(); *at;) {
        char* end = nullptr;
        float value = std::strtof(at, &end);
        if (end == at) {
            ++at;
            continue;
        }
        if (std::isfinite(value)) found.push_back(value);
        at = end;
    }
    return found;
}

}  // namespace engine
