#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "combatants/units/IStatusUI.h"
#include "combatants/units/MonoStateMachine.h"
#include "engine/math/Vec.h"
#include "engine/motion/Tween.h"
#include "engine/routines/Task.h"
#include "foundation/enums/EBuffEffectType.h"
#include "stats/characters/Character.h"

namespace engine {
class Body;
class Collider;
class Skeleton;
}  // namespace engine

namespace Kazven::Data {
struct SkillInfo;
}

namespace Kazven::Ingame {

class _Buff;
class GameManager;
class ILauncher;
class ISkillLauncher;
class IStatusBar;
class SkillController;

// States of the witch and the pets, by the names of their values.
ENGINE_ENUM(EDragonState, Entry = 0, Wait, Attack, Die, Run, Skill)

// A unit on the battlefield: the witch, a pet, a monster. It shows its record in battle, moves, fires its
// launchers, takes hits and dies. The producers make the units, the game manager steps them.
class CharacterBehaviour : public MonoStateMachine, public IStatusUI {
public:
    // --- set by the template
    float Speed = 1;  // world units a second
    std::string VFXSkill, VFXSkillCast = "Casting";
    engine::Ref<engine::Skeleton> RefSkeleton;
    engine::Ref<engine::Collider> RefCollider;
    engine::Ref<engine::Body> RefRigidBody;
    engine::Ref<SkillController> RefSkillController;
    engine::Ref<Damageable> RefDamageable;
    engine::Ref<engine::SceneObject> RefStatusUIPosition;  // where its bar floats

    // --- while it fights
    engine::Ref<GameManager> RefGameManager;
    std::shared_ptr<Data::Character> CharData;
    Data::StatusRate BuffStatusRate;
    engine::Ref<IStatusBar> CharStatUI;
    std::vector<engine::Ref<ILauncher>> LauncherArray;
    std::vector<engine::Ref<ISkillLauncher>> SkillLauncherArray;
    int VFXSkillHash = 0;
    bool Dead = false, IsMonster = false, isBoss = false;
    bool IsFiring = false;     // its launchers are switched on
    bool IsColliding = false;  // touches another unit
    bool IsMoving = false, IsBlackHoleMoving = false, HasForceMoving = false;

    // --- stats: those of the record, changed by the buffs of this fight
    virtual float Atk() const;
    virtual float Def() const;
    virtual float Hp() const;
    virtual float Recovery() const;
    virtual float Aspd() const;  // factor on the time between shots: lower is faster
    virtual float Cri() const;
    virtual float CriDmg() const;
    virtual float Barrier() const { return 0; }
    float HpRate() const;  // share of the hit points that is left
    virtual ECharType CharType() const;

    Damageable* GetDamageable() const override { return RefDamageable.get(); }
    EAttr Attr() const override;
    ERace Race() const override;
    std::string Name() const override;
    int Lv() const override;
    int ShowLv() const override { return Lv(); }
    bool IsMonsterSide() const override { return IsMonster; }
    bool IsEmptyBuff() const override;
    bool IsDead() const override { return Dead; }

    // --- life
    virtual void InitData(const std::shared_ptr<Data::Character>& data) = 0;
    void InitStatusUI();
    void GiveBackStatusUI();
    // Takes over the values of the record: full hit points and barrier.
    void ApplyData();
    virtual void StartSkill();
    virtual void OnHit(float damage, Damageable& damageable);
    virtual void OnDie(Damageable& damageable);
    void Die();
    // Takes the unit off the field without counting its death.
    virtual void ForceDie();
    virtual void OnHealthSet(Damageable&) {}
    virtual void Revive() {}

    // --- what the game manager steps
    virtual void Act();                  // once every battle second
    virtual void TryUseSkill(float dt);  // once a frame
    virtual void SetFiring(bool isFire);
    void OnStartWave();
    void OnStartStage();

    // --- skills
    virtual void CastSkill(const Data::SkillInfo& skillInfo);
    virtual void FireSkillBullet(const std::shared_ptr<Data::CharacterSkill>& skillInfo);
    virtual void OnFire();  // after each burst of its launchers
    // The unit leans into its shot; `lead`: so many seconds into the swing already.
    void ShowAttack(float lead = 0);
    void HashingSkillVFX();
    bool HaveBuffType(EBuffEffectType type) const;
    virtual void RefreshBuffIcon(const std::shared_ptr<_Buff>& buff);
    virtual void RemoveBuffIcon(const std::shared_ptr<_Buff>& buff);

    // --- movement: one at a time, a new one replaces it
    virtual void SetMove(engine::Vec3 destination, std::function<void()> onComplete = {});
    void SetBlackHoleMove(engine::Vec3 destination, float speed, std::function<void()> onComplete = {});
    void StopBlackHoleMove();
    void StopMove();  // without its callback
    void InitPhysics();

    void ChangeAni(const std::string& aniName, bool loop);
    void ClearBulletPool();
    std::string PrintStatus() const;  // for developers

    void Awake() override;
    void OnDisable() override;
    void OnCollisionEnter(engine::Collider& other) override;
    void OnCollisionExit(engine::Collider& other) override;
    void Describe(engine::Fields& f) override;

protected:
    // Nothing of an earlier life is left: buffs, moves, counts, the flash of a hit.
    void BeginAfresh();
    void HandToSkillLaunchers(const std::shared_ptr<Data::CharacterSkill>& skillInfo);

    bool bCheckBehaviour = true;  // false while a death does not count

private:
    engine::Task<> Flash();
    void EndFlash();
    void Move(engine::Vec3 destination, float speed, std::function<void()> onComplete);

    int mVFXSkillCastHash = 0;
    engine::Routine _flash;
    engine::Tween _move;
    std::vector<engine::Ref<engine::Collider>> touched_;  // of other units
};

}  // namespace Kazven::Ingame
