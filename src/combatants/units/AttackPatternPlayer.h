#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Event.h"
#include "engine/routines/Task.h"

namespace engine {
struct SkeletonEvent;
}

namespace Kazven::Data {
class CharacterSkill;
}

namespace Kazven::Ingame {

class ILauncherInfo;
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

private:
    using Templates = std::vector<engine::Ref<engine::SceneObject>>;
    using Made = std::map<int, engine::Ref<engine::SceneObject>>;

    engine::Task<> DoPatterns();
    engine::Task<> Do(const Pattern& step);
    static engine::Task<> Wait(float seconds);
    engine::Task<> Move(std::string key, engine::Vec2 way, float speed);
    engine::Task<> MoveAround(Pattern step);
    engine::Task<> Fire(Pattern step);
    engine::Task<> Cast(Pattern step);
    engine::Task<> WhileItMoves();
    void Play(const std::string& once, const std::string& then);

    void ListenToSkeleton();
    void OnSkeletonEvent(const engine::SkeletonEvent& event);
    void SkillAnimComplete(const std::string& animation);

    engine::SceneObject* Make(const Templates& templates, Made& made, int idx);
    void LoadEffects(const ILauncherInfo& launcher);
    void UseLauncher(int idx);
    void UseSkillLauncher(int idx, const std::shared_ptr<Data::CharacterSkill>& skill);
    void SetFireLaunchers(engine::SceneObject& object, bool b);

    engine::Ref<engine::SceneObject> mCurrentLauncher, mCurrentSkillLauncher;
    Made mPatternLauncerDic, mPatternSkillLauncerDic;  // by the place of their template
    int mFireCount = 0;                                // bursts of the present step
    std::string castAnimation_;                        // of the skill that is being cast; empty: none
    engine::Event<const engine::SkeletonEvent&>::Id eventListener_ = 0;
    engine::Event<const std::string&>::Id endListener_ = 0;
};

}  // namespace Kazven::Ingame
