#include "engine/ui/Layout.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/scene/Director.h"

#include <map>

namespace engine {

namespace {
std::map<std::string, Json, std::less<>>& layouts()
{
    static auto* all = new std::map<std::string, Json, std::less<>>;
    return *all;
}

LayoutTexts& texts()
{
    static auto* rule = new LayoutTexts;
    return *rule;
}

const Json* read(std::string_view file)
{
    if (auto at = layouts().find(file); at != layouts().end()) return &at->second;
    const auto bytes = files().read(file);
    auto layout = bytes ? Json::parse(*bytes) : std::nullopt;
    if (!layout || (*layout)["root"].kind() != Json::Kind::object) {
        logFault("The layout %.*s is %s", int(file.size()), file.data(), bytes ? "damaged" : "missing");
        return nullptr;
    }
    return &layouts().emplace(file, std::move(*layout)).first->second;
}
}  // namespace

Ref<Widget> buildLayout(std::string_view file)
{
    const Json* layout = read(file);
    if (!layout) return {};
    for (const auto& [name, sheet] : (*layout)["textures"].members()) frames().addSheet("UI/" + sheet.text());
    return make<Widget>((*layout)["root"]);
}

Size layoutSize(std::string_view file)
{
    const Json* layout = read(file);
    if (!layout) return director().size();
    const Json& pixels = (*layout)["size"];
    const Size size{float(pixels.at(0).number()), float(pixels.at(1).number())};
    return size.width > 0 && size.height > 0 ? size * 0.5f : director().size();
}

void setLayoutTexts(LayoutTexts rule) { texts() = std::move(rule); }

std::string layoutText(std::string_view name, std::string text)
{
    return texts() && name.find('@') != name.npos ? texts()(name, text) : text;
}

void forgetLayouts() { layouts().clear(); }

}  // namespace engine
