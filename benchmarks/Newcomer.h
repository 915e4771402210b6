#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/data/Enum.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EContents.h"
#include "foundation/enums/EEquipmentType.h"
#include "foundation/enums/EStageType.h"
#include "support/Game.h"

namespace Kazven {
class kzTutoBase;
}
namespace Kazven::Ingame {
struct StageStart;
}

// How somebody plays who has just found the game.
enum class Habit {
    Obeys,         // does what guide, tours and advice say, and nothing else
    GrowsAtTimes,  // also spends what he has every few minutes
    Diligent,      // every half minute, and looks into every dungeon
};

// A player of the whole game, without a display. He needs time to read and to press. Prints when his stages fall, when
// the guide leads on and when tours begin.
class Newcomer {
public:
    Newcomer(Habit habit, uint64_t luck);
    void Play(int minutes);
    int Stage() const;
    double LongestGoal() const { return longestGoal_; }  // of the guide, in seconds; stages don't count

private:
    using Action = std::function<void()>;

    // --- time passes: tours are followed, popups read and closed
    void Pass(double seconds);
    void FollowTour(Kazven::kzTutoBase& tour);
    void CloseScreens();
    void Report();
    bool MayOpenMenus() const;
    // On the screen of a content, if it is open to him. What is pressed there comes after a look at it.
    void Visit(Kazven::EContents contents, const Action& action);
    void Press(int times = 1) { Pass(0.3 * times); }

    // --- what he is told
    void FollowGuide();
    void Do(Kazven::EBehaviour what, int missing);
    void TakeAdvice();

    // --- what can be done for the party
    void Train(int levels);
    void SpendGold();
    void Merge(Kazven::EEquipmentType type);
    void TendEquipment(Kazven::EEquipmentType type);  // merges, wears the best and strengthens it
    void Strengthen(Kazven::EEquipmentType type, int levels);
    void Summon(Kazven::EContents contents, int atLeast);
    void RaisePets(int levels);
    void FillTeam();
    void PromotePets();
    void GrowPets(int levels);
    void TendLab();
    void Stepup();
    void Fight(Kazven::EStageType type);
    void SendExpeditions();
    void GrowEverything();
    void UseTickets();

    Habit habit_;
    Game game_;
    double now_ = 0;  // seconds since play began
    double asksAgainAt_ = 0, grownAt_ = 0, lostAt_ = -1, triedAt_ = -1e9, sentAt_ = 0;
    std::map<Kazven::EStageType, double> fightsAgainAt_;
    int stage_ = 0, goal_ = -1, lost_ = 0;
    Kazven::EBehaviour goalKind_{};
    double goalAt_ = 0, longestGoal_ = 0;
    bool isOnTour_ = false;
    double touredAt_ = 0;
};
