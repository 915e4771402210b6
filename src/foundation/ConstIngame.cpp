/*
 * Builds two tables: place names to positions, and monster places to the entry place of their row.
 * Both form names with Place, so a value of the second is a key of the first. Each is built at its
 * first call and then shared by reference.
 */
#include "foundation/ConstIngame.h"

namespace Kazven::ConstIngame {

namespace {

constexpr int Rows = 6, Columns = 7;
constexpr float Spacing = 3;

// Row 2, column 3 of kind 'P' gives "P23". Names stay unambiguous only while rows and columns have
// one digit.
std::string Place(char kind, int row, int column) {
    return kind + std::to_string(row) + std::to_string(column);
}
// Row 1 lies at 6, row 6 at -9.
float RowY(int row) { return 6 - Spacing * static_cast<float>(row - 1); }

}  // namespace

const engine::OrderedMap<std::string, engine::Vec3>& MONSTER_POS_DIC() {
    static const auto Places = [] {
        engine::OrderedMap<std::string, engine::Vec3> places;
        for (int column = 1; column <= Columns; ++column)
            for (int row = 1; row <= Rows; ++row)
                places.Add(Place('P', row, column),
                           {1 + Spacing * static_cast<float>(column - 1), RowY(row)});
        // Columns end at x = 19, so monsters enter from the right.
        for (int row = 1; row <= Rows; ++row) places.Add(Place('S', row, 1), {24, RowY(row)});
        places.Add("O11", {1, 16});
        places.Add("O12", {29, 0});
        places.Add("O13", {1, -19});
        return places;
    }();
    return Places;
}

const engine::OrderedMap<std::string, std::string>& MONSTER_START_POS_DIC() {
    static const auto Starts = [] {
        engine::OrderedMap<std::string, std::string> starts;
        for (int row = 1; row <= Rows; ++row)
            for (int column = 1; column <= Columns; ++column)
                starts.Add(Place('P', row, column), Place('S', row, 1));
        return starts;
    }();
    return Starts;
}

}  // namespace Kazven::ConstIngame
