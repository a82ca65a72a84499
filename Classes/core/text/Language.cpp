#include "core/text/Language.h"

#include "core/config/DebugMode.h"
#include "core/config/Table.h"
#include "engine/Host.h"
#include "engine/base/Log.h"

namespace zav {

namespace {
Table<std::string, int32_t>& languageDic()
{
    static auto* texts = new Table<std::string, int32_t>;
    return *texts;
}
Table<std::string, std::string>& studioLanguageDic()
{
    static auto* texts = new Table<std::string, std::string>;
    return *texts;
}
}  // namespace

bool Language::loadConfig()
{
    auto messages = XmlFile::open("Config/language.dat");
    if (!messages) return false;
    std::map<int32_t, std::string> byId;
    for (XmlRow row : messages->root()) byId.insert_or_assign(row["id"], row.content());
    languageDic().replace(std::move(byId));

    auto captions = XmlFile::open("Config/studioLanguage.dat");
    if (!captions) return false;
    std::map<std::string, std::string> byKey;
    for (XmlRow row : captions->root())
        if (row.has("cn")) byKey.insert_or_assign(std::string(row["cn"]), row.content());
    studioLanguageDic().replace(std::move(byKey));
    return true;
}

const char* Language::getLanguageById(int id)
{
    if (const std::string* text = languageDic().find(id)) return text->c_str();
    engine::logFault("Unkown id %d", id);
    return "unkown";
}

std::string Language::layoutText(const std::string& key)
{
    if (key.empty()) return key;
    if (const std::string* text = studioLanguageDic().find(key)) return text->empty() ? key : *text;
    if (isInDebugMode) engine::showMessage(formatText("studioLanguage 找不到字符 %s", key), "Error");
    engine::logFault("Unkown id %s", key.c_str());
    return key;
}

std::string getLanguageById(const std::string& key) { return Language::layoutText(key); }

}  // namespace zav
