#pragma once

#include "combatants/units/CharacterBehaviour.h"
#include "combatants/units/MonsterPool.h"
#include "engine/routines/Callback.h"
#include "engine/routines/Event.h"
#include "engine/skeleton/SkeletonData.h"

namespace Kazven::Data {
class Monster;
struct MonsterInfo;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

class AttackPatternPlayer;
class BulletPool;

// A monster or boss. Its object comes from a pool and begins afresh with every spawn.
class MonsterBehaviour final : public CharacterBehaviour {
public:
    // --- set by the template
    bool Boss = false;
    engine::Ref<AttackPatternPlayer> RefPatternPlayer;
    engine::Ref<engine::Skeleton> RefVFXDying;  // plays over a boss that falls

    // Died of its hit points.
    engine::Event<MonsterBehaviour&> OnDieEvent;
    // Leaves the field, for whatever reason; of this spawn only.
    engine::Callback<void(MonsterBehaviour&)> DyingCB;
    std::weak_ptr<MonsterPoolObject> PoolObject;
    bool IsAppearEnd = false;          // stands in its place
    engine::Callback<void()> mFireCb;  // the moment of the shot in "Attack"

    std::shared_ptr<Data::Monster> MonsterData() const;
    int ShowLv() const override;
    float ColliderHeight() const;  // of its capsule

    void InitState() override {}
    void InitData(const std::shared_ptr<Data::Character>& data) override;
    // A new record of that row, at the level of the current stage.
    void InitData(const Data::MonsterInfo& monsterInfo);
    void PrepareSkill();
    bool InitSkeleton(const engine::SkeletonAsset& data, bool useSkin);
    void SetBulletPool(BulletPool* pool);
    // "Attack" tells by its event when the shot leaves. Bosses attack by their patterns.
    void AttackAnimation();
    // After a moment of its own: monsters that come together must not shoot together.
    void BeginFiring();
    void SetFiring(bool isFire) override;
    void TryUseSkill(float dt) override;
    void FireSkillBullet(const std::shared_ptr<Data::CharacterSkill>& skillInfo) override;
    void OnDie(Damageable& damageable) override;
    void RefreshBuffIcon(const std::shared_ptr<_Buff>& buff) override;
    void RemoveBuffIcon(const std::shared_ptr<_Buff>& buff) override;

    void OnLanded();  // a boss hits the ground

    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> FireLater(float seconds);
    void OnSkeletonEvent(const engine::SkeletonEvent& event);
    void CountDeath() const;
    // Shows the death and gives the object back.
    engine::Task<> Dying(bool isCounted);
    engine::Task<> BossDying(bool isCounted);
    void ReturnToPool();

    engine::Routine _firstShot;
};

}  // namespace Kazven::Ingame
