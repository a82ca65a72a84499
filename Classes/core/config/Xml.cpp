#include "core/config/Xml.h"

#include "core/config/XmlDocument.h"
#include "core/text/Util.h"
#include "core/text/formatText.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/leadingNumber.h"

#include <algorithm>
#include <charconv>

namespace zav {

int64_t XmlValue::number() const
{
    size_t start = std::min(text_->find_first_not_of(" \t\r\n"), text_->size());
    if (start < text_->size() && (*text_)[start] == '+') ++start;
    int64_t value = 0;
    std::from_chars(text_->data() + start, text_->data() + text_->size(), value);
    return value;
}
XmlValue::operator float() const { return float(engine::leadingNumber(*text_)); }

XmlValue::operator std::vector<std::string>() const { return strSplit(*text_, ":"); }

const TiXmlAttribute* XmlRow::find(const char* attribute) const
{
    if (!element_) return nullptr;
    const TiXmlAttribute* at = next_;
    if (!at || at->NameTStr() != attribute) {
        at = element_->FirstAttribute();
        while (at && at->NameTStr() != attribute) at = at->Next();
    }
    if (at) next_ = at->Next();
    return at;
}

static const std::string kAbsent;
XmlValue XmlRow::operator[](const char* attribute) const
{
    const TiXmlAttribute* found = find(attribute);
    return XmlValue(found ? found->ValueStr() : kAbsent);
}
bool XmlRow::has(const char* attribute) const { return find(attribute); }

std::string XmlRow::content() const
{
    const char* text = element_ ? element_->GetText() : nullptr;
    return text ? text : "";
}

std::string_view XmlRow::name() const { return element_ ? std::string_view(element_->ValueStr()) : std::string_view(); }

XmlRow XmlRow::child(int position) const
{
    const TiXmlElement* found = element_ ? element_->FirstChildElement() : nullptr;
    while (found && --position > 0) found = found->NextSiblingElement();
    return XmlRow(found);
}

XmlRow XmlRow::child(const char* name) const { return XmlRow(element_ ? element_->FirstChildElement(name) : nullptr); }
XmlRow XmlRow::next() const { return XmlRow(element_ ? element_->NextSiblingElement() : nullptr); }

XmlRow XmlRow::record() const { return element_ && element_->FirstAttribute() ? *this : child(1); }

std::optional<XmlFile> XmlFile::open(const std::string& file, std::string_view complaint)
{
    auto document = std::make_shared<tarnwickNS::TiXmlDocument>();
    // One that ends inside its first comment can be parsed, but holds nothing.
    if (!document->LoadFile(engine::files().fullPath(file).c_str()) || !document->RootElement()) {
        engine::log("%s", formatText(complaint, file).c_str());
        return std::nullopt;
    }
    XmlFile opened;
    opened.document_ = std::move(document);
    return opened;
}

XmlRow XmlFile::root() const { return XmlRow(static_cast<const tarnwickNS::TiXmlDocument*>(document_.get())->RootElement()); }

}  // namespace zav
