#include "combatants/units/AttackPatternPlayer.h"

#include "battle/core/FightSeconds.h"
#include "battle/presentation/VFXController.h"
#include "combatants/bullets/Launchers.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/MonsterBehaviour.h"
#include "engine/core/Random.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"
#include "foundation/ConstIngame.h"
#include "foundation/KZUtils.h"
#include "stats/skills/SkillInfo.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(AttackPatternPlayer);

namespace {

template <class Launcher>
std::vector<Launcher*> LaunchersOf(const engine::SceneObject& object) {
    return object.GetComponentsInChildren<Launcher>(true);
}

}  // namespace

void Pattern::Describe(engine::Fields& f) {
    f("name", name)("PatternType", PatternType)("PatternIdx", PatternIdx)("PatternAni", PatternAni);
    f("PatternAniLoop", PatternAniLoop)("RepeatCount", RepeatCount)("WaitTime", WaitTime);
    f("MovePos", MovePos)("MovePosKey", MovePosKey)("MoveSpeed", MoveSpeed)("SkillIdx", SkillIdx);
    f("RandomMovePosKeyArray", RandomMovePosKeyArray)("RandomMoveSpeed", RandomMoveSpeed);
    f("RandomMoveCount", RandomMoveCount);
}
void AttackPatternPlayer::Describe(engine::Fields& f) {
    f("RefMonsterBehaviour", RefMonsterBehaviour)("FireEventName", FireEventName)("Patterns", Patterns);
    f("LauncherTemplates", LauncherTemplates)("SkillLauncherTemplates", SkillLauncherTemplates);
}

void AttackPatternPlayer::StartPattern() {
    StopPattern();
    StartRoutine(DoPatterns());
}
void AttackPatternPlayer::StopPattern() {
    StopAllRoutines();
    if (mCurrentLauncher) SetFireLaunchers(*mCurrentLauncher, false);
    mCurrentLauncher = mCurrentSkillLauncher = nullptr;
    RefMonsterBehaviour->StopMove();
}

// --- the steps

engine::Task<> AttackPatternPlayer::DoPatterns() {
    MonsterBehaviour& boss = *RefMonsterBehaviour;
    co_await WhileItMoves();
    ListenToSkeleton();
    while (!boss.Dead) {
        for (size_t i = 0; i < Patterns.size() && !boss.Dead; ++i) co_await Do(Patterns[i]);
        co_await engine::NextFrame();
    }
}

engine::Task<> AttackPatternPlayer::Do(const Pattern& step) {
    KZUtils::Log(step.name);
    switch (step.PatternType) {
        case EPatternType::None: return engine::Completed();
        case EPatternType::Wait: return Wait(step.WaitTime);
        case EPatternType::Move: return Move(step.MovePosKey, step.MovePos, step.MoveSpeed);
        case EPatternType::Pattern: return Fire(step);
        case EPatternType::Skill: return Cast(step);
        case EPatternType::RandomMove: return MoveAround(step);
    }
    return engine::Completed();
}

engine::Task<> AttackPatternPlayer::Wait(float seconds) { co_await FightSeconds(seconds); }

engine::Task<> AttackPatternPlayer::WhileItMoves() {
    while (RefMonsterBehaviour->IsMoving) co_await engine::NextFrame();
}
engine::Task<> AttackPatternPlayer::Move(std::string key, engine::Vec2 way, float speed) {
    MonsterBehaviour& boss = *RefMonsterBehaviour;
    if (speed > 0) boss.Speed = speed;
    const engine::Vec3* place = ConstIngame::MONSTER_POS_DIC().Find(key);
    engine::Vec3 here = boss.GetTransform().Position();
    boss.SetMove(place ? engine::Vec3{place->x, place->y, 0}
                       : engine::Vec3{here.x + way.x, here.y + way.y, 0});
    co_await WhileItMoves();
}
engine::Task<> AttackPatternPlayer::MoveAround(Pattern step) {
    const auto& keys = step.RandomMovePosKeyArray;
    for (int i = 0; i < step.RandomMoveCount && !keys.empty(); ++i) {
        auto drawn = static_cast<size_t>(engine::Random::Range(0, static_cast<int>(keys.size())));
        co_await Move(keys[drawn], step.MovePos, step.RandomMoveSpeed);
    }
}

// The animation tells when the launchers begin; they end after so many bursts.
engine::Task<> AttackPatternPlayer::Fire(Pattern step) {
    engine::Skeleton& skeleton = *RefMonsterBehaviour->RefSkeleton;
    UseLauncher(step.PatternIdx);
    bool isLong = step.PatternAni == "Loop";
    if (isLong) {
        Play("Loop_Start", "Loop_Idle");
    } else {
        RefMonsterBehaviour->ChangeAni(step.PatternAni, step.PatternAniLoop);
        if (!step.PatternAniLoop) skeleton.Queue("Idle", true);
    }
    mFireCount = 0;
    while (mFireCount < step.RepeatCount) co_await engine::NextFrame();
    if (mCurrentLauncher) {
        mCurrentLauncher->SetActive(false);
        SetFireLaunchers(*mCurrentLauncher, false);
        mCurrentLauncher = nullptr;
    }
    if (isLong)
        Play("Loop_Finish", "Idle");
    else if (step.PatternAniLoop)
        RefMonsterBehaviour->ChangeAni("Idle", true);
}

// Bullets of a skill leave with the event of the animation; any other skill works at once.
engine::Task<> AttackPatternPlayer::Cast(Pattern step) {
    SkillController& skills = *RefMonsterBehaviour->RefSkillController;
    std::shared_ptr<IActiveSkill> skill = skills.GetActiveSkill(step.SkillIdx);
    skills.SetCurActiveSkillIdx(step.SkillIdx);
    if (skill && skill->GetSkillInfo().skillType == ESkillType::bullet)
        UseSkillLauncher(step.SkillIdx, skill->GetCharSkill());
    else
        skills.Run(step.SkillIdx);
    castAnimation_ = step.PatternAni;
    Play(step.PatternAni, "Idle");
    while (!castAnimation_.empty()) co_await engine::NextFrame();
    mCurrentSkillLauncher = nullptr;
}

void AttackPatternPlayer::Play(const std::string& once, const std::string& then) {
    RefMonsterBehaviour->ChangeAni(once, false);
    RefMonsterBehaviour->RefSkeleton->Queue(then, true);
}

// --- what the skeleton tells

// Each spawn shows its skeleton anew, without listeners.
void AttackPatternPlayer::ListenToSkeleton() {
    engine::Skeleton& skeleton = *RefMonsterBehaviour->RefSkeleton;
    skeleton.OnEvent.Remove(eventListener_);
    skeleton.OnComplete.Remove(endListener_);
    eventListener_ = skeleton.OnEvent.Add(*this, &AttackPatternPlayer::OnSkeletonEvent);
    endListener_ = skeleton.OnComplete.Add(*this, &AttackPatternPlayer::SkillAnimComplete);
}
void AttackPatternPlayer::OnSkeletonEvent(const engine::SkeletonEvent& event) {
    if (event.Name != FireEventName) return;
    if (mCurrentLauncher) {
        SetFireLaunchers(*mCurrentLauncher, true);
    } else if (mCurrentSkillLauncher) {
        for (ISkillLauncher* launcher : LaunchersOf<ISkillLauncher>(*mCurrentSkillLauncher))
            launcher->StartFire();
        castAnimation_.clear();
    }
}
void AttackPatternPlayer::SkillAnimComplete(const std::string& animation) {
    if (animation == castAnimation_) castAnimation_.clear();
}

// --- launchers

engine::SceneObject* AttackPatternPlayer::Make(const Templates& templates, Made& made, int idx) {
    if (auto known = made.find(idx); known != made.end()) {
        known->second->SetActive(true);
        return known->second.get();
    }
    auto place = static_cast<size_t>(idx);
    if (place >= templates.size() || !templates[place]) return nullptr;
    engine::SceneObject& object = engine::Instantiate(*templates[place], &Owner());
    made[idx] = object;
    return &object;
}
void AttackPatternPlayer::LoadEffects(const ILauncherInfo& launcher) {
    VFXController* effects = VFXController::Existing();
    if (!effects) return;
    for (const std::string& name : launcher.AllEffectNames())
        effects->PoolingCharacterVFX(*RefMonsterBehaviour, name);
}
void AttackPatternPlayer::UseLauncher(int idx) {
    bool isNew = !mPatternLauncerDic.contains(idx);
    mCurrentLauncher = Make(LauncherTemplates, mPatternLauncerDic, idx);
    if (!mCurrentLauncher || !isNew) return;
    for (ILauncher* launcher : LaunchersOf<ILauncher>(*mCurrentLauncher)) {
        launcher->SetOwner(*RefMonsterBehaviour);
        LoadEffects(*launcher);
        launcher->ImportVfxHash();
    }
}
void AttackPatternPlayer::UseSkillLauncher(int idx, const std::shared_ptr<Data::CharacterSkill>& skill) {
    bool isNew = !mPatternSkillLauncerDic.contains(idx);
    mCurrentSkillLauncher = Make(SkillLauncherTemplates, mPatternSkillLauncerDic, idx);
    if (!mCurrentSkillLauncher) return;
    for (ISkillLauncher* launcher : LaunchersOf<ISkillLauncher>(*mCurrentSkillLauncher)) {
        launcher->RefSkillInfo = skill;
        if (!isNew) continue;
        launcher->SetOwner(*RefMonsterBehaviour);
        LoadEffects(*launcher);
        launcher->ImportVfxHash();
    }
}

// Only the bursts of the first one count.
void AttackPatternPlayer::SetFireLaunchers(engine::SceneObject& object, bool b) {
    std::vector<ILauncher*> launchers = LaunchersOf<ILauncher>(object);
    if (!launchers.empty()) launchers.front()->FireCb = [this] { ++mFireCount; };
    for (ILauncher* launcher : launchers) launcher->SetFireState(b);
}

void AttackPatternPlayer::BulletClear() {
    for (const auto& [idx, object] : mPatternLauncerDic) {
        for (ILauncher* launcher : LaunchersOf<ILauncher>(*object)) launcher->ClearBulletPool();
        engine::Destroy(object);
    }
    for (const auto& [idx, object] : mPatternSkillLauncerDic) {
        for (ISkillLauncher* launcher : LaunchersOf<ISkillLauncher>(*object)) launcher->ClearPool();
        engine::Destroy(object);
    }
    mPatternLauncerDic.clear();
    mPatternSkillLauncerDic.clear();
}

}  // namespace Kazven::Ingame
