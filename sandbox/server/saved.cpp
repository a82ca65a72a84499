/*
 * Splits the name list that SAVED makes and loads a saved file as a JSON object; text that does
 * not parse to an object is renamed, so it survives the fresh start.
 */
#include "sandbox/server/saved.h"

#include "engine/Host.h"

#include <fstream>

namespace zav::sandbox {

std::string takeName(std::string_view& names)
{
    const std::string_view name = names.substr(0, names.find(','));
    // Drops the comma and blank too; min covers the last name, which has neither.
    names.remove_prefix(std::min(names.size(), name.size() + 2));
    return std::string(name);
}

engine::Json readSaved(const std::filesystem::path& file)
{
    std::ifstream in(file);
    if (!in) return {};
    const std::string text(std::istreambuf_iterator<char>(in), {});
    if (auto saved = engine::Json::parse(text); saved && saved->kind() == engine::Json::Kind::object) return *std::move(saved);

    const std::string kept = file.string() + ".damaged";
    std::filesystem::rename(file, kept);
    engine::showMessage("A saved file was damaged, so the practice world begins anew. The old file is now " + kept,
                        "Practice world");
    return {};
}

}  // namespace zav::sandbox
