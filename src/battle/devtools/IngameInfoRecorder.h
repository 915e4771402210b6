#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/Object.h"
#include "foundation/Singleton.h"
#include "foundation/enums/EBuffEffectType.h"

namespace Kazven::Ingame {

class CharacterBehaviour;

ENGINE_ENUM(EIngameInfo, NormalDamage, SkillDamage, TakenDamage, Heal)

// Running totals of one unit.
struct CumsIngameInfoUnit {
    engine::Ref<CharacterBehaviour> CharBh;
    engine::OrderedMap<EIngameInfo, float> Totals;
    engine::OrderedMap<EBuffEffectType, int> BuffDic;
};

// One hit, as developers read it.
struct DamageInfo {
    std::string info, attackerName, attackerBuffInfo, attackerStatus, defenderName, defenderBuffInfo,
        defenderStatus;
    float finalDamage = 0;
};

// Looks closer at a fight than the damage meter, for developers: a log of the last hits, totals, damage a
// second, and switches.
class IngameInfoRecorder : public Singleton<IngameInfoRecorder> {
public:
    static constexpr size_t mCapacity = 100;
    std::vector<DamageInfo> DamageInfoList;  // begins anew when it is full

    void InitializeIngameAnalyserRecorder(const std::vector<engine::Ref<CharacterBehaviour>>& units);
    void RecordIngameAnalyserDamage(EIngameInfo type, const CharacterBehaviour& unit, float value);
    void RecordIngameAnalyserBuff(const CharacterBehaviour& unit, EBuffEffectType buffType, int value);
    float GetTotalInfo(EIngameInfo type) const;
    float GetTotalBuffInfo(EBuffEffectType buffType) const;
    const CumsIngameInfoUnit* GetCumsIngameInfo(int id) const;

    void RecordDPS(float damage);
    float GetDPS();  // of the last battle second

    void RecordDamageInfo(DamageInfo entry);

    bool ChangeDamage() const { return bchangedamage; }
    bool ChangeDamageMonster() const { return bchangedamageMonster; }
    bool ShowBulletCollider() const { return bShowBulletCollider; }
    bool ShowCharacterCollider() const { return bShowCharacterCollider; }
    bool StopLabTime() const { return bStopLabTime; }
    bool ShowMonsterRealLv() const { return bShowMonsterRealLv; }
    void ToggleChangeDamage() { bchangedamage = !bchangedamage; }
    void ToggleChangeDamageMonster() { bchangedamageMonster = !bchangedamageMonster; }
    void ToggleShowBulletCollier() { bShowBulletCollider = !bShowBulletCollider; }
    void ToggleShowCharacterCollier() { bShowCharacterCollider = !bShowCharacterCollider; }
    void ToggleStopLabTime() { bStopLabTime = !bStopLabTime; }
    void ToggleMonsterRealLv() { bShowMonsterRealLv = !bShowMonsterRealLv; }

private:
    struct DPSUnit {
        double damagedAt;
        float damage;
    };

    CumsIngameInfoUnit* Find(const CharacterBehaviour& unit);

    std::vector<CumsIngameInfoUnit> CumsIngameInfoDic;
    std::deque<DPSUnit> mDPSUnitList;  // the oldest first
    bool bchangedamage = false, bchangedamageMonster = false, bShowBulletCollider = false,
         bShowCharacterCollider = false, bStopLabTime = false, bShowMonsterRealLv = false;
};

}  // namespace Kazven::Ingame
