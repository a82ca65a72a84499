#include "core/config/XmlDocument.h"

#include "Net/BlowFish.h"
#include "core/config/DebugMode.h"
#include "core/text/formatText.h"
#include "engine/Host.h"
#include "engine/io/Files.h"

#include <cstring>
#include <memory>
#include <string>

namespace tarnwickNS {

namespace {

constexpr size_t kBlock = 8;

// Ends the text at its first zero byte, where the cipher's padding begins, and every line with LF.
void normalise(std::string& text)
{
    text.resize(std::strlen(text.c_str()));
    size_t to = 0;
    if (text.find('\r') != std::string::npos) {
        for (size_t at = 0; at < text.size(); ++at)
            if (text[at] != '\r')
                text[to++] = text[at];
            else if (text.compare(at, 2, "\r\n") != 0)
                text[to++] = '\n';
        text.resize(to);
    }
}

}  // namespace

bool TiXmlDocument::LoadFile(const char* path, TiXmlEncoding encoding)
{
    SetValue(path);
    bool packaged = engine::Files::isInPackage(path);
    if (std::unique_ptr<FILE, int (*)(FILE*)> file{packaged ? nullptr : std::fopen(path, "rb"), &std::fclose}) {
        bool loaded = LoadFile(file.get(), encoding);
        if (!loaded && zav::isInDebugMode) engine::showMessage(zav::formatText("%s，不符合xml规范", path), "Error");
        return loaded;
    }
    thread_local std::string bytes;  // used again: a fresh block for each file costs a fifth of the whole loading
    if (!engine::files().read(path, bytes) || bytes.empty()) return fail(TIXML_ERROR_OPENING_FILE);
    return loadEnciphered(bytes, encoding);
}

bool TiXmlDocument::LoadFile(FILE* file, TiXmlEncoding encoding)
{
    std::fseek(file, 0, SEEK_END);
    long length = std::ftell(file);
    std::rewind(file);
    if (length == 0) return fail(TIXML_ERROR_DOCUMENT_EMPTY);
    if (length < 0 || size_t(length) % kBlock) return fail(TIXML_ERROR_OPENING_FILE);  // an enciphered file has whole blocks

    std::string bytes(size_t(length), '\0');
    if (std::fread(bytes.data(), bytes.size(), 1, file) != 1) return fail(TIXML_ERROR_OPENING_FILE);
    return loadEnciphered(bytes, encoding);
}

bool TiXmlDocument::LoadFile(const char* bytes, int length, TiXmlEncoding encoding)
{
    std::string copy(bytes, size_t(length));
    return loadEnciphered(copy, encoding);
}

bool TiXmlDocument::loadEnciphered(std::string& bytes, TiXmlEncoding encoding)
{
    bytes.resize((bytes.size() + kBlock - 1) / kBlock * kBlock);
    zav::g_pXmlBlowFish().decipher(bytes, bytes.data(), bytes.size());  // in place
    normalise(bytes);
    return parse(bytes, encoding);
}

bool TiXmlDocument::parseString(std::string text, TiXmlEncoding encoding)
{
    normalise(text);
    return parse(text, encoding);
}

bool TiXmlDocument::fail(int error)
{
    Clear();
    ClearError();  // else an earlier one stays
    SetError(error, nullptr, nullptr, TIXML_ENCODING_UNKNOWN);
    return false;
}

}  // namespace tarnwickNS
