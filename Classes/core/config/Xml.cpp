#include "core/config/Xml.h"

#include "core/config/XmlDocument.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <cstdlib>

namespace zav {

static const char* attribute(const TiXmlElement* element, const char* name)
{
    const char* value = element ? element->Attribute(name) : nullptr;
    return value ? value : "";
}

int32_t XmlRow::i32(const char* name) const { return int32_t(i64(name)); }
int64_t XmlRow::i64(const char* name) const { return std::strtoll(attribute(element_, name), nullptr, 10); }
float XmlRow::f32(const char* name) const { return std::strtof(attribute(element_, name), nullptr); }
std::string XmlRow::text(const char* name) const { return attribute(element_, name); }
bool XmlRow::has(const char* name) const { return element_ && element_->Attribute(name); }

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

std::optional<XmlFile> XmlFile::open(const std::string& file)
{
    auto document = std::make_shared<tarnwickNS::TiXmlDocument>();
    if (!document->LoadFile(engine::files().fullPath(file).c_str())) {
        engine::log("没有找到资源： %s", file.c_str());
        return std::nullopt;
    }
    XmlFile opened;
    opened.document_ = std::move(document);
    return opened;
}

XmlRow XmlFile::root() const { return XmlRow(static_cast<const tarnwickNS::TiXmlDocument*>(document_.get())->RootElement()); }

}  // namespace zav
