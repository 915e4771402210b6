#include "foundation/KZUtils.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <numeric>
#include <stdexcept>

#include "engine/core/App.h"
#include "engine/data/DateTime.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/outer_services.h"

namespace Kazven {

OuterServices& Outer() {
    static OuterServices services;
    return services;
}

namespace KZUtils {

namespace {

using engine::Value;

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n\v\f";
    size_t first = text.find_first_not_of(Blanks);
    return first == std::string_view::npos ? ""
                                           : text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

template <class Whole>
std::optional<Whole> ParseWhole(std::string_view text) {
    text = Trimmed(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    Whole number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

template <class Real>
std::optional<Real> ParseReal(std::string_view text) {
    std::string digits(Trimmed(text));
    std::erase(digits, ',');  // thousands separators
    std::string_view rest = digits;
    if (rest.starts_with('+')) rest.remove_prefix(1);
    Real number = 0;
    auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
    if (rest.empty() || error != std::errc() || end != rest.data() + rest.size()) return std::nullopt;
    return number;
}

template <class Whole>
Whole WholeFromObject(const Value& value, Whole defaultValue) {
    using Limits = std::numeric_limits<Whole>;
    if (value.IsText()) return ParseWhole<Whole>(value.GetText()).value_or(0);
    if (value.IsWhole()) {
        int64_t number = value.AsLong();
        return number >= Limits::min() && number <= Limits::max() ? static_cast<Whole>(number) : defaultValue;
    }
    if (!value.IsNumber()) return defaultValue;
    double number = std::nearbyint(value.AsDouble());
    // Written so that "not a number" fails too.
    bool fits = number >= static_cast<double>(Limits::min()) && number < -static_cast<double>(Limits::min());
    return fits ? static_cast<Whole>(number) : defaultValue;
}

}  // namespace

int32_t GetIntFromObject(const Value& value, int32_t defaultValue) {
    return WholeFromObject(value, defaultValue);
}
int64_t GetLongFromObject(const Value& value, int64_t defaultValue) {
    return WholeFromObject(value, defaultValue);
}
float GetFloatFromObject(const Value& value, float defaultValue) {
    if (value.IsText()) return ParseReal<float>(value.GetText()).value_or(0);
    return value.IsNumber() ? value.AsFloat() : defaultValue;
}
double GetDoubleFromObject(const Value& value, double defaultValue) {
    if (value.IsText()) return ParseReal<double>(value.GetText()).value_or(0);
    return value.IsNumber() ? value.AsDouble() : defaultValue;
}
std::string GetStringFromObject(const Value& value, std::string_view defaultString) {
    return value.AsText(defaultString);
}
int32_t GetIntFromString(std::string_view text, int32_t defaultValue) {
    return ParseWhole<int32_t>(text).value_or(defaultValue);
}
float GetFloatFromString(std::string_view text, float defaultValue) {
    return ParseReal<float>(text).value_or(defaultValue);
}
std::optional<int32_t> ParseInt(std::string_view text) { return ParseWhole<int32_t>(text); }
std::optional<float> ParseFloat(std::string_view text) { return ParseReal<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return ParseReal<double>(text); }

int32_t GetRandomIdx(std::span<const int32_t> weightArray, int32_t weightSum) {
    int32_t draw = engine::Random::Range(0, weightSum);
    int64_t sum = 0;
    for (size_t i = 0; i < weightArray.size(); ++i)
        if ((sum += weightArray[i]) > draw) return static_cast<int32_t>(i);
    return 0;
}

int32_t GetRandomIdx(std::span<const float> weightArray) {
    if (weightArray.empty()) return 0;
    float total = std::accumulate(weightArray.begin(), weightArray.end(), 0.0f);
    float draw = engine::Random::Range(0.0f, total);
    float sum = 0;
    for (size_t i = 0; i < weightArray.size(); ++i)
        if ((sum += weightArray[i]) > draw) return static_cast<int32_t>(i);
    return 0;
}

int32_t GetRandomIdx(int32_t count) { return engine::Random::Range(0, count); }

void Shuffle(std::vector<int32_t>& listData) {
    for (size_t left = listData.size(); left > 1; --left)
        std::swap(listData[static_cast<size_t>(GetRandomIdx(static_cast<int32_t>(left)))],
                  listData[left - 1]);
}

void ShowToast(const std::string& msg, bool overlap) { Outer().ShowToast(msg, overlap); }
void ShowToastNoAlpha(const std::string& msg) { Outer().ShowToastNoAlpha(msg); }
void Popup(const std::string& msg, bool) { Outer().ShowPopupMessage(msg); }

void PopupError(eERROR_CODE errorCode, const std::string& subMsg) {
    const std::string& name = engine::EnumName(errorCode);
    std::string text = KZLocalization::ConstFormat(
        "ERROR_NOTICE", name.empty() ? std::to_string(static_cast<int>(errorCode)) : name);
    Outer().ShowPopupMessage(subMsg.empty() ? text : text + "\n" + subMsg);
}

engine::Task<> ExecuteAfterTime(std::function<void()> task, float delay) {
    co_await engine::Seconds(delay);
    task();
}

int64_t GenerateID() { return static_cast<int64_t>(engine::Random::Bits()); }

void MakeDescriptionRichValue(std::string& desc, std::string_view colorCode) {
    for (std::string_view place : {"{0}", "{0:P2}", "{0:F2}", "{0:P0}", "{0:F0}", "{0:N0}", "{0:N2}"}) {
        std::string colored = "<color=" + std::string(colorCode) + ">" + std::string(place) + "</color>";
        for (size_t at = 0; (at = desc.find(place, at)) != std::string::npos; at += colored.size())
            desc.replace(at, place.size(), colored);
    }
}

namespace {

std::vector<int32_t> SplitNumbers(std::string_view text, char separator) {
    std::vector<int32_t> numbers;
    if (text.empty()) return numbers;
    for (size_t start = 0; start <= text.size();) {
        size_t end = std::min(text.find(separator, start), text.size());
        numbers.push_back(GetIntFromString(text.substr(start, end - start)));
        start = end + 1;
    }
    return numbers;
}

}  // namespace

int64_t StringTimeToTicks(std::string_view strTime) {
    std::vector<int32_t> parts = SplitNumbers(strTime, ':');
    return parts.size() == 2 ? engine::TimeSpan::Of(0, parts[0], parts[1], 0).ticks : 0;
}

int64_t StringDateToTicks(std::string_view strDate) {
    std::vector<int32_t> parts = SplitNumbers(strDate, '-');
    if (parts.size() != 3) return 0;
    auto date = engine::DateTime::Of(parts[0], parts[1], parts[2]);
    if (!date) throw std::invalid_argument("'" + std::string(strDate) + "' is no date");
    return date->ticks;
}

std::string GetPersistencePath(std::string_view path) {
    return engine::App::Current().Options().data.string() + std::string(path);
}
std::string GetDataPath(std::string_view path) {
    return engine::App::Current().Options().content.string() + std::string(path);
}
float GetCanvasPixelScale() { return Outer().CanvasPixelScale(); }

}  // namespace KZUtils

}  // namespace Kazven
