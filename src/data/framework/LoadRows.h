#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/CsvReader.h"
#include "engine/data/OrderedMap.h"

namespace Kazven::Data {

// The rows of a table, in its order.
template <class Info>
engine::Task<std::vector<std::shared_ptr<const Info>>> LoadRows(std::string table) {
    std::vector<std::shared_ptr<const Info>> rows;
    for (const Row& row : co_await CsvReader::LoadTable(table))
        rows.push_back(std::make_shared<const Info>(row));
    co_return rows;
}

// The same by their ids. One that stands twice ends the load.
template <class Info>
engine::Task<> LoadRows(engine::OrderedMap<int, std::shared_ptr<Info>>& rows, std::string table) {
    rows.Clear();
    for (const Row& row : co_await CsvReader::LoadTable(table))
        if (!rows.Add(row.NeedInt("id"), std::make_shared<Info>(row))) row.Fail("id", "stands twice");
}

}  // namespace Kazven::Data
