#include <benchmark/benchmark.h>

#include <filesystem>

#include "data/framework/CsvReader.h"
#include "engine/core/Files.h"

// Run from the project's folder.

using Kazven::Data::CsvReader;

namespace {

// Every start reads all tables.
void ReadAllTables(benchmark::State& state) {
    std::vector<std::string> tables;
    for (const auto& file : std::filesystem::directory_iterator("content/tables"))
        tables.push_back(engine::ReadFile(file.path()).value());
    for (auto _ : state)
        for (const std::string& table : tables) benchmark::DoNotOptimize(CsvReader::Read(table, "table"));
}
BENCHMARK(ReadAllTables)->Unit(benchmark::kMillisecond);

// A table of so many rows, with the cells of each taken once.
void LoadTable(benchmark::State& state) {
    std::string table = "id,type,name,price,rate,limit,open,rank\n";
    for (int row = 0; row < state.range(0); ++row)
        table += std::to_string(600000 + row) + ",Currency,Item/Name_" + std::to_string(row) +
                 ",1200,0.25,10,TRUE,SS\n";
    for (auto _ : state)
        for (const auto& row : CsvReader::Read(table, "table")) {
            benchmark::DoNotOptimize(row.Int("id") + row.Int("price") + row.Int("limit"));
            benchmark::DoNotOptimize(row.Float("rate") + (row.Bool("open") ? 1.0f : 0.0f));
            benchmark::DoNotOptimize(row.Text("type") + row.Text("name") + row.Text("rank"));
        }
}
BENCHMARK(LoadTable)->Arg(5000)->Unit(benchmark::kMillisecond);

}  // namespace
