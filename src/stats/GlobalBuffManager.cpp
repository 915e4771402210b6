#include "stats/GlobalBuffManager.h"

#include <algorithm>
#include <cmath>

#include "data/profile/PortraitsData.h"
#include "foundation/OuterServices.h"
#include "items/collection/CollectionData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/lab/LabsData.h"
#include "stats/decks/Deck.h"
#include "stats/pets/PetsData.h"
#include "stats/skills/SkillsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

namespace {

using Source = EGlobalBuff_Status_Dic_Type;
using Changes = GlobalBuffManager::Pools;

const GlobalBuffInfo* FindBuff(int id) { return SkillsData::Instance()->FindGlobalBuffInfo(id); }

void CalcTemp(Changes& changes, const GlobalBuffInfo& info, float value) {
    if (info.ApplyType == EApplyType::None || info.StatType == EStatType::None) return;
    changes[info.ApplyType][info.StatType] += value;
}

// Adds what a buff gains from one level to another. Ids without a row give nothing.
void AddLevels(Changes& changes, int buffId, int from, int to, float factor = 1) {
    if (const GlobalBuffInfo* info = FindBuff(buffId))
        CalcTemp(changes, *info, info->GetBuffValue(to) * factor - info->GetBuffValue(from) * factor);
}

// Some pets' bonuses count twice from an elite grade on.
float Copies(const Pet& pet) { return pet.CheckEliteSpecial(EPetEliteSpecial::GlobalBuff) ? 2 : 1; }

// The receivers named after attributes and races follow their order.
EApplyType ReceiverOf(EAttr attr) {
    return attr >= EAttr::None
               ? EApplyType::None
               : static_cast<EApplyType>(static_cast<int>(EApplyType::Pet_Water) + static_cast<int>(attr));
}
EApplyType ReceiverOf(ERace race) {
    return race >= ERace::None
               ? EApplyType::None
               : static_cast<EApplyType>(static_cast<int>(EApplyType::Pet_Spirit) + static_cast<int>(race));
}

void CalculateEverybody() {
    WitchsData::Instance()->CalculateStatusAll();
    PetsData::Instance()->CalculateStatAll();
}

}  // namespace

void GlobalBuffManager::InitializeBuffDic() {
    Pools empty;
    for (auto receiver : engine::EnumMembers<EApplyType>()) empty.Add(receiver, {});
    GlobalStatusDic = empty;
    GlobalStatusDicForUI.Clear();
    for (auto source : engine::EnumMembers<Source>()) GlobalStatusDicForUI.Add(source, empty);
    BuffStatusRate = {};
    PotentialStatus.Clear();
}

void GlobalBuffManager::ForgetMarks() {
    for (const auto& [type, owned] : EquipmentsData::Instance()->EquipmentObjectDic)
        for (const auto& [id, equipment] : owned) equipment->IsActiveGlobalBuff = false;
    for (const auto& portrait : PortraitsData::Instance()->GetPortraitGetRewardListAll())
        portrait->IsActiveGlobalBuff = false;
    for (const auto& [id, skin] : WitchsData::Instance()->WitchSkinInfoDic) skin->IsBuffOn = false;
}

void GlobalBuffManager::CleanComputeBuffAll() {
    InitializeBuffDic();
    ForgetMarks();
    ComputueLabBuff();
    ComputePetBuff();
    ComputeEquipmentBuff();
    ComputeCollectionBuff();
    ComputePortraitBuff(PortraitsData::Instance()->GetPortraitGetRewardListAll());
    ComputeWitchSkinBuffRuntime();
}

void GlobalBuffManager::ComputueLabBuff() {
    Changes changes;
    for (const auto& [id, research] : LabsData::Instance()->LabResearchDic)
        if (const Lab_ResearchInfo* info = LabsData::Instance()->FindResearchInfoById(id))
            AddLevels(changes, info->buff_id, 0, research->lv);
    OrganizeStatBuff(Source::Lab, changes);
}

void GlobalBuffManager::ComputePetBuff() {
    Changes changes;
    for (const auto& [id, pet] : PetsData::Instance()->PetObjectDic)
        for (int buffId : pet->TableInfo->globalBuffIds) AddLevels(changes, buffId, 0, pet->Lv, Copies(*pet));
    OrganizeStatBuff(Source::Pet, changes);
}

void GlobalBuffManager::ComputeEquipmentBuff() {
    Changes changes;
    for (const auto& [type, owned] : EquipmentsData::Instance()->EquipmentObjectDic)
        for (const auto& [id, equipment] : owned) {
            equipment->IsActiveGlobalBuff = true;
            for (const EquipEffectInfo& effect : equipment->Info->equipPossessionBuffList)
                if (const GlobalBuffInfo* info = FindBuff(effect.buffID))
                    CalcTemp(changes, *info,
                             info->GetEquipPossesionBuffValue(equipment->Lv, &effect) *
                                 (equipment->IsMaxLv() ? 2 : 1));
        }
    OrganizeStatBuff(Source::Equipment, changes);
}

void GlobalBuffManager::ComputeCollectionBuff() {
    Changes changes;
    for (const auto& [id, saved] : CollectionData::Instance()->collectionSaveDataDic)
        if (const CollectionInfo* info = CollectionData::Instance()->GetCollectionInfo(id))
            AddLevels(changes, info->buff_id, 0, saved->level);
    OrganizeStatBuff(Source::Collection, changes);
}

void GlobalBuffManager::ComputeLabBuff(int buffid, int bufflv, int prevLv, int /*labId*/) {
    Changes changes;
    AddLevels(changes, buffid, prevLv, bufflv);
    OrganizeStatBuff(Source::Lab, changes);
}

bool GlobalBuffManager::ComputePetLevelBuffUnit(const Pet& pet, int prevLv, bool isFirst) {
    if (!pet.TableInfo) return false;
    Changes changes;
    for (int buffId : pet.TableInfo->globalBuffIds)
        AddLevels(changes, buffId, isFirst ? 0 : prevLv, pet.Lv, Copies(pet));
    OrganizeStatBuff(Source::Pet, changes);
    return true;
}

bool GlobalBuffManager::ComputePetLevelBuffUnitByElite(const Pet& pet, int prevElite) {
    if (!pet.TableInfo || !pet.CheckEliteSpecial(EPetEliteSpecial::GlobalBuff)) return false;
    if (prevElite >= PetsData::Instance()->GetPetNeedEliteBySpecial(pet, EPetEliteSpecial::GlobalBuff))
        return false;
    Changes changes;
    for (int buffId : pet.TableInfo->globalBuffIds) AddLevels(changes, buffId, 0, pet.Lv);  // the second copy
    OrganizeStatBuff(Source::Pet, changes);
    return true;
}

bool GlobalBuffManager::ComputePetLevelBuffReset(const Pet& pet, int prevLv) {
    if (!pet.TableInfo) return false;
    Changes changes;
    for (int buffId : pet.TableInfo->globalBuffIds) AddLevels(changes, buffId, prevLv, pet.Lv);
    OrganizeStatBuff(Source::Pet, changes);
    return true;
}

void GlobalBuffManager::ComputeEquipmentUnit(Equipment& equip) {
    if (!equip.Info) return;
    Changes changes;
    for (const EquipEffectInfo& effect : equip.Info->equipPossessionBuffList) {
        const GlobalBuffInfo* info = FindBuff(effect.buffID);
        if (!info) continue;
        float now = info->GetEquipPossesionBuffValue(equip.Lv, &effect) * (equip.IsMaxLv() ? 2 : 1);
        float before = equip.IsActiveGlobalBuff ? info->GetEquipPossesionBuffValue(equip.Lv - 1, &effect) : 0;
        CalcTemp(changes, *info, now - before);
    }
    equip.IsActiveGlobalBuff = true;
    OrganizeStatBuff(Source::Equipment, changes);
}

void GlobalBuffManager::ComputeCollectionBuffLevelUp(const CollectionInfo* info, int currLv) {
    if (!info) return;
    Changes changes;
    AddLevels(changes, info->buff_id, currLv - 1, currLv);
    OrganizeStatBuff(Source::Collection, changes);
}

void GlobalBuffManager::ComputePortraitBuff(const std::vector<std::shared_ptr<Portrait>>& list) {
    Changes changes;
    for (const auto& portrait : list) {
        if (portrait->IsActiveGlobalBuff) continue;
        portrait->IsActiveGlobalBuff = true;
        AddLevels(changes, portrait->buffId(), 0, portrait->buffLv());
    }
    OrganizeStatBuff(Source::Portrait, changes);
}

void GlobalBuffManager::ComputePortraitBuff_Remove(Portrait& info) {
    if (!info.IsActiveGlobalBuff) return;
    info.IsActiveGlobalBuff = false;
    Changes changes;
    AddLevels(changes, info.buffId(), info.buffLv(), 0);
    OrganizeStatBuff(Source::Portrait, changes);
}

void GlobalBuffManager::ComputeWitchSkinBuffRuntime() {
    Changes changes;
    for (const auto& [id, skin] : WitchsData::Instance()->WitchSkinInfoDic) {
        if (skin->IsBuffOn || skin->BuffId == 0 || skin->BuffLv == 0 || !skin->CheckBuyCondition()) continue;
        skin->IsBuffOn = true;
        AddLevels(changes, skin->BuffId, 0, skin->BuffLv);
    }
    OrganizeStatBuff(Source::WitchSkin, changes);
}

void GlobalBuffManager::ComputePetPotential(const Deck& deck) {
    PotentialStatus.Clear();
    for (const auto& pet : deck.GetUsedPetList())
        for (size_t type = 1; type < StatusClass::Count; ++type)
            PotentialStatus.StatArr[type] += pet->PotentialStat.StatArr[type];
    CalculateEverybody();
}

void GlobalBuffManager::OrganizeStatBuff(Source source, const Changes& changes) {
    bool witches = false, pets = false;
    for (const auto& [receiver, stat] : changes) {
        StatusClass& ofSource = GlobalStatusDicForUI[source][receiver];
        ofSource = ofSource + stat;
        StatusClass& total = GlobalStatusDic[receiver];
        total = total + stat;
        BuffStatusRate.Increase_Stage_Gold += stat[EStatType::GoldPer];
        BuffStatusRate.Increase_Stage_Obsidian_Per += stat[EStatType::Obsidianper];
        BuffStatusRate.Boss_Dmg += stat[EStatType::BossDmg];
        BuffStatusRate.Skill_Dmg += stat[EStatType::SkillDmg];
        witches |= receiver == EApplyType::Base || receiver == EApplyType::Witch;
        pets |= receiver == EApplyType::Base || receiver == EApplyType::Pet;
    }
    if (witches) WitchsData::Instance()->CalculateStatusAll();
    if (pets) PetsData::Instance()->CalculateStatAll();
}

float GlobalBuffManager::GetGlobalBuffStatPet(EAttr attr, ERace race, EStatType type) {
    return GetGlobalBuffStat(EApplyType::Pet, type) + GetGlobalBuffStat(ReceiverOf(attr), type) +
           GetGlobalBuffStat(ReceiverOf(race), type);
}
float GlobalBuffManager::GetGlobalBuffStat(EApplyType dicType, EStatType type) {
    return Instance()->GlobalStatusDic.At(dicType)[type];
}

double GlobalBuffManager::CalcStageGold(double gold) {
    const GlobalBuffManager& account = *Instance();
    float factor = 1 + std::max(account.PotentialStatus[EStatType::GoldPer], 0.0f);
    if (account.BuffStatusRate.Increase_Stage_Gold > 0) factor += account.BuffStatusRate.Increase_Stage_Gold;
    float units = Outer().GoldOfUnits();

    double raised = factor > 1 ? gold * static_cast<double>(factor) : gold;
    if (units > 1) return std::floor(raised * static_cast<double>(units));
    return factor > 1 ? std::floor(raised) : gold;
}

float GlobalBuffManager::CalcStageObsidian(float rate) {
    const GlobalBuffManager& account = *Instance();
    return rate + std::max(account.PotentialStatus[EStatType::Obsidianper], 0.0f) +
           std::max(account.BuffStatusRate.Increase_Stage_Obsidian_Per, 0.0f);
}

}  // namespace Kazven::Data
