#pragma once

#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/DateTime.h"
#include "engine/data/Value.h"
#include "engine/routines/Task.h"
#include "foundation/EnumHelper.h"

namespace Kazven::Data {

class Reward;

// A cell that its table cannot do without; names table, line and column.
class TableError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// One row of a table. Cells are whole numbers, single-precision numbers or texts, whatever they look like;
// the reads below take any of them. A column that is missing gives the fallback.
class Row {
public:
    bool Has(std::string_view column) const { return Cell(column) != nullptr; }
    const engine::Value* Cell(std::string_view column) const;

    int Int(std::string_view column, int fallback = 0) const;
    int64_t Long(std::string_view column, int64_t fallback = 0) const;
    float Float(std::string_view column, float fallback = 0) const;
    double Double(std::string_view column, double fallback = 0) const;
    std::string Text(std::string_view column) const;
    bool IsOne(std::string_view column) const;  // a whole number cell holding 1
    bool Bool(std::string_view column) const;   // "true" in any case
    template <class E>
    E Enum(std::string_view column) const {
        return EnumHelper::ConvertStringToEnum<E>(Text(column));
    }
    EAttr Attr(std::string_view column) const { return EnumHelper::ConvertStringToAttr(Text(column)); }
    ERace Race(std::string_view column) const { return EnumHelper::ConvertStringToRace(Text(column)); }
    // "yyyy-MM-dd HH:mm:ss"; nothing for an empty cell. Anything else that is no date is an error.
    std::optional<engine::DateTime> Date(std::string_view column) const;

    // "id;id;…"; parts that are no number, and 0, are left out.
    std::vector<int> Ids(std::string_view column) const;
    // "id;count" or "id;min;max"; no reward for an empty or missing cell. Anything else is an error.
    Reward GetReward(std::string_view column) const;

    // Throws a TableError unless the row has all these columns.
    void Need(std::initializer_list<std::string_view> columns) const;
    int NeedInt(std::string_view column) const;           // a cell that must be a whole number
    bool NeedBool(std::string_view column) const;         // one that must say true or false
    std::string NeedText(std::string_view column) const;  // one that must not be a number
    template <class E>
    E NeedEnum(std::string_view column) const {
        return EnumHelper::ConvertStringToEnum<E>(NeedText(column));
    }
    [[noreturn]] void Fail(std::string_view column, std::string_view problem) const;

    const std::string& Table() const { return header_->table; }
    int Line() const { return line_; }

private:
    friend class CsvReader;
    struct Header {
        std::string table;
        std::unordered_map<std::string, size_t> columns;
    };
    std::shared_ptr<const Header> header_;
    std::vector<engine::Value> cells_;
    int line_ = 0;
};

// Reads game-data tables: comma-separated texts whose first line names the columns.
class CsvReader {
public:
    static std::vector<Row> Read(const std::string& content, const std::string& table);
    // The rows of a table by its address; throws a TableError when there is no such table.
    static engine::Task<std::vector<Row>> LoadTable(std::string table);
};

}  // namespace Kazven::Data
