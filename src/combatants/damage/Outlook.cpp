#include "combatants/damage/Outlook.h"

#include <algorithm>

#include "combatants/damage/HitRules.h"
#include "data/stages/StageRecords.h"
#include "data/stages/StagesData.h"
#include "foundation/Const.h"
#include "stats/GlobalBuffManager.h"
#include "stats/decks/Deck.h"
#include "stats/monsters/MonstersData.h"
#include "stats/pets/Pet.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Ingame {

using namespace Data;

namespace {

// Measured in fights of parties that have grown for ten minutes to four months.
constexpr float GoodUntil = 0.6f, OpenUntil = 1.4f;  // of the time that there is
constexpr float CrowdDelay = 1.3f;  // monsters walk in, and the last shot at each is too strong
constexpr float BossBlowSeconds = 2, CrowdBlowSeconds = 1;  // between two that hit the witch
constexpr float MostFelled = 1.25f;  // by each of the party in a second, however strong

struct Foe {
    float life = 0, attack = 0;
};

// The boss, or one of the crowd.
Foe FoeOf(const StageInfo& stage) {
    const MonstersData& monsters = *MonstersData::Instance();
    std::vector<int> ids{stage.boss};
    if (stage.boss == 0) ids = StagesData::Instance()->GetStageGroupInfo(stage.group_id)->monsterIds;
    Foe average;
    for (int id : ids) {
        Monster monster(monsters.FindTableInfo(id), stage);
        average.life += monster.Stat.Hp / static_cast<float>(ids.size());
        average.attack += monster.Stat.Atk / static_cast<float>(ids.size());
    }
    return average;
}

// Everybody hits about once a second. What a foe of so much life doesn't need hurts no other.
float DamagePerSecond(const Witch& witch, const Deck& team, float courage, float life) {
    float strength = courage * (1 + std::min(witch.Stat.Cri, 1.0f) * (CriticalBase - 1 + witch.Stat.CriDmg));
    auto damage = [&](float attack) { return std::min(attack * strength, life * MostFelled); };
    float sum = damage(witch.Stat.Atk);
    for (const auto& pet : team.GetUsedPetList()) sum += damage(pet->Stat.Atk);
    return sum;
}
float BossFactor() {
    const GlobalBuffManager& account = *GlobalBuffManager::Instance();
    return 1 + std::max(account.PotentialStatus[EStatType::BossDmg], 0.0f) +
           std::max(account.BuffStatusRate.Boss_Dmg, 0.0f);
}

}  // namespace

EOutlook OutlookOf(const StageInfo& stage, const Deck& team) {
    const Witch& witch = *WitchsData::Instance()->CurrentWitch();
    const auto* floor = dynamic_cast<const TowerStageInfo*>(&stage);
    int defeats = floor ? StagesData::Instance()->towerSaveData->buffStack : 0;
    float courage = 1 + static_cast<float>(defeats) * Const::TOWER_BUFF_VALUE;
    bool isBoss = stage.boss != 0;

    Foe foe = FoeOf(stage);
    float blows = witch.Stat.Hp * courage / (foe.attack * PassesDefence(witch.Stat.Def * courage));
    float lasts = isBoss ? (blows + 1) * BossBlowSeconds : blows * CrowdBlowSeconds;  // he has to come first
    float needs = 0, has = std::min(lasts, stage.limitTime);
    if (floor && floor->eClearType == ETowerClearType::Time_Survival) {
        needs = stage.limitTime;
        has = lasts;
    } else {
        float life = isBoss ? foe.life / BossFactor() : foe.life * CrowdDelay;
        float foes = floor && !isBoss ? static_cast<float>(floor->target_kill_count) : 1;
        needs = foes * life / DamagePerSecond(witch, team, courage, life);
    }
    return needs < has * GoodUntil   ? EOutlook::Good
           : needs < has * OpenUntil ? EOutlook::Open
                                     : EOutlook::Poor;
}

}  // namespace Kazven::Ingame
