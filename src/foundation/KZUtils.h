#pragma once

#include <algorithm>
#include <cstddef>
#include <functional>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Random.h"
#include "engine/data/DateTime.h"
#include "engine/data/OrderedMap.h"
#include "engine/data/Value.h"
#include "engine/routines/Task.h"
#include "foundation/BigReal.h"
#include "foundation/Combination.h"
#include "foundation/enums/EStatType.h"
#include "foundation/enums/eERROR_CODE.h"

namespace engine {
class SceneObject;
}

namespace Kazven::KZUtils {

// --- numbers and texts out of table cells and saved values

// Numbers round to the nearest whole one, halves to even. Nothing, and a number that does not fit, give the
// default; a text that is no number gives 0.
int32_t GetIntFromObject(const engine::Value& value, int32_t defaultValue = 0);
int64_t GetLongFromObject(const engine::Value& value, int64_t defaultValue = 0);
float GetFloatFromObject(const engine::Value& value, float defaultValue = 0);
double GetDoubleFromObject(const engine::Value& value, double defaultValue = 0);
std::string GetStringFromObject(const engine::Value& value, std::string_view defaultString = "");
int32_t GetIntFromString(std::string_view stringValue, int32_t defaultValue = 0);
float GetFloatFromString(std::string_view stringValue, float defaultValue = 0);
// Nothing for a text that is no such number. Real numbers may have thousands separators and an exponent.
std::optional<int32_t> ParseInt(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

// --- random picks

// The index in whose share of the weights the draw falls; 0 when it falls in none.
int32_t GetRandomIdx(std::span<const int32_t> weightArray, int32_t weightSum);
int32_t GetRandomIdx(std::span<const float> weightArray);
int32_t GetRandomIdx(int32_t count);
void Shuffle(std::vector<int32_t>& listData);

// One of all choices of `count` elements; empty when there is none.
template <class T>
std::vector<T> GetCombination(const std::vector<T>& typeArary, int32_t count) {
    std::vector<std::vector<T>> subsets;
    Utils::Combination<T> combination(typeArary, count);
    while (auto subset = combination.Successor()) subsets.push_back(std::move(*subset));
    return subsets.empty() ? std::vector<T>()
                           : subsets[static_cast<size_t>(GetRandomIdx(static_cast<int32_t>(subsets.size())))];
}
template <class T>
bool IsBelongTo(const T& target, std::span<const T> tArray) {
    return std::ranges::find(tArray, target) != tArray.end();
}
// Objects by their names; of equal ones the last.
engine::OrderedMap<std::string, engine::SceneObject*> MakeDicFromArray(
    std::span<engine::SceneObject* const> array);

// --- messages to the player

// Without `overlap` one right after another is dropped.
void ShowToast(const std::string& msg, bool overlap = false);
void Tell(std::string_view term);  // the translated text
// Runs `cb` once after so many seconds.
void ShowToast(const std::string& msg, std::function<void()> cb, float delay);
void ShowToastNoAlpha(const std::string& msg);
void Popup(const std::string& msg, bool useUITopbar = false);
std::string ErrorText(eERROR_CODE errorCode);
void PopupError(eERROR_CODE errorCode, const std::string& subMsg = "");
// Waits and runs the task once; start it on a component.
engine::Task<> ExecuteAfterTime(std::function<void()> task, float delay);

// --- ids, bytes, texts and dates

int64_t GenerateID();
std::vector<std::byte> ToBytes(std::string_view str);
std::string FromBytes(std::span<const std::byte> bytes);
// Wraps the places for a first value in a colour tag, so that a later format call colours the value.
void MakeDescriptionRichValue(std::string& desc, std::string_view colorCode);
// A moment in UTC as this machine's clock shows it: "2026-12-22 12:00:00 UTC+9".
std::string GetUtcTime(engine::DateTime dateTime);
int64_t StringTimeToTicks(std::string_view strTime);  // "h:m"; 0 for another form
// "y-m-d"; 0 for another form. Throws when the numbers are no date.
int64_t StringDateToTicks(std::string_view strDate);

// --- files and the screen

// The folder's name and `path` as they stand: begin it with a "/".
std::string GetPersistencePath(std::string_view path);
std::string GetDataPath(std::string_view path);
// Pixels to a unit of a canvas: places count in its own units, however large the window is.
constexpr float GetCanvasPixelScale() { return 1; }
// Moves the camera back on screens of 4:3 and 3:2, which would cut off the sides.
void AdjustCameraPosByScreenRatio(engine::SceneObject& obj);

// Written by builds with SHOW_LOG only.
void Log(std::string_view msg);
void Log(std::initializer_list<engine::Value> args);

// --- numbers as players read them

// Three digits and letters for the powers of 1,000: 1.23b. The last argument has no effect.
std::string ConvertDoubleToDisplay(const BigReal& bignumber, int nDecimalpoint = 2, int nDefaultPoint = 0);
std::string ConvertRozadNumber(const BigReal& number, int nDecimalPoint, int nDefaultPoint = 0);
// Appends the letters of the unit with that index: 0 is a, 25 z, 26 aa.
void GetDigitString(std::string& str, int digit);
// The inverse of the letters notation. Throws for a text that is no number.
double ConvertStringToDouble(std::string_view str);
// An older notation with at most two letters, for numbers written as "1.5E+12"; other texts stay as they are.
std::string ConvertRozadNumber(std::string_view bignumber, int nDecimalpoint, int nDefaultPoint);
std::string div(int ndiv, int _Rest, std::string _result);

std::string ConvertStatToDisplay(EStatType type, const BigReal& stat);
std::string ConvertItemCountToDisplay(int itemId, const BigReal& cnt);

}  // namespace Kazven::KZUtils

namespace Kazven::BigNumber {

// "1.5K", "2M": for panels that are too narrow for anything longer.
std::string KMBMaker(double num, bool useFloating);
std::string KMBMaker(float num, bool useFloating);

}  // namespace Kazven::BigNumber
