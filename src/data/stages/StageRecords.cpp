#include "data/stages/StageRecords.h"

#include <algorithm>

#include "data/framework/SaveSchedule.h"
#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "foundation/ServerClock.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

namespace {

std::string Text(int number) { return std::to_string(number); }

void ReadDeck(const ValueMap& dicData, const std::string& key, int& field) {
    if (const Value* value = dicData.Find(key)) field = ReadDeckChoice(*value);
}

}  // namespace

// --- main stage

void Stage::SetBossBattle(bool b) {
    BossBattle = b;
    StagesData::Instance()->SaveData(*this);
}
void Stage::SavePreset(EDeckType eDeckType, const std::vector<int>&) {
    selectDeckType = static_cast<int>(eDeckType);
    StagesData::Instance()->SaveData(*this);
}
void Stage::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("CurrStage", Text(CurrStage));
    dicData.Set("boss_battle", BossBattle);
    dicData.Set("CurrWitchid", Text(CurrDlid));
    dicData.Set("select_deck_type", Text(selectDeckType));
}
void Stage::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "CurrStage", CurrStage);
    if (const Value* value = dicData.Find("boss_battle")) BossBattle = value->AsBool();
    ReadSaved(dicData, "CurrWitchid", CurrDlid);
    ReadDeck(dicData, "select_deck_type", selectDeckType);
}

// --- tower

void TowerSaveData::TowerClear(const TowerStageInfo& stageInfo) {
    ++totalClear;
    buffStack = 0;
    SaveData();
    ItemsData::Instance()->AcquireReward(stageInfo.ClearRewardArray, eItemLogResult::I_TOWER_CLEAR);
    SaveSchedule::ForceSave();
}
void TowerSaveData::TowerBuffStackUp() {
    buffStack = std::min(buffStack + 1, Const::MAX_TOWER_BUFF_STACK);
    SaveData();
}
void TowerSaveData::SaveData() { StagesData::Instance()->SaveData(*this); }
void TowerSaveData::SavePreset(EDeckType eDeckType, const std::vector<int>&) {
    selectDeckType = static_cast<int>(eDeckType);
    SaveData();
}
void TowerSaveData::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("total_clear", Text(totalClear));
    dicData.Set("buff_stack", Text(buffStack));
    dicData.Set("select_deck_type", Text(selectDeckType));
}
void TowerSaveData::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "total_clear", totalClear);
    ReadSaved(dicData, "buff_stack", buffStack);
    ReadDeck(dicData, "select_deck_type", selectDeckType);
}

// --- dungeons with tickets

bool kzTicketDungeonSaveData::CheckDungeonReset() {
    int64_t today = ServerClock::TODAY_DATE_TICKS();
    if (todayTick == today) return false;
    adCount = 0;
    todayTick = today;
    ItemsData::Instance()->AddItem(_ticketID(), _ticketDailyAddCnt(), eItemLogResult::UNKNOWN, false);
    SaveData();
    return true;
}
void kzTicketDungeonSaveData::SaveData() {
    if (todayTick == 0) todayTick = ServerClock::TODAY_DATE_TICKS();
    MarkChanged();
}
void kzTicketDungeonSaveData::MarkChanged() { StagesData::Instance()->SaveData(*this); }
void kzTicketDungeonSaveData::ShowAd() {
    ++adCount;
    SaveData();
}
Reward kzTicketDungeonSaveData::AcquireAdTicket() {
    Reward ticket(_ticketID(), 1);
    BehaviourTracker::Append(EBehaviour::watch_adv, 1, 0);
    ItemsData::Instance()->AcquireReward(ticket, eItemLogResult::I_DUNGEON_AD_VIEW);
    ShowAd();
    SaveSchedule::ForceSave();
    return ticket;
}
void kzTicketDungeonSaveData::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("Ad_Count", adCount);
    dicData.Set("Today_Tick", todayTick);
    _ToDictionary_Child(dicData);
}
void kzTicketDungeonSaveData::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "Ad_Count", adCount);
    ReadSaved(dicData, "Today_Tick", todayTick);
    _Parce_Child(dicData);
}

// --- attribute dungeon

int AttrDungeonSaveData::_ticketID() const { return ItemsData::ITEM_ID_ATTR_DG_TICKET; }
int AttrDungeonSaveData::GetAttrStep(EAttr attr) const {
    const int* step = AttrDungeonStepDic.Find(attr);
    return step ? *step : 0;
}
void AttrDungeonSaveData::SavePreset(EDeckType eDeckType, const std::vector<int>& datas) {
    auto attribute = static_cast<size_t>(datas.empty() ? -1 : datas.front());
    if (attribute >= selectDeckTypeArray.size()) return;
    selectDeckTypeArray[attribute] = static_cast<int>(eDeckType);
    SaveData();
}

std::vector<Reward> AttrDungeonSaveData::ClearAttrDungeon() {
    auto& items = *ItemsData::Instance();
    if (!currAttrDungeonInfo || !items.UseItem(_ticketID(), 1, eItemLogResult::D_USE_ATTR_TICKET, true))
        return {};
    int& best = AttrDungeonStepDic[currAttrDungeonInfo->attribute];
    best = std::max(best, currAttrDungeonInfo->stageIdx);
    SaveData();
    std::vector<Reward> granted;
    for (const Reward& reward : currAttrDungeonInfo->ClearRewardArray) {
        granted.emplace_back(reward.id, reward.count * (isRewardDouble ? 2 : 1));
        items.AcquireReward(granted.back(), eItemLogResult::I_GET_ATTR_DUNGEON_CLEAR_REWARD);
    }
    return granted;
}

std::optional<DungeonSweep> AttrDungeonSaveData::Sweep(EAttr attr) const {
    auto steps = StagesData::Instance()->GetAttrDungeonInfoList(attr);
    auto best = std::ranges::find(steps, GetAttrStep(attr), &AttrDungeonInfo::stageIdx);
    if (best == steps.end()) return {};
    bool isDouble = StagesData::AttrDungoenRewardDoubleDay(attr, ServerClock::NOW().DayOfWeek());
    return DungeonSweep{EStageType::AttrDungeon,
                        KZLocalization::ConstFormat("WITCH_STEP_NAME_N", (*best)->stageIdx),
                        _ticketID(),
                        eItemLogResult::SWEEP_ATTR_DUNGEON,
                        (*best)->ClearRewardArray,
                        EBehaviour::play_attr,
                        isDouble ? 2.0f : 1.0f};
}

void AttrDungeonSaveData::_ToDictionary_Child(ValueMap& dicData) const {
    for (size_t i = 0; i < selectDeckTypeArray.size(); ++i) {
        auto attribute = static_cast<EAttr>(i);
        const std::string& name = engine::EnumName(attribute);
        if (const int* step = AttrDungeonStepDic.Find(attribute)) dicData.Set(name, *step);
        dicData.Set(name + "_deck_type", selectDeckTypeArray[i]);
    }
}
void AttrDungeonSaveData::_Parce_Child(const ValueMap& dicData) {
    for (size_t i = 0; i < selectDeckTypeArray.size(); ++i) {
        auto attribute = static_cast<EAttr>(i);
        const std::string& name = engine::EnumName(attribute);
        if (dicData.Contains(name)) ReadSaved(dicData, name, AttrDungeonStepDic[attribute]);
        ReadDeck(dicData, name + "_deck_type", selectDeckTypeArray[i]);
    }
}

// --- gold dungeon

int GoldDungeonSaveData::_ticketID() const { return ItemsData::ITEM_ID_GOLD_DG_TICKET; }

void GoldDungeonSaveData::ClearGoldDungeon(int stageId, int count) {
    if (!ItemsData::Instance()->UseItem(_ticketID(), 1, eItemLogResult::D_PLAY_GOLD_DUNGEON, true)) return;
    bool isBetter = stageId > BestStep;
    if (isBetter || (stageId == BestStep && count > BestSlainCount)) {
        BestStep = stageId;
        BestSlainCount = count;
    }
    if (int* slain = DungeonClearDic.Find(stageId); !slain || *slain < count) {
        DungeonClearDic.Set(stageId, count);
        isBetter = true;
    }
    if (!isBetter) return;
    MarkChanged();
    SaveSchedule::ForceSave();
}

int GoldDungeonSaveData::GetDungeonClearCount(int step) const {
    const int* slain = DungeonClearDic.Find(step);
    return slain ? *slain : 0;
}

bool GoldDungeonSaveData::AvailableStartStep(int step) const {
    if (BestStep == -1) return step == 0;
    if (step != BestStep + 1) return step <= BestStep;
    const GoldDungeonRankInfo* grade = StagesData::Instance()->GetGoldDungeonRankRate(BestSlainCount);
    return grade && grade->isOpenNext;
}

std::string GoldDungeonSaveData::RemainResetStr() const {
    engine::DateTime now = ServerClock::NOW();
    return OtherExtension::ToLocalString(now.Date().AddDays(1) - now);
}
void GoldDungeonSaveData::SavePreset(EDeckType eDeckType, const std::vector<int>&) {
    selectDeckType = static_cast<int>(eDeckType);
    MarkChanged();
}

void GoldDungeonSaveData::_ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("BestStep", BestStep);
    dicData.Set("BestSlainCount", BestSlainCount);
    dicData.Set("select_deck_type", Text(selectDeckType));
    ValueMap clears;
    for (const auto& [step, slain] : DungeonClearDic) clears.Set("IDX_" + Text(step), slain);
    dicData.Set("DungeonClearDic", clears);
}
void GoldDungeonSaveData::_Parce_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "BestStep", BestStep);
    ReadSaved(dicData, "BestSlainCount", BestSlainCount);
    ReadDeck(dicData, "select_deck_type", selectDeckType);
    const Value* clears = dicData.Find("DungeonClearDic");
    if (!clears) return;
    DungeonClearDic.Clear();
    for (const auto& [key, slain] : clears->GetMap()) {
        size_t number = key.starts_with("IDX_") ? 4 : 0;
        DungeonClearDic.Set(KZUtils::GetIntFromString(std::string_view(key).substr(number)),
                            KZUtils::GetIntFromObject(slain));
    }
}

// --- experience dungeon

int ExpDungeonSaveData::_ticketID() const { return ItemsData::ITEM_ID_EXP_DG_TICKET; }
void ExpDungeonSaveData::Clear(const ExpDungeonInfo& stageInfo) {
    currStage = std::max(currStage, stageInfo.stageIdx);
    MarkChanged();
    auto& items = *ItemsData::Instance();
    items.UseItem(_ticketID(), 1, eItemLogResult::D_PLAY_EXP_DG, true);
    items.AcquireReward(stageInfo.ClearRewardArray, eItemLogResult::I_EXP_DUNGEON_REWARD);
    SaveSchedule::ForceSave();
}
void ExpDungeonSaveData::SavePreset(EDeckType eDeckType, const std::vector<int>&) {
    selectDeckType = static_cast<int>(eDeckType);
    SaveData();
}
void ExpDungeonSaveData::_ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("currStage", Text(currStage));
    dicData.Set("select_deck_type", Text(selectDeckType));
}
void ExpDungeonSaveData::_Parce_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "currStage", currStage);
    ReadDeck(dicData, "select_deck_type", selectDeckType);
}

// --- time attack

int TimeAttackSaveData::_ticketID() const { return ItemsData::ITEM_ID_TIMEATTACK_TICKET; }
bool TimeAttackSaveData::SetSeasonIndex(int index) {
    if (index == _seasonIndex) return false;
    _seasonIndex = index;
    shopBuyInfoDic.Clear();
    MarkChanged();
    return true;
}
int TimeAttackSaveData::GetBuyCount(const std::string& key) const {
    const int* count = shopBuyInfoDic.Find(key);
    return count ? *count : 0;
}
void TimeAttackSaveData::BuyShopItem(const std::string& key) {
    ++shopBuyInfoDic[key];
    MarkChanged();
}
void TimeAttackSaveData::SavePreset(EDeckType eDeckType, const std::vector<int>&) {
    selectDeckType = static_cast<int>(eDeckType);
    MarkChanged();
}
void TimeAttackSaveData::_ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("select_deck_type", Text(selectDeckType));
    ValueMap purchases;
    for (const auto& [key, count] : shopBuyInfoDic) purchases.Set(key, count);
    dicData.Set("shopBuyInfoDic", purchases);
    dicData.Set("seasonIndex", _seasonIndex);
}
void TimeAttackSaveData::_Parce_Child(const ValueMap& dicData) {
    ReadDeck(dicData, "select_deck_type", selectDeckType);
    ReadSaved(dicData, "seasonIndex", _seasonIndex);
    const Value* purchases = dicData.Find("shopBuyInfoDic");
    if (!purchases || !purchases->IsMap()) return;
    shopBuyInfoDic.Clear();
    for (const auto& [key, count] : purchases->GetMap())
        shopBuyInfoDic.Add(key, KZUtils::GetIntFromObject(count));
}

}  // namespace Kazven::Data
