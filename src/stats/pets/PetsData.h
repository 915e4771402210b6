#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/framework/Reward.h"
#include "foundation/Const.h"
#include "foundation/enums/EContents.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PickupSummon.h"

namespace Kazven::Enums {

// Ways in which a pet can grow.
ENGINE_ENUM(EPetContentsType, LevelUp, Elite, GrowthParts, NONE)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EPetContentsType;
}

namespace Kazven::Data {

class Deck;

// All pets: their tables, those that the player owns, and summoning.
class PetsData : public KazvenData<PetsData> {
public:
    static constexpr int StartDragon_1 = 110208;  // every player starts with it
    static constexpr int FirstSummonPool[] = {110301, 110302, 110304, 110305, 110306, 110312};

    engine::OrderedMap<int, std::shared_ptr<const PetInfo>> PetInfoDic;
    engine::OrderedMap<ERank, std::vector<PetEliteInfo>> PetEliteInfoDic;  // a row's place is its grade
    engine::OrderedMap<int, PetGrowthInfo> PetGrowthInfoDic;
    engine::OrderedMap<int, PetPotentialInfo> PetPotentialInfoDic;
    engine::OrderedMap<ERank, std::vector<PetPotentialConditionInfo>> PetPotentialConditionInfoListDic;
    engine::OrderedMap<int, kzPickupSummonInfo> pickupSummonDic;
    engine::OrderedMap<int, std::shared_ptr<Pet>> PetObjectDic;  // owned
    std::vector<int> NewGachaList;                               // new since the summon screens last looked
    engine::OrderedMap<int, std::shared_ptr<Pet>> PetLoadAfterSaveDic;  // corrected while loading
    std::shared_ptr<kzPickupSummonSaveData> pickupSummonData = std::make_shared<kzPickupSummonSaveData>();

    std::string_view SaveKey() const override { return Const::SAVEKEY_PET; }
    std::vector<EDataType> dataType_Normal() const override {
        return {EDataType::Pet, EDataType::PickupSummon};
    }
    engine::Task<> InitializeAsync() override;
    void AfterInitialize() override;
    void BeforeDataLoad(EDataType type) override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;
    void AfterWork() override;

    // The first copy becomes the pet itself. `globalBuff`: its bonuses count from now on.
    // The table must have the id.
    std::shared_ptr<Pet> AddPetObj(int id, int stack, eItemLogResult log, bool useLog, bool globalBuff);
    bool UseStack(int id, int stack);
    std::vector<std::shared_ptr<Pet>> AddStartingPet();

    void CalculateStatAll();
    void CalculateStatusAll() { CalculateStatAll(); }

    // --- tables

    const PetInfo* FindDragonInfoById(int id) const;
    const PetInfo* FindDragonInfoByCode(const std::string& code) const;
    std::vector<const PetInfo*> FindPetInfoListByRank(ERank rank) const;
    std::vector<const PetInfo*> GetPetListByRank(ERank rank) const { return FindPetInfoListByRank(rank); }
    std::vector<const PetInfo*> GetNotExistPetListByRank(ERank rank) const;
    const PetInfo* GetRandomPetInfo() const;
    std::vector<const PetInfo*> GetRandomPetInfoList(int count) const;  // different ones
    int GetLimitLv(const Character& pet) const;
    const std::vector<PetEliteInfo>* GetPetEliteInfoList(ERank rank) const {
        return PetEliteInfoDic.Find(rank);
    }
    const std::vector<PetEliteInfo>* GetPetEliteInfoList(const Character& pet) const {
        return GetPetEliteInfoList(pet.Rank);
    }
    const PetEliteInfo* GetPetEliteInfo(const Character& pet) const {
        return GetPetEliteInfo(pet.Rank, KnownElite(pet));
    }
    const PetEliteInfo* GetPetEliteInfo(ERank rank, int elite) const;
    const PetEliteInfo* GetPetPrevAwakeningInfo(const Character& pet) const {
        return GetPetEliteInfo(pet.Rank, KnownElite(pet) - 1);
    }
    int GetPetNeedEliteBySpecial(const Character& pet, EPetEliteSpecial special) const {
        return GetPetEliteSpecial(special, pet.Rank);
    }
    int GetPetEliteSpecial(EPetEliteSpecial special, ERank rank) const;  // grade that opens it; 0: none
    int GetPetEliteSpecial(EPetEliteSpecial special, const Character& pet) const {
        return GetPetEliteSpecial(special, pet.Rank);
    }
    // Places in the skills of a pet's row, and its skill slots when it has both.
    static constexpr int GetPetActiveSkillIdx(const Pet& /*pet*/) { return 0; }
    static constexpr int GetPetPassiveSkillIdx(const Pet& /*pet*/) { return 1; }
    static constexpr int GetPetNeedExp(ERank /*rank*/, int lv) { return 250 * lv + 750; }
    static int GetSoulstoneCnt(ERank rank);     // for a copy
    static int GetBuySoulstoneCnt(ERank rank);  // price of a pet

    // --- owned pets

    bool ExistPet(int did) const { return PetObjectDic.Contains(did); }
    std::shared_ptr<Pet> FindDragonDataById(int id) const { return PetObjectDic.Get(id); }
    std::shared_ptr<Pet> FindDragonDataByUid(const std::string& uid) const;
    int GetDragonStack(int id) const;  // the pet itself included
    int GetPetLv(int petId) const;
    int GetPetEliteCountById(int id) const;
    std::string GetPetName(int petId) const;
    int FindPetCountByRank(ERank rank) const;
    int FindPetCountByAttr(EAttr attr) const;
    int GetDragonCount(EAttr attr) const;  // `None`: all
    int GetDragonLvCount(int nLevel) const;
    int CountOverLv(int lv) const { return GetDragonLvCount(lv); }
    int GetPetEliteCount(int elite) const;
    int GetDragonEliteUp(int elite) const { return GetPetEliteCount(elite); }
    int GetTotalPetLv() const;
    int GetDragonTotalEliteUp() const;
    int GetTotalPetEvolCount() const;
    int GetTotalGetDragonCount(const Pet& pet) const;
    std::vector<std::string> GetRandomDragonCode(int count) const;
    bool CheckAwakening(int value) const { return GetPetEliteCount(value) > 0; }
    bool AvailableUpgradePet() const;
    std::vector<std::shared_ptr<Pet>> GetGrowthAvailablePetList(EPetContentsType type,
                                                                const Deck& deck) const;
    // For whom a way to grow is open: one of the deck, or else any other; nobody: nothing. Of those whom the milk
    // is enough for, the lowest is raised first.
    std::shared_ptr<Pet> FindPetFor(EContents way, const Deck& deck) const;

    // --- growth and potentials

    const PetGrowthInfo* GetPetGrowthInfo(EGrowthBuffType part) const {
        return PetGrowthInfoDic.Find(static_cast<int>(part));
    }
    const PetPotentialInfo* GetPetPotentialInfo(int id) const { return PetPotentialInfoDic.Find(id); }
    const std::vector<PetPotentialConditionInfo>* GetPetPotentialConditionList(const Pet& pet) const {
        return PetPotentialConditionInfoListDic.Find(pet.Rank);
    }
    int PetPotentialMaxCount(const Pet& pet) const;
    int GetOpenPotentialSlotCount(ERank rank, int lv) const;         // place of the last open slot; -1: none
    std::vector<PetPotential>* GetPetPotentialList(Pet* pet) const;  // of the active preset
    static constexpr double GetPetPotentialCost(int lockCnt) { return 5 + 5.0 * lockCnt; }  // dice
    const PetPotentialInfo* GachaPotential() const;
    engine::OrderedMap<EItemRank, std::vector<const PetPotentialInfo*>> GetPotentialListDicByRank() const;

    // --- summons

    // Paid with tickets, or else with diamonds. Without enough of either that is told, and nobody comes.
    std::vector<std::shared_ptr<Pet>> Summon(int count);

    // From here on the caller has been paid.
    std::shared_ptr<Pet> GachaPet();
    std::shared_ptr<Pet> PickupGachaPet();
    int GachaSoulStonShop();
    int GetRankBoxItemId(ERank rank);
    std::vector<int> GetSelectPetSummonList();  // one of rank L and four others; grants nothing
    std::vector<Reward> GetGachaPetRewardList(int summonCount, std::span<const float> gachaRate);

    void InitilizePickupSummon() { pickupSummonData->Initialize(); }
    bool IsValidPickupSummon() const { return pickupSummonData->isValid(); }
    const kzPickupSummonInfo* GetAvailablePickupSummon() const;
    int GetPickupSummonFixCount() const { return pickupSummonData->fixCount; }
    const PetInfo* GetPickupPetInfo() const;
    engine::DateTime GetPickupSummonEndDate() const;
    engine::Vec2 GetPickupSummonSkeletonPos() const;

private:
    using PetRows = std::vector<const PetInfo*>;

    // Grades may have gone from the table since a pet was saved: it then counts as one of the last.
    int KnownElite(const Character& pet) const;
    int CountOwned(const std::function<bool(const Pet&)>& matches) const;
    std::shared_ptr<Pet> MakeNewDragon(int did, int lv);
    int GachaCore();
    int PickupGachaCore();
    const PetRows& RankedDragonInfo(ERank rank);
    int DrawOfRank(ERank rank);
    static ERank DrawRank(std::span<const float> weights);

    engine::OrderedMap<ERank, PetRows> RankedDragonInfoDic;  // made at the first draw
};

}  // namespace Kazven::Data
