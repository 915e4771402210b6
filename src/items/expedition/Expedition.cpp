#include "items/expedition/Expedition.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "data/framework/CsvReader.h"
#include "data/framework/SaveSchedule.h"
#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "foundation/ContainerExtension.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "foundation/ServerClock.h"
#include "items/expedition/ExpeditionTeam.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/Pet.h"

namespace Kazven::Data {

ENGINE_COMPONENT(ExpeditionData);

namespace {

using engine::TimeSpan;

constexpr int Columns = 10;

int64_t Now() { return ServerClock::CURRENT_TICKS(); }
ExpeditionData& Manager() { return *ExpeditionData::Instance(); }
void MarkChanged() { Manager().SaveData(Manager().ExpeditionInstance); }

bool Refuse(const char* reason) {
    KZUtils::Tell(reason);
    return false;
}
bool PayDiamonds(double price, eItemLogResult reason) {
    return price <= 0 || ItemsData::Instance()->UseItem(ItemsData::ITEM_ID_DIAMOND, price, reason, true) ||
           Refuse("NOT_ENOUGH_DIAMOND");
}

}  // namespace

ExpeditionInfo::ExpeditionInfo(const Row& row)
    : Id(row.Int("id")),
      Lv(row.Int("lv")),
      NeedExp(row.Int("need_exp")),
      PreExp(row.Int("pre_exp")),
      loc_name(row.Text("loc_name")),
      MaxSlotCnt(row.Int("max_slot_cnt")),
      IsMaxLv(row.Int("is_max") == 1) {
    for (int i = 0; i < Columns; ++i) {
        std::string column = "rate_" + std::to_string(i);
        if (row.Text(column).empty()) break;
        ProbArray.push_back(row.Float(column));
    }
}
std::string ExpeditionInfo::Name() const { return KZLocalization::Get(loc_name); }
int ExpeditionInfo::RandomProb() const { return KZUtils::GetRandomIdx(ProbArray); }

ExpeditionPool::ExpeditionPool(const Row& row)
    : Id(row.Int("id")),
      loc_name(row.Text("loc_name")),
      Rank(row.Int("rank")),
      Exp(row.Int("exp")),
      Time(row.Int("time")),
      Reward(row.GetReward("reward")) {
    for (int i = 0; i < Columns; ++i) {
        std::string type = "type_" + std::to_string(i), value = "type_value_" + std::to_string(i);
        if (row.Text(type).empty()) break;
        row.Need({value});
        ConditionTypeArray.push_back(row.Enum<EExpeditionConditionType>(type));
        ConditionCntArray.push_back(row.Int(value));
    }
}
std::string ExpeditionPool::Name() const { return KZLocalization::Get(loc_name); }

bool ExpeditionPool::CheckCondition(const Pet& pet, size_t condition) const {
    int value = ConditionCntArray[condition];
    switch (ConditionTypeArray[condition]) {
        case EExpeditionConditionType::Lv: return pet.Lv >= value;
        case EExpeditionConditionType::Attr: return static_cast<int>(pet.Attr()) == value;
        case EExpeditionConditionType::Race: return static_cast<int>(pet.Race()) == value;
        case EExpeditionConditionType::Elite: return pet.Elite >= value;
    }
    return false;
}

void ExpeditionItem::SetInfo(const ExpeditionPool& offer) {
    TableInfo = &offer;
    Id = offer.Id;
    RewardId = offer.Reward.id;
    RewardCnt = ItemsData::CountOf(offer.Reward);
    EndTimeTick = 0;
    PetIdList.clear();
}

void ExpeditionItem::TakeNewOffer() {
    if (const ExpeditionPool* offer = Manager().PeekExpeditionPool()) SetInfo(*offer);
}

float ExpeditionItem::RemainTimeRatio() const {
    if (!TableInfo || TableInfo->Time <= 0) return 1;
    double left = static_cast<double>(EndTimeTick - Now());
    return static_cast<float>(1 - left / (TableInfo->Time * static_cast<double>(TimeSpan::TicksPerMinute)));
}
std::string ExpeditionItem::RemainTimeStr() const {
    return OtherExtension::ToLocalString(TimeSpan{EndTimeTick - Now()});
}
double ExpeditionItem::RemainHour() const {
    return std::max(1.0, std::floor(TimeSpan{EndTimeTick - Now()}.TotalHours() + 1));
}

bool ExpeditionItem::IsRunning() const { return !IsIdle() && Now() < EndTimeTick; }

bool ExpeditionItem::Send(const ExpeditionTeam& team) {
    if (!IsIdle() || TableInfo != &team.Offer()) return false;
    if (!team.MeetsAll()) return Refuse("EXPEDITION_NOT_ENOUGH_CONDITION");
    if (!team.IsFull()) return Refuse("EXPEDITION_NOT_ENOUGH_PET_COUNT");
    PetIdList = team.PetIds();
    Start();
    return true;
}

std::optional<Reward> ExpeditionItem::Claim() {
    if (IsIdle() || IsRunning()) return {};
    Reward earned(RewardId, RewardCnt);
    GetReward();
    return earned;
}

std::optional<Reward> ExpeditionItem::ClaimNow() {
    if (!IsRunning()) return Claim();
    if (!PayDiamonds(ClaimNowCost(), eItemLogResult::D_EXPEDITION_FORCE_REWARD)) return {};
    Reward earned(RewardId, RewardCnt);
    ForceReward();
    return earned;
}

bool ExpeditionItem::Change() {
    if (!IsOpen() || !IsIdle()) return false;
    Expedition& expedition = *Manager().ExpeditionInstance;
    if (expedition.AvailableFreeChange())
        expedition.FreeChange();
    else if (!PayDiamonds(Expedition::ChangeCost, eItemLogResult::D_EXPEDITION_CHANGE))
        return false;
    ChangePool();
    return true;
}

void ExpeditionItem::Start() {
    if (!TableInfo) return;
    EndTimeTick = Now() + TableInfo->Time * TimeSpan::TicksPerMinute;
    MarkChanged();
    BehaviourTracker::Append(EBehaviour::start_expedition, 1, 0);
    SaveSchedule::ForceSave();
}

void ExpeditionItem::Collect(eItemLogResult reason) {
    if (IsIdle()) return;  // an idle slot has earned nothing
    int exp = TableInfo ? TableInfo->Exp : 0;
    ItemsData::Instance()->AcquireReward(RewardId, RewardCnt, reason);
    // The run ends first, so that it cannot be collected again when no new offer is found.
    EndTimeTick = 0;
    PetIdList.clear();
    Manager().ExpeditionInstance->AddExp(exp);
    TakeNewOffer();
    MarkChanged();
    BehaviourTracker::Append(EBehaviour::complete_expedition, 1, 0);
    SaveSchedule::ForceSave();
}

void ExpeditionItem::Cancel() {
    EndTimeTick = 0;
    PetIdList.clear();
    if (!TableInfo) TakeNewOffer();  // theirs is no longer made
    MarkChanged();
    SaveSchedule::ForceSave();
}

void ExpeditionItem::ChangePool() {
    TakeNewOffer();
    MarkChanged();
    SaveSchedule::ForceSave();
}

ValueMap ExpeditionItem::ToDictionary() const {
    return {{"Id", Id},
            {"RewardId", RewardId},
            {"RewardCnt", RewardCnt},
            {"EndTimeTick", EndTimeTick},
            {"PetList", ValueList(PetIdList.begin(), PetIdList.end())}};
}

void ExpeditionItem::Parse(const ValueMap& dicData) {
    ReadSaved(dicData, "Id", Id);
    ReadSaved(dicData, "RewardId", RewardId);
    ReadSaved(dicData, "RewardCnt", RewardCnt);
    ReadSaved(dicData, "EndTimeTick", EndTimeTick);
    ReadSaved(dicData, "PetList", PetIdList);
    if (Id == 0) return;
    TableInfo = Manager().GetExpeditionPool(Id);
    // An idle offer that is no longer made gives its place to another; a run goes on and pays what it
    // promised.
    if (!TableInfo && IsIdle()) {
        TakeNewOffer();
        MarkChanged();
    }
}

Expedition::Expedition() : TodayDateTick(ServerClock::TODAY_DATE_TICKS()) {}

void Expedition::AddExp(int exp) {
    Exp += exp;
    if (TableInfo && Exp >= TableInfo->NeedExp) SetLevel();
    MarkChanged();
}
void Expedition::SetLevel() {
    TableInfo = Manager().GetCurrentExpeditionInfo();
    for (ExpeditionItem& slot : ExpeditionItemList) {
        if (slot.Idx >= TableInfo->MaxSlotCnt || slot.IsOpen()) continue;
        slot.TakeNewOffer();
        MarkChanged();
    }
}

void Expedition::FreeChange() {
    --FreeChangeCnt;
    MarkChanged();
}

int Expedition::AvailableChangeCnt() const {
    return static_cast<int>(std::ranges::count_if(
        ExpeditionItemList, [](const auto& slot) { return slot.IsOpen() && slot.IsIdle(); }));
}

void Expedition::ChangeAll() {
    for (ExpeditionItem& slot : ExpeditionItemList) {
        if (!slot.IsOpen() || !slot.IsIdle()) continue;
        slot.TakeNewOffer();
        if (FreeChangeCnt > 0) --FreeChangeCnt;
    }
    MarkChanged();
}

double Expedition::ChangeIdleCost() const {
    return ChangeCost * std::max(0, AvailableChangeCnt() - FreeChangeCnt);
}
bool Expedition::ChangeIdle() {
    if (AvailableChangeCnt() == 0) return Refuse("EXPEDITION_ALL_AWAY");
    if (!PayDiamonds(ChangeIdleCost(), eItemLogResult::D_EXPEDITION_CHANGE)) return false;
    ChangeAll();
    SaveSchedule::ForceSave();
    return true;
}

void Expedition::GrantAdvertBonus(const Reward& earned) {
    BehaviourTracker::Append(EBehaviour::watch_adv, 1, 0);
    ItemsData::Instance()->AcquireReward(AdvertBonus(earned), eItemLogResult::I_EXPEDITION_REWARD_AD);
    SaveSchedule::ForceSave();
}

bool Expedition::ContainsPet(int petId) const {
    return std::ranges::any_of(ExpeditionItemList, [=](const auto& slot) {
        return slot.IsOpen() && std::ranges::find(slot.PetIdList, petId) != slot.PetIdList.end();
    });
}

bool Expedition::CheckReset() {
    if (TodayDateTick == ServerClock::TODAY_DATE_TICKS()) return false;
    FreeChangeCnt = FreeChanges;
    TodayDateTick = ServerClock::TODAY_DATE_TICKS();
    return true;
}

bool Expedition::IsCanGetReward() const {
    return std::ranges::any_of(ExpeditionItemList, [](const auto& slot) {
        return slot.IsOpen() && slot.EndTimeTick != 0 && slot.EndTimeTick < Now();
    });
}

void Expedition::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("EXP", Exp);
    dicData.Set("TodayDateTick", TodayDateTick);
    dicData.Set("FreeChangeCnt", FreeChangeCnt);
    ValueList slots;
    for (const ExpeditionItem& slot : ExpeditionItemList) slots.push_back(slot.ToDictionary());
    dicData.Set("ExpeditionItemList", std::move(slots));
}

void Expedition::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "EXP", Exp);
    ReadSaved(dicData, "TodayDateTick", TodayDateTick);
    ReadSaved(dicData, "FreeChangeCnt", FreeChangeCnt);
    const Value* saved = dicData.Find("ExpeditionItemList");
    if (!saved) return;
    ValueList slots = SavedList(*saved);
    for (size_t i = 0; i < std::min(slots.size(), ExpeditionItemList.size()); ++i)
        if (slots[i].IsMap()) ExpeditionItemList[i].Parse(slots[i].GetMap());
}

engine::Task<> ExpeditionData::InitializeAsync() {
    ExpeditionInfoList.clear();
    for (const Row& row : co_await CsvReader::LoadTable("ExpeditionInfoTable"))
        ExpeditionInfoList.emplace_back(row);
    std::ranges::sort(ExpeditionInfoList, {},
                      [](const auto& info) { return std::tuple(info.NeedExp, info.Lv, info.Id); });
    ExpeditionPoolDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("ExpeditionPoolTable")) {
        auto offer = std::make_shared<const ExpeditionPool>(row);
        ExpeditionPoolDic[offer->Rank].push_back(offer);
    }
    if (ExpeditionInfoList.empty()) throw TableError("ExpeditionInfoTable has no level");

    ExpeditionInstance = std::make_shared<Expedition>();
    ExpeditionInstance->TableInfo = GetCurrentExpeditionInfo();
    for (int idx = 0; idx < static_cast<int>(Expedition::Slots); ++idx) {
        ExpeditionItem& slot = ExpeditionInstance->ExpeditionItemList.emplace_back(idx);
        const ExpeditionPool* offer =
            idx < ExpeditionInstance->TableInfo->MaxSlotCnt ? PeekFirestExpeditionPool() : nullptr;
        if (offer) slot.SetInfo(*offer);
    }
    SaveData(ExpeditionInstance);
    InstanceDataManager::Instance()->TryAddManager(*this, "Expedition");
}

void ExpeditionData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type != EDataType::Expedition) return;
    ExpeditionInstance->Parse(record.GetMap());
    ExpeditionInstance->SetLevel();
    if (ExpeditionInstance->CheckReset()) SaveData(ExpeditionInstance);
}

const ExpeditionInfo* ExpeditionData::GetCurrentExpeditionInfo() const {
    int exp = ExpeditionInstance ? ExpeditionInstance->Exp : 0;
    auto level =
        std::ranges::find_if(ExpeditionInfoList, [=](const auto& info) { return info.NeedExp > exp; });
    return level == ExpeditionInfoList.end() ? &ExpeditionInfoList.back() : &*level;
}

const ExpeditionInfo* ExpeditionData::GetLimitExpeditionInfo(int idx) const {
    auto level = std::ranges::find(ExpeditionInfoList, idx + 1, &ExpeditionInfo::MaxSlotCnt);
    return level == ExpeditionInfoList.end() ? nullptr : &*level;
}

const ExpeditionPool* ExpeditionData::PeekFirestExpeditionPool() const {
    const auto* offers = ExpeditionPoolDic.Find(1);
    return offers ? ContainerExtension::GetRandom(*offers).get() : nullptr;
}
const ExpeditionPool* ExpeditionData::PeekExpeditionPool() const {
    const auto* offers = ExpeditionPoolDic.Find(GetCurrentExpeditionInfo()->RandomProb() + 1);
    return offers ? ContainerExtension::GetRandom(*offers).get() : nullptr;
}

const ExpeditionPool* ExpeditionData::GetExpeditionPool(int id) const {
    for (const auto& [rank, offers] : ExpeditionPoolDic)
        for (const auto& offer : offers)
            if (offer->Id == id) return offer.get();
    return nullptr;
}

bool ExpeditionData::CheckAvailableExpedition() const {
    return std::ranges::any_of(ExpeditionInstance->ExpeditionItemList, [](const ExpeditionItem& slot) {
        if (!slot.TableInfo) return false;
        if (!slot.IsIdle()) return Now() >= slot.EndTimeTick;
        ExpeditionTeam team(*slot.TableInfo);
        return team.Choose() && team.IsFull() && team.MeetsAll();
    });
}

}  // namespace Kazven::Data
