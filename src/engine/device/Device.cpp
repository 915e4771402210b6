#include "engine/device/Device.h"

#include <SDL.h>
#include <sys/utsname.h>

#include <ctime>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/crypto/Guid.h"
#include "engine/data/Numbers.h"
#include "engine/draw/Window.h"

namespace engine {

namespace {

bool HasWindow() { return App::Current().Options().mode == ShowMode::Window; }

// The player's first language, with the script of Chinese, which the system tells by country.
std::string SystemLanguage() {
    SDL_Locale* locales = SDL_GetPreferredLocales();
    if (!locales || !locales->language) {
        SDL_free(locales);
        return "en";
    }
    std::string language = locales->language, country = locales->country ? locales->country : "";
    SDL_free(locales);
    if (language != "zh") return language;
    if (country == "TW" || country == "HK" || country == "MO") return "zh-Hant";
    return country == "CN" || country == "SG" ? "zh-Hans" : "zh";
}

}  // namespace

Device::Device() {
    const AppOptions& options = App::Current().Options();
    ReadScreen();
    BuildGuid = BUILD_GUID;

    auto file = options.data / "device";
    if (auto known = options.data.empty() ? std::nullopt : ReadFile(file)) Identifier = *known;
    if (Identifier.empty()) {
        Identifier = Guid::Make().Text();
        if (!options.data.empty()) WriteFileSafely(file, Identifier);
    }
    if (!HasWindow()) return;
    if (auto model = ReadFile("/sys/class/dmi/id/product_name")) Model = Trimmed(*model);
    if (utsname system; uname(&system) == 0)
        System = std::string(system.sysname) + " " + system.release + " " + system.machine;
    Language = SystemLanguage();
    ReadBattery();
}

void Device::BeginFrame() {
    ReadScreen();
    if (HasWindow() && Time::RealSinceStart() >= readBatteryAt_) ReadBattery();
}

void Device::ReadBattery() {
    constexpr double Pause = 10;  // seconds
    readBatteryAt_ = Time::RealSinceStart() + Pause;
    int percent = -1;
    SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
    Battery = percent < 0 ? -1 : static_cast<float>(percent) / 100;
    Charging = state == SDL_POWERSTATE_CHARGING || state == SDL_POWERSTATE_CHARGED;
}

void Device::ReadScreen() {
    Vec2 pixels = Get<Window>().PixelSize();
    if (windowPixels_ == pixels) return;
    windowPixels_ = Screen = pixels;
    SafeArea = {{}, pixels};
}

std::string Device::Clipboard() const {
    if (!HasWindow()) return clipboard_;
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void Device::SetClipboard(const std::string& text) {
    clipboard_ = text;
    if (HasWindow()) SDL_SetClipboardText(text.c_str());
}

std::tm Device::LocalTime() {
    std::time_t now = std::time(nullptr);
    std::tm local{};
    return *localtime_r(&now, &local);
}

bool Device::OpenPage(const std::string& url) {
    if (!url.starts_with("https://") && !url.starts_with("http://")) {
        Log::Warn("Device", "only web pages are opened");
        return false;
    }
    OpenedPages.push_back(url);
    if (!HasWindow() || SDL_OpenURL(url.c_str()) == 0) return true;
    Log::Warn("Device", std::string("the page cannot be opened: ") + SDL_GetError());
    return false;
}

void Device::KeepAwake(bool on) {
    if (!HasWindow()) return;
    if (on)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

}  // namespace engine
