#pragma once

#include <ctime>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/App.h"
#include "engine/math/Vec.h"

namespace engine {

// The machine the game runs on. What it tells stands in plain fields: in headless runs they hold the same
// everywhere and a test may change them.
class Device final : public Service {
public:
    Device();

    std::string Identifier;  // of this installation: made at its first start, kept in the data folder
    std::string AppVersion = "1.0.0";  // of the running program
    std::string BuildGuid;             // tells the builds of one version apart
    std::string Model = "Computer";    // as its maker calls it
    std::string System = "Linux";      // with its version and the kind of processor
    std::string Language = "ko";       // "ko", "ja", "en" …; Chinese with its script: "zh-Hans", "zh-Hant"
    Vec2 Screen;                       // pixels of the window
    Rect SafeArea;                     // of them, free of notches; from the lower left corner
    float Battery = 1;                 // 0 to 1; -1 when the machine has none
    bool Charging = false;
    bool NetworkReachable = true;  // services on this machine always are
    int FrameRate = 60;            // frames a second that the player wants

    // By the device's own clock and calendar.
    static std::tm LocalTime();
    static int DayOfMonth() { return LocalTime().tm_mday; }  // 1 to 31

    std::string Clipboard() const;
    void SetClipboard(const std::string& text);
    // Opens a web page in the player's browser. Addresses other than http and https are refused.
    bool OpenPage(const std::string& url);
    void KeepAwake(bool on);  // the screen neither dims nor sleeps

    std::vector<std::string> OpenedPages;  // in this run

    void BeginFrame() override;

private:
    void ReadScreen();
    void ReadBattery();

    std::string clipboard_;
    Vec2 windowPixels_;
    double readBatteryAt_ = 0;
};

}  // namespace engine
