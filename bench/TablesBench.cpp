#include <benchmark/benchmark.h>

#include <filesystem>

#include "data/framework/CsvReader.h"
#include "engine/core/Files.h"

// Every start reads all tables. Run from the project's folder.
static void ReadAllTables(benchmark::State& state) {
    std::vector<std::string> tables;
    for (const auto& file : std::filesystem::directory_iterator("content/tables"))
        tables.push_back(engine::ReadFile(file.path()).value());
    for (auto _ : state)
        for (const std::string& table : tables)
            benchmark::DoNotOptimize(Kazven::Data::CsvReader::Read(table, "table"));
}
BENCHMARK(ReadAllTables)->Unit(benchmark::kMillisecond);
