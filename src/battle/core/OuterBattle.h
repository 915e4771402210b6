#pragma once

#include <functional>

#include "engine/core/App.h"
#include "engine/routines/Callback.h"
#include "foundation/enums/EContents.h"

namespace Kazven {

// What only the fight says to screens, guide and tours, and asks of them. startup/ConnectFloors.cpp fills it in; until
// then nobody guides.
struct OuterBattle final : engine::Service {
    std::function<bool()> IsPlayingDialogue = [] { return false; };      // the fight waits
    std::function<bool()> IsPlayingContentsTuto = [] { return false; };  // nothing else may open
    engine::Callback<void()> StartTutorial;                              // play begins
    engine::Callback<void()> InitAchiveFloating;                         // so does a day
    engine::Callback<void(bool shown)> SetActiveFloatingBtn;             // the buttons over the battle
    engine::Callback<void(EContents)> OpenContents;                      // unless it is locked
    // Asks for the name of a new player; false when nothing can open now.
    std::function<bool(std::function<void()> named)> AskForName = [](const auto&) { return false; };
};

}  // namespace Kazven
