#include "core/config/Xml.h"

#include "core/config/XmlDocument.h"
#include "core/text/formatText.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <cstdlib>
#include <sstream>

namespace zav {

int64_t XmlValue::number() const { return std::strtoll(text_, nullptr, 10); }
XmlValue::operator float() const { return std::strtof(text_, nullptr); }

XmlValue::operator std::vector<std::string>() const
{
    std::vector<std::string> pieces;
    std::istringstream all(text_);
    for (std::string piece; std::getline(all, piece, ':');)
        if (!piece.empty()) pieces.push_back(piece);
    return pieces;
}

XmlValue XmlRow::operator[](const char* attribute) const
{
    const char* text = element_ ? element_->Attribute(attribute) : nullptr;
    return XmlValue(text ? text : "");
}
bool XmlRow::has(const char* attribute) const { return element_ && element_->Attribute(attribute); }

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
    if (!document->LoadFile(engine::files().fullPath(file).c_str())) {
        engine::log("%s", formatText(complaint, file).c_str());
        return std::nullopt;
    }
    XmlFile opened;
    opened.document_ = std::move(document);
    return opened;
}

XmlRow XmlFile::root() const { return XmlRow(static_cast<const tarnwickNS::TiXmlDocument*>(document_.get())->RootElement()); }

}  // namespace zav
