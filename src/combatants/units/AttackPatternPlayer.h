#pragma once

#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace Kazven::Ingame {

class MonsterBehaviour;

ENGINE_ENUM(EPatternType, None = 0, Wait, Move, Pattern, Skill, RandomMove)

// One step of what a boss does.
struct Pattern {
    std::string name;
    EPatternType PatternType = EPatternType::None;
    int PatternIdx = 0;      // of its launchers
    std::string PatternAni;  // "Loop": start, loop and end of a long one
    bool PatternAniLoop = false;
    int RepeatCount = 0;     // bursts
    float WaitTime = 0;      // seconds
    engine::Vec2 MovePos;    // from where it stands
    std::string MovePosKey;  // or a place of the battlefield
    float MoveSpeed = 0;     // 0: as fast as before
    int SkillIdx = 0;
    std::vector<std::string> RandomMovePosKeyArray;
    float RandomMoveSpeed = 0;
    int RandomMoveCount = 0;

    void Describe(engine::Fields& f);
};

// Plays a boss's steps, over and over, until it dies.
class AttackPatternPlayer final : public engine::Component {
public:
    engine::Ref<MonsterBehaviour> RefMonsterBehaviour;
    std::string FireEventName;
    std::vector<Pattern> Patterns;
    std::vector<engine::Ref<engine::SceneObject>> LauncherTemplates, SkillLauncherTemplates;

    void StartPattern();
    void StopPattern();
    void BulletClear();

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Ingame
