#include "data/framework/CsvReader.h"

#include <algorithm>

#include "data/framework/ResHelper.h"
#include "data/framework/Reward.h"
#include "data/framework/SavedFields.h"
#include "engine/data/Numbers.h"
#include "foundation/KZUtils.h"

namespace Kazven::Data {

namespace {

using engine::Value;

// Line ends are CR LF, LF CR, LF or CR.
std::string_view TakeLine(std::string_view& rest) {
    size_t end = rest.find_first_of("\r\n");
    if (end == std::string_view::npos) return std::exchange(rest, {});
    std::string_view line = rest.substr(0, end);
    bool pair = end + 1 < rest.size() && rest[end + 1] != rest[end] &&
                (rest[end + 1] == '\r' || rest[end + 1] == '\n');
    rest.remove_prefix(end + (pair ? 2 : 1));
    return line;
}

// A comma parts cells when an even number of double quotes follows it: one between quotes does not.
std::vector<std::string_view> SplitCells(std::string_view line) {
    std::vector<std::string_view> cells;
    size_t start = 0;
    bool quoted = std::ranges::count(line, '"') % 2 != 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') quoted = !quoted;
        if (line[i] != ',' || quoted) continue;
        cells.push_back(line.substr(start, i - start));
        start = i + 1;
    }
    cells.push_back(line.substr(start));
    return cells;
}

std::string Cleaned(std::string_view cell) {
    std::string text;
    text.reserve(cell.size());
    for (size_t i = 0; i < cell.size(); ++i) {
        bool isBreak = cell[i] == '\\' && i + 1 < cell.size() && cell[i + 1] == 'n';
        text += isBreak ? '\n' : cell[i];
        i += isBreak;
    }
    size_t first = text.find_first_not_of('"');
    if (first == std::string::npos) return "";
    text = text.substr(first, text.find_last_not_of('"') - first + 1);
    std::erase(text, '\\');
    return text;
}

Value Typed(std::string text) {
    // Words such as "nan" and "infinity" are no numbers here.
    if (text.find_first_of("0123456789") == std::string::npos) return Value(std::move(text));
    if (auto whole = KZUtils::ParseInt(text)) return *whole;
    if (auto number = KZUtils::ParseFloat(text)) return *number;
    return Value(std::move(text));
}

}  // namespace

const Value* Row::Cell(std::string_view column) const {
    auto place = header_->columns.find(std::string(column));
    bool present = place != header_->columns.end() && place->second < cells_.size();
    return present ? &cells_[place->second] : nullptr;
}

int Row::Int(std::string_view column, int fallback) const {
    const Value* cell = Cell(column);
    return cell ? KZUtils::GetIntFromObject(*cell) : fallback;
}
int64_t Row::Long(std::string_view column, int64_t fallback) const {
    const Value* cell = Cell(column);
    return cell ? KZUtils::GetLongFromObject(*cell) : fallback;
}
float Row::Float(std::string_view column, float fallback) const {
    const Value* cell = Cell(column);
    return cell ? KZUtils::GetFloatFromObject(*cell) : fallback;
}
double Row::Double(std::string_view column, double fallback) const {
    const Value* cell = Cell(column);
    return cell ? KZUtils::GetDoubleFromObject(*cell) : fallback;
}
std::string Row::Text(std::string_view column) const {
    const Value* cell = Cell(column);
    return cell ? cell->AsText() : "";
}
bool Row::IsOne(std::string_view column) const {
    const Value* cell = Cell(column);
    return cell && cell->IsWhole() && cell->AsInt() == 1;
}
bool Row::Bool(std::string_view column) const {
    const Value* cell = Cell(column);
    return cell && cell->IsText() && cell->AsBool();
}

std::optional<engine::DateTime> Row::Date(std::string_view column) const {
    std::string text = Text(column);
    if (text.empty()) return std::nullopt;
    auto date = engine::DateTime::Parse(text);
    if (!date) Fail(column, "'" + text + "' is no date");
    return date;
}

void Row::Need(std::initializer_list<std::string_view> columns) const {
    for (std::string_view column : columns)
        if (!Has(column)) Fail(column, "is missing");
}

int Row::NeedInt(std::string_view column) const {
    Need({column});
    const Value& cell = *Cell(column);
    if (!cell.IsWhole()) Fail(column, "'" + cell.AsText() + "' is not a whole number");
    return cell.AsInt();
}

bool Row::NeedBool(std::string_view column) const {
    Need({column});
    auto truth = SavedBool(*Cell(column));
    if (!truth) Fail(column, "'" + Text(column) + "' is neither true nor false");
    return *truth;
}

std::string Row::NeedText(std::string_view column) const {
    Need({column});
    if (!Cell(column)->IsText()) Fail(column, "'" + Text(column) + "' is a number where a text must stand");
    return Text(column);
}

std::vector<int> Row::Ids(std::string_view column) const {
    std::vector<int> ids;
    for (const std::string& part : engine::Split(Text(column), ';'))
        if (int id = KZUtils::GetIntFromString(part)) ids.push_back(id);
    return ids;
}

Reward Row::GetReward(std::string_view column) const {
    try {
        return Reward(Text(column));
    } catch (const std::invalid_argument& wrong) {
        Fail(column, wrong.what());
    }
}

void Row::Fail(std::string_view column, std::string_view problem) const {
    throw TableError(header_->table + " line " + std::to_string(line_) + ", " + std::string(column) + ": " +
                     std::string(problem));
}

std::vector<Row> CsvReader::Read(const std::string& content, const std::string& table) {
    std::vector<Row> rows;
    std::string_view rest = content;
    if (rest.starts_with("\xEF\xBB\xBF"))
        rest.remove_prefix(3);  // a byte-order mark is no part of the first name

    auto header = std::make_shared<Row::Header>();
    header->table = table;
    std::vector<std::string_view> names = SplitCells(TakeLine(rest));
    for (size_t i = 0; i < names.size(); ++i) header->columns[std::string(names[i])] = i;

    for (int line = 2; !rest.empty(); ++line) {
        std::vector<std::string_view> cells = SplitCells(TakeLine(rest));
        if (cells.front().empty()) continue;
        Row row;
        row.header_ = header;
        row.line_ = line;
        row.cells_.reserve(names.size());
        for (size_t i = 0; i < std::min(cells.size(), names.size()); ++i)
            row.cells_.push_back(Typed(Cleaned(cells[i])));
        rows.push_back(std::move(row));
    }
    return rows;
}

engine::Task<std::vector<Row>> CsvReader::LoadTable(std::string table) {
    engine::AssetText text = co_await ResHelper::GetCSVLoad(table);
    if (!text) throw TableError("there is no table " + table);
    std::vector<Row> rows = Read(*text, table);
    ResHelper::ReleaseAsset(table);
    co_return rows;
}

}  // namespace Kazven::Data
