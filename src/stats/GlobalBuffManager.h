#pragma once

#include <memory>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "foundation/Singleton.h"
#include "foundation/enums/EApplyType.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ERace.h"
#include "stats/Status.h"
#include "stats/skills/GlobalBuffInfo.h"

namespace Kazven::Enums {

// Where an account-wide bonus comes from. Those after the skins only name lines of the stat screens.
ENGINE_ENUM(EGlobalBuff_Status_Dic_Type, Base_Stat, Lab, Pet, Equipment, UserAD, Collection, Portrait,
            WitchSkin, Witch_Equipment_Staff, Witch_Equipment_Book, Witch_Stepup, Pet_Potential, Pet_Base,
            Pet_Growth, Pet_Elite, Pet_EliteSpecial)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EGlobalBuff_Status_Dic_Type;
}

namespace Kazven::Data {

struct CollectionInfo;
class Deck;
class Equipment;
class Pet;
class Portrait;

// Bonuses for the whole account. They are computed once when play starts; from then on whatever changes a
// level reports the change, and stats that depend on it are computed anew.
class GlobalBuffManager : public Singleton<GlobalBuffManager> {
public:
    using Pools = engine::OrderedMap<EApplyType, StatusClass>;

    engine::OrderedMap<EGlobalBuff_Status_Dic_Type, Pools> GlobalStatusDicForUI;  // by source and receiver
    Pools GlobalStatusDic;                                                        // all sources together
    GlobalBuffStatusRate BuffStatusRate;
    StatusClass PotentialStatus;  // potentials of the pets that fight

    GlobalBuffManager() { InitializeBuffDic(); }
    void CleanComputeBuffAll();

    // --- changes; each computes the stats that it touches

    void ComputeLabBuff(int buffid, int bufflv, int prevLv, int labId);
    // False for a pet without a table row, like the two below.
    bool ComputePetLevelBuffUnit(const Pet& pet, int prevLv, bool isFirst);
    bool ComputePetLevelBuffUnitByElite(const Pet& pet, int prevElite);
    bool ComputePetLevelBuffReset(const Pet& pet, int prevLv);
    void ComputeEquipmentUnit(Equipment& equip);  // gained, or raised by one level
    void ComputeCollectionBuffLevelUp(const CollectionInfo* info, int currLv);
    void ComputePortraitBuff(const std::vector<std::shared_ptr<Portrait>>& list);
    void ComputePortraitBuff_Remove(Portrait& info);
    void ComputeWitchSkinBuffRuntime();  // skins that have become unlocked
    void ComputePetPotential(const Deck& deck);

    // --- questions

    static float GetGlobalBuffStatPet(EAttr attr, ERace race, EStatType type);
    static float GetGlobalBuffStat(EApplyType dicType, EStatType type);
    static double CalcStageGold(double gold);
    static float CalcStageObsidian(float rate);  // chance of a drop

private:
    // What one report changes, by receiver.
    using Changes = Pools;

    void InitializeBuffDic();
    static void ForgetMarks();
    void ComputueLabBuff();
    void ComputePetBuff();
    void ComputeEquipmentBuff();
    void ComputeCollectionBuff();
    void OrganizeStatBuff(EGlobalBuff_Status_Dic_Type source, const Changes& changes);
};

}  // namespace Kazven::Data
