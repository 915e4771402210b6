#include "foundation/KZUtils.h"

#include <cmath>
#include <ctime>
#include <limits>
#include <numeric>
#include <stdexcept>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/crypto/Guid.h"
#include "engine/data/Numbers.h"
#include "engine/device/Device.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/OuterServices.h"

namespace Kazven {

namespace KZUtils {

namespace {

using engine::Value;

// Real numbers in texts may have thousands separators.
template <class Real>
std::optional<Real> ParseReal(std::string_view text) {
    std::string digits(text);
    auto wholePart = static_cast<std::ptrdiff_t>(std::min(digits.find_first_of(".eE"), digits.size()));
    digits.erase(std::remove(digits.begin(), digits.begin() + wholePart, ','), digits.begin() + wholePart);
    return engine::ParseNumber<Real>(digits);
}

template <class Whole>
Whole WholeFromObject(const Value& value, Whole defaultValue) {
    using Limits = std::numeric_limits<Whole>;
    if (value.IsText()) return engine::ParseNumber<Whole>(value.GetText()).value_or(0);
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
    return engine::ParseNumber<int32_t>(text).value_or(defaultValue);
}
float GetFloatFromString(std::string_view text, float defaultValue) {
    return ParseReal<float>(text).value_or(defaultValue);
}
std::optional<int32_t> ParseInt(std::string_view text) { return engine::ParseNumber<int32_t>(text); }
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
void ShowToast(const std::string& msg, std::function<void()> cb, float delay) {
    ShowToast(msg);
    ExecuteAfterTime(std::move(cb), delay).Detach();
}
void Tell(std::string_view term) { ShowToast(KZLocalization::GetConstString(term)); }
void ShowToastNoAlpha(const std::string& msg) { Outer().ShowToastNoAlpha(msg); }
void Popup(const std::string& msg, bool) { Outer().ShowPopupMessage(msg); }

std::string ErrorText(eERROR_CODE errorCode) {
    const std::string& name = engine::EnumName(errorCode);
    return KZLocalization::ConstFormat("ERROR_NOTICE",
                                       name.empty() ? std::to_string(static_cast<int>(errorCode)) : name);
}
void PopupError(eERROR_CODE errorCode, const std::string& subMsg) {
    std::string text = ErrorText(errorCode);
    Outer().ShowPopupMessage(subMsg.empty() ? text : text + "\n" + subMsg);
}

engine::Task<> ExecuteAfterTime(std::function<void()> task, float delay) {
    co_await engine::Seconds(delay);
    task();
}

int64_t GenerateID() { return engine::Guid::Make().FirstEight(); }

std::vector<std::byte> ToBytes(std::string_view str) {
    std::span bytes = std::as_bytes(std::span(str));
    return {bytes.begin(), bytes.end()};
}
std::string FromBytes(std::span<const std::byte> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

void MakeDescriptionRichValue(std::string& desc, std::string_view colorCode) {
    for (std::string_view place : {"{0}", "{0:P2}", "{0:F2}", "{0:P0}", "{0:F0}", "{0:N0}", "{0:N2}"}) {
        std::string colored = "<color=" + std::string(colorCode) + ">" + std::string(place) + "</color>";
        for (size_t at = 0; (at = desc.find(place, at)) != std::string::npos; at += colored.size())
            desc.replace(at, place.size(), colored);
    }
}

std::string GetUtcTime(engine::DateTime dateTime) {
    std::time_t moment =
        (dateTime - engine::DateTime::FromUnixSeconds(0)).ticks / engine::TimeSpan::TicksPerSecond;
    std::tm local{};
    localtime_r(&moment, &local);
    std::string here = (dateTime + engine::TimeSpan::Of(0, 0, 0, local.tm_gmtoff)).ToText();
    long hours = local.tm_gmtoff / 3600;
    return here + (hours > 0 ? " UTC+" : " UTC-") + std::to_string(std::abs(hours));
}

namespace {

std::vector<int32_t> SplitNumbers(std::string_view text, char separator) {
    std::vector<int32_t> numbers;
    for (const std::string& part : engine::Split(text, separator)) numbers.push_back(GetIntFromString(part));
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

void AdjustCameraPosByScreenRatio(engine::SceneObject& obj) {
    constexpr float FurtherAway = 5;
    engine::Vec2 screen = engine::Get<engine::Device>().Screen;
    float ratio = screen.x / screen.y;
    if (ratio != 4.0f / 3 && ratio != 1.5f) return;
    engine::Vec3 position = obj.GetTransform().Position();
    position.z -= FurtherAway;
    obj.GetTransform().SetPosition(position);
}

engine::OrderedMap<std::string, engine::SceneObject*> MakeDicFromArray(
    std::span<engine::SceneObject* const> array) {
    engine::OrderedMap<std::string, engine::SceneObject*> byName;
    for (engine::SceneObject* object : array) byName.Set(object->Name, object);
    return byName;
}

void Log([[maybe_unused]] std::string_view msg) {
#ifdef SHOW_LOG
    engine::Log::Info("Game", msg);
#endif
}
void Log([[maybe_unused]] std::initializer_list<engine::Value> args) {
#ifdef SHOW_LOG
    std::string line;
    for (const engine::Value& arg : args) line += (line.empty() ? "" : " ") + arg.AsText();
    Log(line);
#endif
}

}  // namespace KZUtils

}  // namespace Kazven
