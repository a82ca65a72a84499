#pragma once
// The library's XML document, for a text from outside. Used by one thread at a time.
#include <tinyxml.h>

#include <string>

namespace engine {

class XmlDocument : public TiXmlDocument {
public:
    // False when it is no XML, or nests deeper than a phone's stack allows: some 200 elements. Changes the text.
    bool parse(std::string& text, TiXmlEncoding encoding);

    const TiXmlDocument* ToDocument() const override;
    TiXmlDocument* ToDocument() override { return this; }

private:
    std::string* text_ = nullptr;  // while it is parsed
    const char* stack_ = nullptr;  // where it stood then
};

}  // namespace engine
