// The operator's tables and art differ from ours. Whatever is missing, every window opens and closes.
#include "Net/BlowFish.h"
#include "core/config/TableFiles.h"
#include "core/config/XmlDocument.h"
#include "tests/whole/windows.h"

#include <filesystem>

using namespace zav;
using namespace engine;

namespace {

struct ForeignData : testing::TestWithParam<int>, desktop::Tour {
    static constexpr int kShares = 4;
    ForeignData() { tolerate(""); }

    void openEveryWindow()
    {
        for (const desktop::WindowEntry* entry : allWindows()) {
            log("opens %s", entry->name.c_str());
            const Ref<Node> window = entry->open();  // it may decline
            if (window && !window->parent()) PopUpManager::addPopUp(true, window);
            letReact();
            if (window) window->removeSelf();
            PopUpManager::removeAllPopUp();
            turn();
        }
    }

    // As an update would bring it. `keeps` is asked for each row.
    static void thinOut(const std::string& file, const std::function<bool()>& keeps)
    {
        tarnwickNS::TiXmlDocument table;
        ASSERT_TRUE(table.LoadFile(("assets/" + file).c_str())) << file;
        thinOut(*table.RootElement(), keeps);
        TiXmlPrinter printer;
        table.Accept(&printer);
        writeFile(files().writablePath() + file, g_pXmlBlowFish().encipher(printer.Str()));
        files().setSearchPaths({files().writablePath()});
    }
    static void thinOut(TiXmlElement& section, const std::function<bool()>& keeps)
    {
        for (TiXmlElement *row = section.FirstChildElement(), *next; row; row = next) {
            next = row->NextSiblingElement();
            row->FirstAttribute() && !keeps() ? (void)section.RemoveChild(row) : thinOut(*row, keeps);
        }
    }
};

TEST_P(ForeignData, EachTableEmptyInTurn)
{
    enterAsVeteran();
    int number = 0;
    for (const TableFile& table : allTableFiles()) {
        if (++number % kShares != GetParam()) continue;
        log("without %s", table.file.c_str());
        thinOut(table.file, [] { return false; });
        table.load();
        openEveryWindow();
        thinOut(table.file, [] { return true; });
        table.load();
    }
}

TEST_P(ForeignData, ATenthOfAllRowsGone)
{
    seedRandom(uint64_t(GetParam()));
    for (const TableFile& table : allTableFiles())
        if (table.file != "Config/map.dat") thinOut(table.file, [] { return randomBelow(10) != 0; });  // he needs his town
    enterAsVeteran();
    openEveryWindow();
}

INSTANTIATE_TEST_SUITE_P(, ForeignData, testing::Range(0, ForeignData::kShares));

TEST_F(ForeignData, NoSheetCanBeRead)
{
    namespace fs = std::filesystem;
    const fs::path package = desktop::Places::usual().package;
    for (const auto& entry : fs::recursive_directory_iterator(package))
        if (entry.path().extension() == ".plist" && entry.path().parent_path() != package)
            writeFile(files().writablePath() + entry.path().lexically_relative(package).string(), "?");
    files().setSearchPaths({files().writablePath()});
    enterAsVeteran();
    openEveryWindow();
    frame(true);
}

}  // namespace
