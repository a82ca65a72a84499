#include "core/config/XmlDocument.h"

#include "Net/BlowFish.h"
#include "core/config/DebugMode.h"
#include "core/text/formatText.h"
#include "engine/Host.h"
#include "engine/io/Files.h"

#include <memory>
#include <string>

namespace tarnwickNS {

namespace {

constexpr size_t kBlock = 8;
size_t wholeBlocks(size_t length) { return (length + kBlock - 1) / kBlock * kBlock; }

// The text up to its first zero byte, where the cipher's padding begins, with LF at every line's end.
std::string normalised(std::string_view text)
{
    text = text.substr(0, text.find('\0'));
    std::string lines;
    lines.reserve(text.size() + kBlock);
    while (true) {
        size_t end = text.find('\r');
        lines += text.substr(0, end);
        if (end == std::string_view::npos) break;
        lines += '\n';
        text.remove_prefix(end + (text.substr(end, 2) == "\r\n" ? 2 : 1));
    }
    lines.append(kBlock, '\0');  // the parser steps over a character that is cut off at the end
    return lines;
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
    auto bytes = engine::files().read(path);
    if (!bytes || bytes->empty()) return fail(TIXML_ERROR_OPENING_FILE);
    return LoadFile(bytes->data(), int(bytes->size()), encoding);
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
    return LoadFile(bytes.data(), int(length), encoding);
}

bool TiXmlDocument::LoadFile(const char* bytes, int length, TiXmlEncoding encoding)
{
    std::string blocks(bytes, size_t(length));
    blocks.resize(wholeBlocks(blocks.size()));
    return parseString(zav::g_pXmlBlowFish().decipher(blocks), encoding);
}

bool TiXmlDocument::parseString(std::string_view text, TiXmlEncoding encoding)
{
    Clear();
    ClearError();
    SetTabSize(0);  // rows and columns of every element would cost a third of the time
    Parse(normalised(text).c_str(), nullptr, encoding);
    return !Error();
}

bool TiXmlDocument::fail(int error)
{
    Clear();
    ClearError();  // else an earlier one stays
    SetError(error, nullptr, nullptr, TIXML_ENCODING_UNKNOWN);
    return false;
}

}  // namespace tarnwickNS
