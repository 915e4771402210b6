#include "items/lab/LabsData.h"

#include <algorithm>

#include "data/framework/LoadRows.h"
#include "data/framework/SaveSchedule.h"
#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"

namespace Kazven::Data {

ENGINE_COMPONENT(LabsData);

Lab_ResearchInfo::Lab_ResearchInfo(const Row& row)
    : id(row.Int("id")),
      icon_key(row.Text("icon_key")),
      buff_id(row.Int("buff_id")),
      maxLv(row.Int("max_lv")),
      conditionKeyList(row.Ids("condition")),
      group(row.Int("group")),
      isInfinity(row.Int("is_infinity") != 0),
      pos_Y(row.Int("pos_y")) {}

Reward Lab_ResearchInfo::cost() const {
    return {ItemsData::ITEM_ID_RESEARCH_COIN, LabsData::Instance()->GetResearchLv(id) + 1.0};
}

bool Lab_ResearchInfo::CheckCondition(bool showTooltip) const {
    bool met = std::ranges::all_of(conditionList, [](const auto& condition) {
        return LabsData::Instance()->GetResearchLv(condition.first) >= condition.second;
    });
    if (!met && showTooltip) KZUtils::Tell("LAB_RESEARCH_CONDTION");
    return met;
}

bool Lab_ResearchInfo::CheckStart() const {
    return ItemsData::Instance()->UseableItem(cost().id, cost().count);
}
bool Lab_ResearchInfo::UseCost() const {
    return ItemsData::Instance()->UseItem(cost().id, cost().count, eItemLogResult::D_LAB_RESEARCH_COST, true);
}
void Lab_ResearchInfo::GetCost() const {
    ItemsData::Instance()->AcquireReward(cost(), eItemLogResult::I_LAB_RESEARCH_COST);
}

const Lab_ResearchInfo* Lab_ResearchInfoGroup::GetAvailableInfo() const {
    for (const Lab_ResearchInfo* info : infoList)
        if (info->CheckCondition(false) && LabsData::Instance()->GetResearchLv(info->id) < info->maxLv)
            return info;
    return nullptr;
}
const Lab_ResearchInfo* Lab_ResearchInfoGroup::GetInfo(int id) const {
    auto found = std::ranges::find(infoList, id, &Lab_ResearchInfo::id);
    return found == infoList.end() ? nullptr : *found;
}

void LabResearch::CompleteLabReserch() {
    ++lv;
    LabsData::Instance()->SaveData(*this);
}
void LabResearch::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("id", id);
    dicData.Set("lv", lv);
}
void LabResearch::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "id", id);
    ReadSaved(dicData, "lv", lv);
}

engine::Task<> LabsData::InitializeAsync() {
    LabResearchInfoGroupList.clear();
    mCachedVaildResearchInfo.clear();
    co_await LoadRows(LabResearchInfoDic, "LabResearchTable");
    LabAlchemyInfoList.clear();
    for (const Row& row : co_await CsvReader::LoadTable("LabAlchemyTable"))
        LabAlchemyInfoList.emplace_back(row);

    for (const auto& [id, info] : LabResearchInfoDic)
        for (int opened : info->conditionKeyList)
            if (auto* target = LabResearchInfoDic.Find(opened))
                if (!(*target)->conditionList.Add(id, info->maxLv))
                    throw TableError("LabResearchTable: research " + std::to_string(id) +
                                     " names one research twice");

    CheckDecompositionShopReset();
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

void LabsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type == EDataType::LabDecompositionShop) LabDecompositionShopData->Parse(record.GetMap());
    if (type != EDataType::Lab_Research) return;
    auto loaded = std::make_shared<LabResearch>();
    loaded->Parse(record.GetMap());
    if (LabResearchInfoDic.Contains(loaded->id)) LabResearchDic.Add(loaded->id, loaded);
}

void LabsData::Initialize() {
    GetCachedVaildResearchInfo();
    SaveSchedule::ForceSave();
}

void LabsData::GetCachedVaildResearchInfo() { mCachedVaildResearchInfo = GetVaildResearchInfos(); }

std::vector<const Lab_ResearchInfo*> LabsData::GetVaildResearchInfos() {
    std::vector<const Lab_ResearchInfo*> startable;
    for (const auto& [id, info] : LabResearchInfoDic)
        if (info->CheckCondition(false) && (info->isInfinity || GetResearchLv(id) < info->maxLv))
            startable.push_back(info.get());
    return startable;
}

int LabsData::GetResearchLv(int id) const {
    const auto* research = LabResearchDic.Find(id);
    return research ? (*research)->lv : 0;
}

int LabsData::GetTotalResearchLv() const {
    int total = 0;
    for (const auto& [id, research] : LabResearchDic) total += research->lv;
    return total;
}

const Lab_ResearchInfo* LabsData::FindResearchInfoById(int id) const {
    return LabResearchInfoDic.FindPointee(id);
}

const std::vector<Lab_ResearchInfoGroup>& LabsData::GetResearchInfosGroup() {
    if (!LabResearchInfoGroupList.empty()) return LabResearchInfoGroupList;
    for (const auto& [id, info] : LabResearchInfoDic) {
        auto group = std::ranges::find(LabResearchInfoGroupList, info->group, &Lab_ResearchInfoGroup::group);
        if (group == LabResearchInfoGroupList.end())
            group = LabResearchInfoGroupList.insert(group, Lab_ResearchInfoGroup{info->group, {}});
        group->infoList.push_back(info.get());
    }
    std::ranges::sort(LabResearchInfoGroupList, {}, &Lab_ResearchInfoGroup::group);
    return LabResearchInfoGroupList;
}

bool LabsData::AvailableLabResearch() const {
    return std::ranges::any_of(mCachedVaildResearchInfo, [](const Lab_ResearchInfo* info) {
        return info->CheckCondition(false) && info->CheckStart();
    });
}

void LabsData::AddResearchLv(const Lab_ResearchInfo& info) {
    auto& research = LabResearchDic[info.id];
    if (!research) {
        research = std::make_shared<LabResearch>();
        research->id = info.id;
    }
    research->CompleteLabReserch();
}

void LabsData::EndLabResearch(const Lab_ResearchInfo& info) {
    AddResearchLv(info);
    int level = GetResearchLv(info.id);
    GlobalBuffManager::Instance()->ComputeLabBuff(info.buff_id, level, level - 1, info.id);
    BehaviourTracker::Append(EBehaviour::complete_research_id, 1, info.id);
    ItemsData::Instance()->AllItemCalcExpandLimitCount();
    BehaviourTracker::Append(EBehaviour::end_lab_research, 1, 0);
    BehaviourTracker::Append(EBehaviour::total_research_lv, 1, 0);
    KZUtils::Tell("LAB_RESEARCH_COMPLETE_TOAST");
}

bool LabsData::Research(const Lab_ResearchInfo& info) {
    if (GetResearchLv(info.id) >= info.maxLv) {
        KZUtils::Tell("LAB_RESEARCH_COMPLETE");
        return false;
    }
    if (!info.CheckCondition(true)) return false;
    if (!info.UseCost()) {
        Outer().ShowToastNotEnoughItem(info.cost().id);
        return false;
    }
    EndLabResearch(info);
    GetCachedVaildResearchInfo();
    SaveSchedule::ForceSave();
    return true;
}

}  // namespace Kazven::Data
