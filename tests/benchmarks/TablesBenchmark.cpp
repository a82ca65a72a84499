// Reading all sample tables (decipher, parse, store) against parsing the same plain texts with the XML library alone.
// The first may take at most 1.5 times as long.
#include "Net/BlowFish.h"
#include "core/config/Table.h"
#include "core/config/TableFiles.h"
#include "engine/io/Files.h"

#include <benchmark/benchmark.h>
#include <tinyxml.h>

#include <cstdio>

namespace {

void usePackage()
{
    engine::files().setPlaces("assets/", "/nowhere/");
    std::freopen("/dev/null", "w", stderr);  // the loaders log a line each
}

void readTables(benchmark::State& state)
{
    usePackage();
    const auto tables = zav::allTableFiles();
    for (auto _ : state) {
        for (const zav::TableFile& table : tables) table.load();
        state.PauseTiming();  // at start nothing is replaced
        zav::freeRetiredTables();
        state.ResumeTiming();
    }
}

void parseAlone(benchmark::State& state)
{
    usePackage();
    std::vector<std::string> texts;
    for (const zav::TableFile& table : zav::allTableFiles())
        texts.push_back(zav::g_pXmlBlowFish().decipher(engine::files().read(table.file).value_or("")));
    for (auto _ : state)
        for (const std::string& text : texts) {
            TiXmlDocument document;
            document.Parse(text.c_str());
            benchmark::DoNotOptimize(document.RootElement());
        }
}

BENCHMARK(readTables)->Unit(benchmark::kMillisecond);
BENCHMARK(parseAlone)->Unit(benchmark::kMillisecond);

}  // namespace
