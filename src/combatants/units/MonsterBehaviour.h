#pragma once

#include "combatants/units/CharacterBehaviour.h"
#include "engine/routines/Event.h"
#include "engine/skeleton/SkeletonData.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Data {
class Monster;
struct MonsterInfo;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

class AttackPatternPlayer;
class BulletPool;
class MonsterPoolObject;

// A monster or boss. Its object comes from a pool and begins afresh with every spawn.
class MonsterBehaviour final : public CharacterBehaviour {
public:
    // --- set by the template
    bool Boss = false;
    engine::Ref<AttackPatternPlayer> RefPatternPlayer;
    engine::Ref<engine::Skeleton> RefVFXDying;

    // Died of its hit points.
    engine::Event<MonsterBehaviour&> OnDieEvent;
    // Leaves the field, for whatever reason; of this spawn only.
    std::function<void(MonsterBehaviour&)> DyingCB;
    std::weak_ptr<MonsterPoolObject> PoolObject;
    bool IsAppearEnd = false;       // stands in its place
    std::function<void()> mFireCb;  // the moment of the shot in "Attack"

    std::shared_ptr<Data::Monster> MonsterData() const;
    int ShowLv() const override;
    float ColliderHeight() const;  // of its capsule

    void InitState() override {}
    void InitData(const std::shared_ptr<Data::Character>& data) override;
    // A new record of that row, at the level of the current stage.
    void InitData(const Data::MonsterInfo& monsterInfo);
    void PrepareSkill(int difficulty);
    bool InitSkeleton(const engine::SkeletonAsset& data, bool useSkin);
    void SetBulletPool(BulletPool* pool);
    void AttackAnimation();
    void TryUseSkill(float dt) override;
    void FireSkillBullet(const std::shared_ptr<Data::CharacterSkill>& skillInfo) override;
    void OnDie(Damageable& damageable) override;
    void RefreshBuffIcon(const std::shared_ptr<_Buff>& buff) override;
    void RemoveBuffIcon(const std::shared_ptr<_Buff>& buff) override;

    void Describe(engine::Fields& f) override;

private:
    void Dying();
    void ReturnToPool();
};

class MonsterPool final : public Core::ObjectPool<MonsterPool, MonsterPoolObject, engine::Vec3> {};

class MonsterPoolObject final : public Core::PoolObject<MonsterPool, MonsterPoolObject, engine::Vec3> {
public:
    engine::Ref<MonsterBehaviour> monsterBh;
    bool First = true;  // has never been used

    void WakeUp(const engine::Vec3& position) override;
    void Sleep() override;

protected:
    void SetReferences() override;
};

}  // namespace Kazven::Ingame
