#include "data/stages/StagesData.h"

#include <algorithm>
#include <array>

#include "data/framework/LoadRows.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "foundation/Const.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"

namespace Kazven::Data {

ENGINE_COMPONENT(StagesData);

namespace {

constexpr int DefaultWitchId = 100001;
constexpr float HighestStageRate = 1.2f;

template <class Info>
const Info* Nearest(const std::vector<std::shared_ptr<const Info>>& rows, int idx) {
    if (rows.empty()) return nullptr;
    return rows[static_cast<size_t>(std::clamp(idx, 0, static_cast<int>(rows.size()) - 1))].get();
}

}  // namespace

bool StagesData::AttrDungoenRewardDoubleDay(EAttr attr, int dayOfWeek) {
    bool weekend = dayOfWeek == 0 || dayOfWeek == 6;
    return attr <= EAttr::Dark && (weekend || static_cast<int>(attr) == dayOfWeek - 1);
}
EAttr StagesData::AttrDgDayofAttr(int dayOfWeek) {
    return dayOfWeek >= 1 && dayOfWeek <= 5 ? static_cast<EAttr>(dayOfWeek - 1) : EAttr::Water;
}

engine::Task<> StagesData::InitializeAsync() {
    mStageInfoList = co_await LoadRows<StageInfo>("StageTable");
    mEpFirstStageDic.Clear();
    mCachedStage.Clear();
    for (const auto& stage : mStageInfoList) {
        mEpFirstStageDic.Add(stage->episodeId, stage);
        mCachedStage[stage->episodeId].push_back(stage.get());
    }

    _stageGroupInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("StageGroupTable")) {
        StageGroupInfo group(row);
        _stageGroupInfoDic.Add(group.id, group);
    }
    TowerInfoDic.Clear();
    for (const auto& floor : co_await LoadRows<TowerStageInfo>("TowerStageTable"))
        if (!TowerInfoDic.Add(floor->stageIdx, floor))
            throw TableError("TowerStageTable: floor " + std::to_string(floor->stageIdx) + " stands twice");
    mAttrDungeonInfoDic.Clear();
    for (const auto& step : co_await LoadRows<AttrDungeonInfo>("AttrDungeonTable"))
        mAttrDungeonInfoDic.Add(step->stageId, step);
    WitchStepupDungeonInfoList.Clear();
    for (const auto& step : co_await LoadRows<WitchStepupDungeonInfo>("WitchStepupDungeonTable"))
        if (!WitchStepupDungeonInfoList.Add(step->stageIdx, step))
            throw TableError("WitchStepupDungeonTable: step " + std::to_string(step->stageIdx) +
                             " stands twice");

    GoldDungeonInfoList = co_await LoadRows<GoldDungeonInfo>("GoldDungeonTable");
    std::ranges::stable_sort(GoldDungeonInfoList, {}, [](const auto& step) { return step->stageIdx; });
    GoldDungeonRankList.clear();
    for (const Row& row : co_await CsvReader::LoadTable("GoldDungeonRankTable"))
        GoldDungeonRankList.emplace_back(row);
    std::ranges::stable_sort(GoldDungeonRankList, {}, &GoldDungeonRankInfo::rank);
    ExpDungeonInfoList = co_await LoadRows<ExpDungeonInfo>("ExpDungeonTable");
    std::ranges::stable_sort(ExpDungeonInfoList, {}, [](const auto& step) { return step->stageIdx; });

    timeAttackSeasonRewardInfoList.clear();
    for (const Row& row : co_await CsvReader::LoadTable("TimeAttackSeasonRewardTable"))
        timeAttackSeasonRewardInfoList.emplace_back(row);
    std::ranges::stable_sort(timeAttackSeasonRewardInfoList, {}, &TimeAttackSeasonRewardInfo::id);
    timeAttackStageList = co_await LoadRows<TimeAttackStageInfo>("TimeAttackStageTable");
    timeAttackShopInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("TimeAttackShopTable")) {
        TimeAttackShopInfo goods(row);
        timeAttackShopInfoDic.Add(goods.key, goods);
    }

    towerSaveData = std::make_shared<TowerSaveData>();
    attrDungeonSaveData = std::make_shared<AttrDungeonSaveData>();
    GoldDungeonInstance = std::make_shared<GoldDungeonSaveData>();
    ExpDungeonSaveInst = std::make_shared<ExpDungeonSaveData>();
    timeAttackSaveData = std::make_shared<TimeAttackSaveData>();
    StageRewardForUIDic.Clear();
    mStage = std::make_shared<Stage>();
    mStage->CurrStage = 1;
    SetDragonLordId(DefaultWitchId);
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

void StagesData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    const std::shared_ptr<BaseServerData> records[] = {mStage,
                                                       towerSaveData,
                                                       attrDungeonSaveData,
                                                       GoldDungeonInstance,
                                                       ExpDungeonSaveInst,
                                                       timeAttackSaveData};
    for (const auto& kept : records)
        if (kept->DataType() == type) kept->Parse(record.GetMap());
}

void StagesData::SetCurrStage(int stage) {
    mStage->CurrStage = stage;
    SaveData(mStage);
}

void StagesData::SetMainStageInfo() {
    int stage = std::clamp(CurrStage(), 1, std::max(GetMaxStageCount(), 1));
    if (stage != CurrStage()) SetCurrStage(stage);
    CurrStageInfo = GetMainStageInfo(stage);
}

void StagesData::LogMainStage() {
    bool isRecord = CurrStage() > UserData::Instance()->HighestStage();
    UserData::Instance()->SetHighestStage(CurrStage());
    if (isRecord) GlobalBuffManager::Instance()->ComputeWitchSkinBuffRuntime();
    BehaviourTracker::Append(EBehaviour::reach_stg, UserData::Instance()->HighestStage(), 0);
}

bool StagesData::ProceedStage() {
    LogMainStage();
    BehaviourTracker::Append(EBehaviour::clr_stg, 1, 0);
    UserData::Instance()->SetLastActiveTime();
    if (!ChallengeStage) return false;

    std::string background = CurrStageInfo ? CurrStageInfo->bgPrefab : "";
    SetCurrStage(CurrStage() + 1);
    mStage->SetBossBattle(false);
    if (CurrStage() > GetMaxStageCount()) {
        KZUtils::Tell("최대 스테이지 도달");
        SetCurrStage(GetMaxStageCount());
    }
    SetMainStageInfo();
    if (CurrStage() > Const::IN_APP_REVIEW_STAGE) Outer().AddReserveUI(EContents::InAppReview);
    return CurrStageInfo && CurrStageInfo->bgPrefab != background;
}

void StagesData::RetreatStage() {
    if (!ChallengeStage) return;
    ChallengeStage = false;
    SetMainStageInfo();
    UserData::Instance()->SetLastActiveTime();
}

const StageInfo* StagesData::GetMainStageInfo(int stage) const {
    return stage >= 1 && stage <= GetMaxStageCount() ? mStageInfoList[static_cast<size_t>(stage) - 1].get()
                                                     : nullptr;
}

std::string StagesData::GetMainStageChapterEpiName(int index) const {
    const StageInfo* stage = index > 0 ? GetMainStageInfo(index + 1) : nullptr;
    return stage ? stage->Name() : "";
}

bool StagesData::CheckEpisode(int key) const {
    const StageInfo* first = mEpFirstStageDic.FindPointee(key);
    return first && UserData::Instance()->HighestStage() >= first->stageIdx - 1;
}

int StagesData::DragonLordId() const {
    return mStage && mStage->CurrDlid > 0 ? mStage->CurrDlid : DefaultWitchId;
}
void StagesData::SetDragonLordId(int id) {
    mStage->CurrDlid = id;
    SaveData(mStage);
}

float StagesData::ProceedStageRate() const {
    int highest = UserData::Instance()->HighestStage();
    if (highest <= 0) return HighestStageRate;
    return std::clamp(static_cast<float>(CurrStage()) / static_cast<float>(highest), 0.0f, HighestStageRate);
}

void StagesData::AppendStageClearReward(int id, double cnt) {
    StageRewardForUIDic[id] += cnt;
    CB_RefreshStageRewardUI_Reward();
    Outer().ShowStageRewardText(id, cnt);
}
void StagesData::ClearStageClearDic() {
    StageRewardForUIDic.Clear();
    SlainMonsterForUI = 0;
    StageTimeForUI = 0;
    CB_RefreshStageRewardUI_Reward();
    CB_RefreshStageRewardUI_Time();
    CB_RefreshStageRewardUI_ClearCount();
}
void StagesData::AppendStageClearTime(float dt) {
    StageTimeForUI += dt;
    CB_RefreshStageRewardUI_Time();
}
void StagesData::ApeendMonsterSlainCount(int count) {
    SlainMonsterForUI += count;
    CB_RefreshStageRewardUI_ClearCount();
}

const TowerStageInfo* StagesData::GetTowerStageInfo(int stageIdx) const {
    return TowerInfoDic.FindPointee(stageIdx);
}
void StagesData::SetTowerStageInfo(int stageIdx) {
    if (const TowerStageInfo* floor = GetTowerStageInfo(stageIdx)) CurrStageInfo = floor;
}
const TowerStageInfo* StagesData::GetSweepTowerStageInfo(int stageIdx) const {
    int floors = static_cast<int>(TowerInfoDic.Size());
    const TowerStageInfo* floor = GetTowerStageInfo(stageIdx);
    return floor || stageIdx < floors ? floor : GetTowerStageInfo(floors);
}
std::vector<const TowerStageInfo*> StagesData::GetTowerStageInfoList() const {
    std::vector<const TowerStageInfo*> floors;
    for (const auto& [idx, floor] : TowerInfoDic) floors.push_back(floor.get());
    return floors;
}

std::vector<const AttrDungeonInfo*> StagesData::GetAttrDungeonInfoList(EAttr attr) const {
    std::vector<const AttrDungeonInfo*> steps;
    for (const auto& [id, step] : mAttrDungeonInfoDic)
        if (step->attribute == attr) steps.push_back(step.get());
    return steps;
}
const AttrDungeonInfo* StagesData::GetAttrDungeonInfo(int id) const {
    return mAttrDungeonInfoDic.FindPointee(id);
}
const AttrDungeonInfo* StagesData::SetAttrDungeonInfo(int stageId) {
    const AttrDungeonInfo* step = GetAttrDungeonInfo(stageId);
    if (step) CurrStageInfo = step;
    return step;
}

const WitchStepupDungeonInfo* StagesData::GetWitchStepupDungeonInfo(int idx) const {
    return WitchStepupDungeonInfoList.FindPointee(idx);
}
const GoldDungeonInfo* StagesData::GetGoldDUngeonInfo(int idx) const {
    return Nearest(GoldDungeonInfoList, idx);
}
const ExpDungeonInfo* StagesData::GetExpDungeonInfo(int idx) const {
    return Nearest(ExpDungeonInfoList, idx);
}

const GoldDungeonRankInfo* StagesData::GetGoldDungeonRankRate(int count) const {
    auto grade = std::ranges::find_if(GoldDungeonRankList,
                                      [=](const auto& g) { return g.min <= count && count <= g.max; });
    return grade == GoldDungeonRankList.end() ? nullptr : &*grade;
}

std::vector<const TimeAttackShopInfo*> StagesData::GetTimeAttackShopInfoList() const {
    std::vector<const TimeAttackShopInfo*> goods;
    for (const auto& [key, info] : timeAttackShopInfoDic) goods.push_back(&info);
    std::ranges::stable_sort(goods, {}, &TimeAttackShopInfo::priority);
    return goods;
}
std::vector<Reward> StagesData::PurchaseTimeAttackShop(const TimeAttackShopInfo& info) {
    if (info.limit != -1 && GetTimeAttackShopBuyCount(info.key) >= info.limit) {
        KZUtils::Tell("No_More_Buy");
        return {};
    }
    ItemsData& items = *ItemsData::Instance();
    if (!items.Pay(info.cost.id, info.cost.count, eItemLogResult::D_TIMEATTACK_SHOP)) return {};
    BuyTimeAttackShopItem(info.key);
    std::vector<Reward> goods{info.reward};
    items.AcquireReward(goods, eItemLogResult::I_TIMEATTACK_SHOP);
    SaveSchedule::ForceSave();
    return goods;
}
void StagesData::SetTimeAttackSeason(int idx) {
    if (timeAttackSaveData->SetSeasonIndex(idx)) SaveSchedule::ForceSave();
}

bool StagesData::CheckContentsTicketReset() {
    bool reset = false;
    for (kzTicketDungeonSaveData* record :
         std::initializer_list<kzTicketDungeonSaveData*>{attrDungeonSaveData.get(), GoldDungeonInstance.get(),
                                                         ExpDungeonSaveInst.get(), timeAttackSaveData.get()})
        reset |= record->CheckDungeonReset();
    SaveSchedule::ForceSave();
    return reset;
}

}  // namespace Kazven::Data
