#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "foundation/Singleton.h"
#include "foundation/enums/EContents.h"

namespace Kazven::Ingame {

class CharacterProducer;

// The hub of play: what waits to be shown to the player, when the state is saved, who is on the field.
class GameManager : public Singleton<GameManager> {
public:
    // Marks a moment after which the state is worth saving. The periodic save carries the change.
    static void ForceSave() {}
    // Saves at once and tells whether the state was stored.
    static void ForceSave2(std::function<void(bool saved)> done = {});

    // Shown one after the other when the player is free to look.
    struct QueuedPopup {
        std::string message;                // a message, or
        std::vector<Data::Reward> rewards;  // what was gained
        int count = 0;                      // how many were bought; 0: not a purchase of several
    };
    static void AddPurchaseCallBack(std::vector<Data::Reward> rewards, int count = 0);
    static void AddMessageCallback(std::string message);
    // A screen that opens as soon as nothing else is open; each at most once.
    static void AddReserveUI(EContents contents);

    std::deque<QueuedPopup> Popups;
    std::deque<EContents> ReservedUI;

    // Nothing outside of battles.
    CharacterProducer* RefCharacterProducer = nullptr;
    static void CalcCharacterTCoolAll();

    // Battle time runs this much faster than real time; 0 while the fight is paused.
    float GameSpeed = 1.2f;

    // The player leaves the program, and comes back: time away is rewarded.
    static void OnPause() {}
    static void OnResume();
};

}  // namespace Kazven::Ingame

namespace Kazven {
using Ingame::GameManager;
}
