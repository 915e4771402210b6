#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/framework/Owned.h"
#include "data/framework/Reward.h"
#include "foundation/Const.h"
#include "foundation/enums/EExpeditionConditionType.h"

namespace Kazven::Data {

class ExpeditionTeam;
class Pet;
class Row;

// A level of the expeditions: how many slots are open, and which offers come.
struct ExpeditionInfo {
    int Id = 0, Lv = 0;
    int NeedExp = 0, PreExp = 0;  // total experience that ends the level, and with which it began
    std::string loc_name;
    int MaxSlotCnt = 0;
    std::vector<float> ProbArray;  // weights of the offer ranks from 1 on
    bool IsMaxLv = false;

    explicit ExpeditionInfo(const Row& row);
    std::string Name() const;
    int RandomProb() const;
};

// An offer. Each pet that is sent must meet one of the conditions.
struct ExpeditionPool {
    int Id = 0;
    std::string loc_name;
    int Rank = 0, Exp = 0;
    int Time = 0;  // minutes
    Data::Reward Reward;
    std::vector<EExpeditionConditionType> ConditionTypeArray;
    std::vector<int> ConditionCntArray;

    explicit ExpeditionPool(const Row& row);
    std::string Name() const;
    bool CheckCondition(const Pet& pet, size_t condition) const;
};

// A slot: empty, idle with an offer, running or finished.
class ExpeditionItem {
public:
    int Idx = 0;
    int Id = 0;  // of the offer; 0: the slot is not open yet
    int RewardId = 0;
    double RewardCnt = 0;
    int64_t EndTimeTick = 0;  // 0: idle
    std::vector<int> PetIdList;
    const ExpeditionPool* TableInfo = nullptr;

    explicit ExpeditionItem(int idx) : Idx(idx) {}
    void SetInfo(const ExpeditionPool& offer);
    void TakeNewOffer();  // of the present level; the old one stays when the drawn rank has none

    bool IsOpen() const { return Id != 0; }
    bool IsIdle() const { return EndTimeTick <= 0; }
    bool IsRunning() const;         // and not yet finished
    float RemainTimeRatio() const;  // share of the run that is done
    std::string RemainTimeStr() const;
    double RemainHour() const;  // started hours still to go, at least 1

    // What the player does with a slot: pays and gets it, or is told why not.
    bool Send(const ExpeditionTeam& team);
    std::optional<Reward> Claim();     // what a finished run has brought
    std::optional<Reward> ClaimNow();  // ends a run for diamonds; one that has ended meanwhile costs nothing
    // In diamonds, for each hour that has begun.
    double ClaimNowCost() const { return Const::EXPEDITION_FORCE_REWARD_COST * RemainHour(); }
    bool Change();  // another offer: free some times a day

    void Start();  // with the pets of the list
    void GetReward() { Collect(eItemLogResult::I_EXPEDITION_REWARD); }
    void ForceReward() { Collect(eItemLogResult::I_EXPEDITION_FORCE_REWARD); }
    void Cancel();
    void ChangePool();

    ValueMap ToDictionary() const;
    void Parse(const ValueMap& dicData);

private:
    void Collect(eItemLogResult reason);
};

class Expedition : public BaseServerData {
public:
    static constexpr size_t Slots = Const::MAX_EXPEDITION_ITEM_CNT;
    static constexpr int FreeChanges = Const::MAX_EXPEDITION_FREE_CHANGE_CNT;  // each day
    static constexpr double ChangeCost = 50;  // diamonds for each further one

    int Exp = 0;
    int64_t TodayDateTick;
    int FreeChangeCnt = FreeChanges;
    std::vector<ExpeditionItem> ExpeditionItemList;
    const ExpeditionInfo* TableInfo = nullptr;

    Expedition();
    std::string UID() const override { return "Expedition"; }
    EDataType DataType() const override { return EDataType::Expedition; }

    void AddExp(int exp);
    void SetLevel();  // by the experience; what it opens gets an offer
    bool AvailableFreeChange() const { return FreeChangeCnt > 0; }
    void FreeChange();
    int AvailableChangeCnt() const;
    void ChangeAll();
    // The player wants other offers for all idle slots, and pays for those beyond the free changes.
    bool ChangeIdle();
    double ChangeIdleCost() const;
    // A watched video brings one more of what an expedition has brought.
    static Reward AdvertBonus(const Reward& earned) { return {earned.id, 1}; }
    static void GrantAdvertBonus(const Reward& earned);
    bool ContainsPet(int petId) const;  // it is away
    bool CheckReset();
    bool IsCanGetReward() const;

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// Sends pets away for hours and brings home what they found.
class ExpeditionData : public KazvenData<ExpeditionData> {
public:
    std::vector<ExpeditionInfo> ExpeditionInfoList;  // by experience
    engine::OrderedMap<int, std::vector<std::shared_ptr<const ExpeditionPool>>> ExpeditionPoolDic;  // by rank
    Owned<Expedition> ExpeditionInstance;

    std::vector<EDataType> dataType_Normal() const override { return {EDataType::Expedition}; }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    const ExpeditionInfo* GetCurrentExpeditionInfo() const;
    const ExpeditionInfo* GetLimitExpeditionInfo(int idx) const;  // the level that opens a slot
    const ExpeditionPool* PeekFirestExpeditionPool() const;       // for new players
    const ExpeditionPool* PeekExpeditionPool() const;             // nothing when the drawn rank has no offers
    const ExpeditionPool* GetExpeditionPool(int id) const;
    // Something can be collected or started.
    bool CheckAvailableExpedition() const;
};

}  // namespace Kazven::Data
