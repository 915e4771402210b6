#pragma once

#include <gtest/gtest.h>

#include "data/framework/CsvReader.h"
#include "engine/core/Files.h"

// The rows of a table as players get it.
inline std::vector<Kazven::Data::Row> Rows(const std::string& table) {
    auto csv = engine::ReadFile("content/tables/" + table + ".csv");
    EXPECT_TRUE(csv) << table << " is missing";
    return csv ? Kazven::Data::CsvReader::Read(*csv, table) : std::vector<Kazven::Data::Row>();
}
