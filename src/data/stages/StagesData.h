#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/framework/Owned.h"
#include "data/stages/StageInfo.h"
#include "data/stages/StageRecords.h"
#include "engine/routines/Callback.h"
#include "foundation/Const.h"

namespace Kazven::Data {

// The stages of all modes and how far the player has come.
class StagesData : public KazvenData<StagesData> {
public:
    template <class Info>
    using RowPtr = std::shared_ptr<const Info>;

    Owned<Stage> mStage;
    std::vector<RowPtr<StageInfo>> mStageInfoList;  // row i is stage i + 1
    engine::OrderedMap<int, RowPtr<StageInfo>> mEpFirstStageDic;
    engine::OrderedMap<int, StageGroupInfo> _stageGroupInfoDic;
    engine::OrderedMap<int, RowPtr<TowerStageInfo>> TowerInfoDic;
    Owned<TowerSaveData> towerSaveData;
    engine::OrderedMap<int, RowPtr<AttrDungeonInfo>> mAttrDungeonInfoDic;
    Owned<AttrDungeonSaveData> attrDungeonSaveData;
    engine::OrderedMap<int, RowPtr<WitchStepupDungeonInfo>> WitchStepupDungeonInfoList;  // by step
    Owned<GoldDungeonSaveData> GoldDungeonInstance;
    std::vector<RowPtr<GoldDungeonInfo>> GoldDungeonInfoList;
    std::vector<GoldDungeonRankInfo> GoldDungeonRankList;
    Owned<ExpDungeonSaveData> ExpDungeonSaveInst;
    std::vector<RowPtr<ExpDungeonInfo>> ExpDungeonInfoList;
    Owned<TimeAttackSaveData> timeAttackSaveData;
    std::vector<TimeAttackSeasonRewardInfo> timeAttackSeasonRewardInfoList;
    std::vector<RowPtr<TimeAttackStageInfo>> timeAttackStageList;
    engine::OrderedMap<std::string, TimeAttackShopInfo> timeAttackShopInfoDic;

    const StageInfo* CurrStageInfo = nullptr;  // being played, of any mode
    bool ChallengeStage = false;               // this run of the main stage challenges the boss

    // Attribute dungeons pay double on some weekdays (Sunday is 0); each weekday has an attribute of its own.
    static bool AttrDungoenRewardDoubleDay(EAttr attr, int dayOfWeek);
    static EAttr AttrDgDayofAttr(int dayOfWeek);

    std::string_view SaveKey() const override { return Const::SAVEKEY_STAGE; }
    std::vector<EDataType> dataType_Normal() const override {
        return {EDataType::Stage,       EDataType::Tower,      EDataType::AttrDungeon,
                EDataType::GoldDungeon, EDataType::ExpDungeon, EDataType::TimeAttack};
    }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    // --- main stage

    int CurrStage() const { return mStage->CurrStage; }
    void SetCurrStage(int stage);
    void SetMainStageInfo();
    // After a won main stage: goes on when it was a boss challenge. True when the background changes.
    bool ProceedStage();
    void LogMainStage();
    void RetreatStage();
    const StageInfo* GetMainStageInfo(int stage) const;  // stages from 1
    const StageInfo* GetMaxStageInfo() const { return GetMainStageInfo(GetMaxStageCount()); }
    int GetMaxStageCount() const { return static_cast<int>(mStageInfoList.size()); }
    std::string GetMainStageChapterEpiName(int index) const;  // rows from 0
    const engine::OrderedMap<int, std::vector<const StageInfo*>>& GetStageinfoByEpi() const {
        return mCachedStage;
    }
    bool CheckEpisode(int key) const;
    int DragonLordId() const;
    void SetDragonLordId(int id);
    int GetMainStageDeck() const { return mStage->selectDeckType; }
    float ProceedStageRate() const;

    // --- what the battle screen counts for the stage

    engine::OrderedMap<int, double> StageRewardForUIDic;
    int SlainMonsterForUI = 0;
    float StageTimeForUI = 0;
    engine::Callback<void()> CB_RefreshStageRewardUI_Reward, CB_RefreshStageRewardUI_Time,
        CB_RefreshStageRewardUI_ClearCount;
    void AppendStageClearReward(int id, double cnt);
    void ClearStageClearDic();
    void AppendStageClearTime(float dt);
    void ApeendMonsterSlainCount(int count);

    // --- other modes

    void SetTowerStageInfo(int stageIdx);
    const TowerStageInfo* GetTowerStageInfo(int stageIdx) const;
    const TowerStageInfo* GetSweepTowerStageInfo(int stageIdx) const;
    std::vector<const TowerStageInfo*> GetTowerStageInfoList() const;
    std::vector<const AttrDungeonInfo*> GetAttrDungeonInfoList(EAttr attr) const;
    const AttrDungeonInfo* GetAttrDungeonInfo(int id) const;
    const AttrDungeonInfo* SetAttrDungeonInfo(int stageId);
    const WitchStepupDungeonInfo* GetWitchStepupDungeonInfo(int idx) const;
    void SetWitchStepupDungeonInfo(const WitchStepupDungeonInfo& info) { CurrStageInfo = &info; }
    void SetGoldDungeonInfo(const GoldDungeonInfo& info) { CurrStageInfo = &info; }
    void SetExpDungeonInfo(const ExpDungeonInfo& info) { CurrStageInfo = &info; }
    void SetTimeAttackStageInfo(const TimeAttackStageInfo& info) { CurrStageInfo = &info; }
    // The step at that place; the nearest one for places outside the list.
    const GoldDungeonInfo* GetGoldDUngeonInfo(int idx) const;
    const ExpDungeonInfo* GetExpDungeonInfo(int idx) const;
    const StageGroupInfo* GetStageGroupInfo(int id) const { return _stageGroupInfoDic.Find(id); }
    const GoldDungeonRankInfo* GetGoldDungeonRankRate(int count) const;

    std::vector<const TimeAttackShopInfo*> GetTimeAttackShopInfoList() const;
    int GetTimeAttackShopBuyCount(const std::string& key) const {
        return timeAttackSaveData->GetBuyCount(key);
    }
    void BuyTimeAttackShopItem(const std::string& key) { timeAttackSaveData->BuyShopItem(key); }
    // Pays for a product of the time attack's shop. What came; nothing when it is sold out or too dear.
    std::vector<Reward> PurchaseTimeAttackShop(const TimeAttackShopInfo& info);
    void SetTimeAttackSeason(int idx);

    // The day's tickets of all dungeons; true when any was given.
    bool CheckContentsTicketReset();

private:
    engine::OrderedMap<int, std::vector<const StageInfo*>> mCachedStage;  // by episode
};

}  // namespace Kazven::Data
