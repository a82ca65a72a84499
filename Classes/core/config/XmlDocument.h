#pragma once
// The XML document of the tables: the library's, with a loading step of our own that deciphers a file first. Used by one thread
// at a time. Table code reads through Xml.h and needs this only for a text that is not a table.
#include "engine/io/XmlDocument.h"

#include <cstdio>

namespace tarnwickNS {

class TiXmlDocument : public engine::XmlDocument {
public:
    // A table by its path, from the disk or the package. False when it is missing or no XML.
    bool LoadFile(const char* path, TiXmlEncoding encoding = TIXML_DEFAULT_ENCODING);
    bool LoadFile(FILE* file, TiXmlEncoding encoding = TIXML_DEFAULT_ENCODING);
    bool LoadFile(const char* bytes, int length, TiXmlEncoding encoding = TIXML_DEFAULT_ENCODING);

    // A text that is not enciphered.
    bool parseString(std::string text, TiXmlEncoding encoding = TIXML_DEFAULT_ENCODING);

private:
    bool loadEnciphered(std::string& bytes, TiXmlEncoding encoding);  // in place
    bool fail(int error);
};

}  // namespace tarnwickNS
