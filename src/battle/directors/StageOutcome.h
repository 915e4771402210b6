#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/Reward.h"

namespace Kazven::Data {
struct GoldDungeonRankInfo;
}

namespace Kazven::Ingame {

class kzGameDirector;

// How a stage has ended, for the screen that shows it.
struct StageOutcome {
    std::vector<Data::Reward> rewards;
    const Data::GoldDungeonRankInfo* rank = nullptr;  // gold dungeon
    int kills = 0;
    double damage = 0;  // time attack
    std::string error;  // why a fight is lost, or why it does not count
};

// A result or failure screen. Its player's choice, or its closing by itself, goes back to the director.
class IStageOutcomeScreen {
public:
    virtual ~IStageOutcomeScreen() = default;
    virtual void SetData(std::shared_ptr<kzGameDirector> director, const StageOutcome& outcome) = 0;
};

}  // namespace Kazven::Ingame
