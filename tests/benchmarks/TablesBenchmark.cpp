// Reading all sample tables (decipher, parse, store) against parsing the same plain texts with the XML library alone.
// The first may take at most 1.5 times as long.
#include "Net/BlowFish.h"
#include "core/config/Table.h"
#include "core/config/TableFiles.h"
#include "desktop/Game.h"
#include "engine/io/Files.h"

#include <benchmark/benchmark.h>
#include <tinyxml.h>

#include <algorithm>
#include <cstdio>

namespace {

void usePackage()
{
    engine::files().setPlaces(desktop::Places::usual().package, "/nowhere/");
    std::freopen("/dev/null", "w", stderr);  // the loaders log a line each
}

void readTables(benchmark::State& state)
{
    usePackage();
    const auto tables = zav::allTableFiles();
    for (auto _ : state) {
        for (const zav::TableFile& table : tables)
            if (table.file != "Config/familyboss.dat") table.load();  // read together with "boss.dat"
        state.PauseTiming();                                          // at start nothing is replaced
        zav::freeRetiredTables();
        state.ResumeTiming();
    }
}

void parseAlone(benchmark::State& state)
{
    usePackage();
    std::vector<std::string> names{"Config/studioLanguage.dat"}, texts;  // read together with "language.dat"
    for (const zav::TableFile& table : zav::allTableFiles()) names.push_back(table.file);
    for (const std::string& name : names)
        texts.push_back(zav::g_pXmlBlowFish().decipher(engine::files().read(name).value_or("")));
    for (auto _ : state)
        for (const std::string& text : texts) {
            TiXmlDocument document;
            document.Parse(text.c_str());
            benchmark::DoNotOptimize(document.RootElement());
        }
}

// The best of many short runs: other work on the machine only ever adds time.
void bestOfMany(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Unit(benchmark::kMillisecond)->Iterations(3)->Repetitions(100)->ReportAggregatesOnly();
    benchmark->ComputeStatistics("best", [](const std::vector<double>& times) { return std::ranges::min(times); });
}
BENCHMARK(readTables)->Apply(bestOfMany);
BENCHMARK(parseAlone)->Apply(bestOfMany);

}  // namespace
