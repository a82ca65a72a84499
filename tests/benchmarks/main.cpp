// Speed, measured side by side: what the game adds to the plain work below it.
#include <benchmark/benchmark.h>

BENCHMARK_MAIN();
