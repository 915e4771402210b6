#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "data/framework/BaseServerData.h"
#include "data/framework/Reward.h"
#include "data/stages/DungeonSweep.h"
#include "foundation/Const.h"
#include "foundation/enums/EAttr.h"
#include "stats/decks/Deck.h"

namespace Kazven::Data {

struct AttrDungeonInfo;
struct ExpDungeonInfo;
struct TowerStageInfo;

// The player's place on the main road.
class Stage : public BaseServerData, public I_PresetData {
public:
    int CurrStage = 0;        // being played, from 1
    bool BossBattle = false;  // the furthest stage's boss has won: he waits to be challenged again
    int CurrDlid = 0;         // the witch in use
    int selectDeckType = 1;

    std::string UID() const override { return "stage"; }
    EDataType DataType() const override { return EDataType::Stage; }
    void SetBossBattle(bool b);
    void SavePreset(EDeckType eDeckType, const std::vector<int>& datas) override;

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

class TowerSaveData : public BaseServerData, public I_PresetData {
public:
    int totalClear = 0;  // floors
    int buffStack = 0;   // attempts lost since the last clear; each helps the next one
    int selectDeckType = 1;

    std::string UID() const override { return "TowerSaveData"; }
    EDataType DataType() const override { return EDataType::Tower; }
    void TowerClear(const TowerStageInfo& stageInfo);
    void TowerBuffStackUp();
    void SaveData();
    void SavePreset(EDeckType eDeckType, const std::vector<int>& datas) override;

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// A dungeon that takes tickets: some come every day, some for an advert.
class kzTicketDungeonSaveData : public BaseServerData, public I_PresetData {
public:
    int adCount = 0;        // adverts watched today
    int64_t todayTick = 0;  // day of the last tickets

    virtual int _ticketID() const = 0;
    virtual int _ticketDailyAddCnt() const { return Const::DUNGEON_TICKET_DAILY_ADD_CNT; }
    virtual int limitAdCount() const { return Const::DUNGEON_AD_VIEW_LIMIT_CNT; }

    int remainAdCount() const { return limitAdCount() - adCount; }
    // The day's tickets, on top of what is held; false when they were given already.
    bool CheckDungeonReset();
    void SaveData();
    void ShowAd();
    // A video was watched: it brings a ticket, past all caps.
    Reward AcquireAdTicket();

protected:
    void ToDictionary_Child(ValueMap& dicData) const final;
    void Parse_Child(const ValueMap& dicData) final;
    virtual void _ToDictionary_Child(ValueMap& dicData) const = 0;
    virtual void _Parce_Child(const ValueMap& dicData) = 0;
    void MarkChanged();  // without touching the day
};

class AttrDungeonSaveData : public kzTicketDungeonSaveData {
public:
    engine::OrderedMap<EAttr, int> AttrDungeonStepDic;  // highest step cleared
    bool isRewardDouble = false;                        // of the run that is on
    std::array<int, 5> selectDeckTypeArray{1, 1, 1, 1, 1};
    const AttrDungeonInfo* currAttrDungeonInfo = nullptr;

    std::string UID() const override { return "AttrProgress"; }
    EDataType DataType() const override { return EDataType::AttrDungeon; }
    int _ticketID() const override;
    int GetAttrStep(EAttr attr) const;
    void SavePreset(EDeckType eDeckType, const std::vector<int>& datas) override;  // datas: the attribute
    // Pays the ticket and grants the rewards of a won run; nothing without a ticket.
    std::vector<Reward> ClearAttrDungeon();
    // Of the highest step, for what it pays today; nothing when none is won.
    std::optional<DungeonSweep> Sweep(EAttr attr) const;

protected:
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parce_Child(const ValueMap& dicData) override;
};

class GoldDungeonSaveData : public kzTicketDungeonSaveData {
public:
    engine::OrderedMap<int, int> DungeonClearDic;  // most monsters slain by step
    int BestStep = -1;                             // steps count from 0
    int BestSlainCount = 0;
    int selectDeckType = 1;

    std::string UID() const override { return "GoldDungeonSave"; }
    EDataType DataType() const override { return EDataType::GoldDungeon; }
    int _ticketID() const override;
    void ClearGoldDungeon(int stageId, int count);
    int GetDungeonClearCount(int step) const;
    bool IsDungeonClear(int step) const { return DungeonClearDic.Contains(step); }
    bool AvailableStartStep(int step) const;
    std::string RemainResetStr() const;
    void SavePreset(EDeckType eDeckType, const std::vector<int>& datas) override;

protected:
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parce_Child(const ValueMap& dicData) override;
};

class ExpDungeonSaveData : public kzTicketDungeonSaveData {
public:
    int selectDeckType = 1;
    int currStage = -1;  // highest step cleared; steps count from 0

    std::string UID() const override { return "ExpDungeonSave"; }
    EDataType DataType() const override { return EDataType::ExpDungeon; }
    int _ticketID() const override;
    void Clear(const ExpDungeonInfo& stageInfo);
    void SavePreset(EDeckType eDeckType, const std::vector<int>& datas) override;

protected:
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parce_Child(const ValueMap& dicData) override;
};

class TimeAttackSaveData : public kzTicketDungeonSaveData {
public:
    int selectDeckType = 1;
    int _seasonIndex = -1;
    engine::OrderedMap<std::string, int> shopBuyInfoDic;  // purchases of this season

    std::string UID() const override { return "TimeAttackSave"; }
    EDataType DataType() const override { return EDataType::TimeAttack; }
    int _ticketID() const override;
    int _ticketDailyAddCnt() const override { return Const::TIMEATTACK_TICKET_DAILY_ADD_CNT; }
    int limitAdCount() const override { return Const::TIMEATTACK_AD_VIEW_LIMIT_CNT; }
    // A new season forgets the purchases; true when it is new.
    bool SetSeasonIndex(int index);
    int GetBuyCount(const std::string& key) const;
    void BuyShopItem(const std::string& key);
    void SavePreset(EDeckType eDeckType, const std::vector<int>& datas) override;

protected:
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parce_Child(const ValueMap& dicData) override;
};

}  // namespace Kazven::Data
