#include "stats/characters/CharacterExtension.h"

#include <cmath>

#include "data/stages/StageInfo.h"
#include "stats/GlobalBuffManager.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::CharacterExtension {

using namespace Data;

namespace {

struct StatFamily {
    EStatType flat, per, multy;
};
constexpr StatFamily Families[] = {
    {EStatType::Atk, EStatType::AtkPer, EStatType::AtkMulty},
    {EStatType::Def, EStatType::DefPer, EStatType::DefMulty},
    {EStatType::Hp, EStatType::HpPer, EStatType::HpMulty},
    {EStatType::Recovery, EStatType::RecoveryPer, EStatType::RecoveryMulty},
};

void Raise(float& stat, float share) { stat += stat * share; }
void RaiseIfPositive(float& stat, float share) {
    if (share > 0) Raise(stat, share);
}

// A witch's or pet's stats start from the base line with everything that the account adds.
StatusClass AccountLine(const Witch& witch) {
    StatusClass line = witch.StatBase;
    CalcCharacterBaseStat(line);
    return line;
}

}  // namespace

void CalcCharacterBaseStat(StatusClass& baseStat) {
    const GlobalBuffManager& account = *GlobalBuffManager::Instance();
    std::vector<const StatusClass*> pools;
    for (const auto& [source, byReceiver] : account.GlobalStatusDicForUI)
        pools.push_back(byReceiver.Find(EApplyType::Base));

    for (const StatusClass* pool : pools)
        for (auto flat : {EStatType::Atk, EStatType::Def, EStatType::Hp, EStatType::Recovery, EStatType::Cri,
                          EStatType::CriDmg})
            baseStat[flat] += (*pool)[flat];
    for (const StatFamily& stat : Families) Raise(baseStat[stat.flat], baseStat[stat.multy]);
    for (const StatusClass* pool : pools)
        for (const StatFamily& stat : Families) Raise(baseStat[stat.flat], (*pool)[stat.multy]);
    for (const StatFamily& stat : Families) RaiseIfPositive(baseStat[stat.flat], baseStat[stat.per]);
    for (const StatusClass* pool : pools)
        for (const StatFamily& stat : Families) RaiseIfPositive(baseStat[stat.flat], (*pool)[stat.per]);
    for (const StatFamily& stat : Families)
        RaiseIfPositive(baseStat[stat.flat], account.PotentialStatus[stat.per]);
    if (account.PotentialStatus[EStatType::CriDmg] > 0)
        baseStat[EStatType::CriDmg] += account.PotentialStatus[EStatType::CriDmg];
}

Status CalculateJustStat(const Pet& pet, int lv) {
    StatusClass line = AccountLine(*WitchsData::Instance()->CurrentWitch());

    StatusClass org, add;
    org.CopyFrom(pet.StatOrg());
    add.CopyFrom(pet.StatAdd());
    auto levels = static_cast<float>(lv - 1);
    for (const StatFamily& stat : Families) line[stat.flat] *= org[stat.flat] + add[stat.flat] * levels;

    auto buff = [&pet](EStatType type) {
        return GlobalBuffManager::GetGlobalBuffStatPet(pet.Attr(), pet.Race(), type);
    };
    for (const StatFamily& stat : Families) Raise(line[stat.flat], buff(stat.multy));
    for (const StatFamily& stat : Families) Raise(line[stat.flat], buff(stat.per));

    for (size_t part = 0; part < std::size(Families); ++part)
        line[Families[part].flat] *= pet.GrowthPartsValueArray[part];

    if (const PetEliteInfo* elite = PetsData::Instance()->GetPetEliteInfo(pet))
        for (const StatFamily& stat : Families) line[stat.flat] *= elite->Status[stat.multy];

    if (pet.CheckEliteSpecial(EPetEliteSpecial::Effect))
        for (const StatFamily& stat : Families)
            if (pet.TableInfo->eliteSpecialType == stat.multy)
                line[stat.flat] *= pet.TableInfo->eliteSpecialValue;
    return Status(line);
}

void CalculateStat(Pet& pet, int lv) {
    pet.Lv = lv;
    pet.Stat = CalculateJustStat(pet, lv);
}

void CalculateStat(Witch& lord, int lv) {
    lord.Lv = lv;
    StatusClass line = AccountLine(lord);
    for (const StatFamily& stat : Families) line[stat.flat] *= lord.StatEq[stat.multy];
    for (const StatFamily& stat : Families) RaiseIfPositive(line[stat.flat], lord.StepupStat[stat.per]);
    lord.Stat = Status(line);
}

void CalculateStat(Monster& monster, int lv, int showLv) {
    monster.Lv = lv;
    monster.ShowLv = showLv;
    Status org = monster.StatOrg();
    auto level = static_cast<float>(lv);
    float cube = std::pow(level, 3.0f);
    monster.Stat = Status(org.Atk * (cube * 0.1f + 10), (1 - 2000 / (level + 2000)) * (org.Def * 600),
                          org.Hp * (cube + 5), 0, 0, 0);
}

int CalcMonsterLv(const MonsterInfo& monster, const StageInfo& stage) {
    switch (stage.stageType) {
        case EStageType::Main:
        case EStageType::ExpDungeon: return monster.isBoss ? stage.bossLv : stage.monsterLv;
        case EStageType::Tower:
        case EStageType::GoldDungeon: return stage.monsterLv;
        default: return stage.bossLv;
    }
}

int CalcMonsterShowLv(const MonsterInfo& monster, const StageInfo& stage) {
    switch (stage.stageType) {
        case EStageType::Main:
        case EStageType::ExpDungeon: return stage.stageIdx;
        case EStageType::GoldDungeon: return static_cast<const GoldDungeonInfo&>(stage).monsterShowLv;
        default: return CalcMonsterLv(monster, stage);
    }
}

}  // namespace Kazven::CharacterExtension
