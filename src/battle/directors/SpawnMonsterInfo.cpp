#include "battle/directors/SpawnMonsterInfo.h"

#include <stdexcept>

#include "foundation/ConstIngame.h"

namespace Kazven::Ingame {

namespace {

constexpr float WalkingSpeed = 44;  // world units a second

engine::Vec3 PlaceOf(const std::string& key) {
    const engine::Vec3* place = ConstIngame::MONSTER_POS_DIC().Find(key);
    return place ? *place : engine::Vec3();
}

}  // namespace

SpawnMonsterInfo::SpawnMonsterInfo(int monsterId, const std::string& place, int group)
    : monsterIdx(monsterId),
      appearType("Appear"),
      startPos(PlaceOf(place)),
      endPos(startPos),
      groupIdx(group) {}

void SpawnMonsterInfo::ParseMove(int monsterId, const std::string& place, int group) {
    const std::string* entry = ConstIngame::MONSTER_START_POS_DIC().Find(place);
    if (!entry) throw std::runtime_error("no monster can walk to the place '" + place + "'");
    *this = SpawnMonsterInfo(monsterId, place, group);
    appearType = "Basic";
    startPos = PlaceOf(*entry);
    speed = WalkingSpeed;
}

WaveInfo::WaveInfo(const engine::Value& json) {
    if (!json["Groups"].IsList()) throw std::runtime_error("a wave script without groups");
    for (const engine::Value& wave : json["Groups"].GetList()) {
        auto& places = Groups.emplace_back();
        for (const engine::Value& entry : wave["Group"].GetList()) places.push_back(entry.AsText());
    }
}

}  // namespace Kazven::Ingame
