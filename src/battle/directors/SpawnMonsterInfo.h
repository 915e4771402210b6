#pragma once

#include <string>
#include <vector>

#include "engine/data/Value.h"
#include "engine/math/Vec.h"

namespace Kazven::Ingame {

// Which monster comes onto the field, where and how.
struct SpawnMonsterInfo {
    int monsterIdx = 0;
    std::string appearType;         // "Basic": walks in; "Appear": shows up in its place
    engine::Vec3 startPos, endPos;  // where it is made, and its place
    std::string pathKey = "x";
    float delay = 0;  // seconds of the wave
    float speed = 0;  // of walking in
    int groupIdx = 0;

    SpawnMonsterInfo() = default;
    // Shows up in that place of the battlefield.
    SpawnMonsterInfo(int monsterId, const std::string& place, int group);
    // Walks in to that place. Throws for one that has no way in.
    void ParseMove(int monsterId, const std::string& place, int group);
    bool IsSpawnable(float time, int spawnGroupIdx) const {
        return time >= delay && spawnGroupIdx >= groupIdx;
    }
};

// A wave script of main stages and towers: for each wave its texts of places.
struct WaveInfo {
    std::vector<std::vector<std::string>> Groups;
    // Throws when the script is none.
    explicit WaveInfo(const engine::Value& json);
};

}  // namespace Kazven::Ingame
