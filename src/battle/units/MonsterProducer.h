#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/directors/SpawnMonsterInfo.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Callback.h"
#include "engine/routines/Task.h"
#include "engine/skeleton/SkeletonData.h"

namespace Kazven::Data {
struct MonsterInfo;
}

namespace Kazven::Ingame {

class _Buff;
class BulletPool;
class CharacterBehaviour;
class GameManager;
class MonsterBehaviour;
class MonsterPool;

// Makes the monsters that directors ask for, out of pools, and knows those on the field.
class MonsterProducer final : public engine::Component {
public:
    using DyingCallback = engine::Callback<void(MonsterBehaviour&)>;  // leaves the field, for whatever reason

    engine::Ref<engine::SceneObject> MonsterGround;  // below which they stand
    engine::Ref<BulletPool> CommonBulletPool;        // of all ordinary monsters
    engine::Ref<engine::SceneObject> MonsterCommonPrefab;
    engine::Ref<GameManager> RefGameManager;

    std::vector<engine::Ref<CharacterBehaviour>> MonsterBhList, SpecialMonsterBhList;
    std::map<std::string, engine::SkeletonAsset> MonsterSkeletonDic;  // by art code

    engine::Task<> PoolingMonster();  // at the start of play
    bool checkExistPool(const std::string& code) const { return mMonsterPoolDic.contains(code); }
    // Fails when there is no such template.
    engine::Task<> PrePoolingMonster(std::string code);

    // False when nothing was made: the boss has no pool, or the skeleton is missing.
    bool MakeMonster(const SpawnMonsterInfo& info, DyingCallback dyingCb = {});
    bool MakeSpecialBoss(const SpawnMonsterInfo& info);
    bool MakeTowerMonster(const SpawnMonsterInfo& info, DyingCallback dyingCb = {});
    // `hpRate` is added to the factor on its hit points.
    bool MakeGoldDungeonMonster(int monsterId, engine::Vec3 startPos, float hpRate, DyingCallback dyingCb);

    void RemoveMonster(MonsterBehaviour& unit);
    void RemoveSpecialMonster(MonsterBehaviour& unit);
    // Seconds that the deaths take.
    float ClearMonsterAll();
    void ClearSepcialMonsterAll();
    void ClearTimeAttackMonsterAll();
    void ClearCopyBuff() { m_listTimeAttackBossBuff.clear(); }
    bool Empty() const { return MonsterBhList.empty(); }

    void Describe(engine::Fields& f) override;

private:
    using UnitList = std::vector<engine::Ref<CharacterBehaviour>>;
    // In what the kinds of monsters differ while they are made.
    struct Making;

    void MakePool(const std::string& entryName, engine::SceneObject& prefab, int initCount);
    MonsterBehaviour* Make(int monsterId, engine::Vec3 place, const Making& how, DyingCallback dyingCb);
    void Enter(MonsterBehaviour& unit, const SpawnMonsterInfo& info);
    void Arrive(MonsterBehaviour& unit);
    void TellParty(MonsterBehaviour& newcomer) const;
    void ShowAppearance(engine::Vec3 place);
    void GrantKill() const;
    void DropEventItems(const MonsterBehaviour& unit) const;

    std::map<std::string, engine::Ref<MonsterPool>> mMonsterPoolDic;
    std::vector<std::shared_ptr<_Buff>> m_listTimeAttackBossBuff;
};

}  // namespace Kazven::Ingame
