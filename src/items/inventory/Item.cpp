#include "items/inventory/Item.h"

#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "foundation/LogManager.h"
#include "foundation/ServerClock.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"

namespace Kazven::Data {

Item::Item(int id, double count, double limit_count, bool bDaily, EItemType type)
    : Id(id), Cnt(count), IType(type) {
    SetLimit(limit_count, bDaily);
    CalcExpandLimitCount();
}

void Item::SetLimit(double limit_count, bool bDaily) {
    limitCnt = limit_count;
    bLimitCnt = limit_count > 0;
    bDailyLimit = bDaily;
}

void Item::CalcExpandLimitCount() {
    expandLimitCnt = 0;
    const ItemInfo* info = ItemsData::Instance()->FindItemInfo(Id);
    if (!info) return;
    if (info->expandLimitResearch)
        expandLimitCnt += LabsData::Instance()->GetResearchLv(info->expandLimitResearch->research_id) *
                          static_cast<double>(info->expandLimitResearch->cnt);
    if (info->expandCrystalCnt > 0) expandLimitCnt += static_cast<double>(ExpandLv) * info->expandCrystalCnt;
    Refresh_CB(*this);
}

void Item::Changed() {
    ItemsData::Instance()->SaveData(*this);
    Refresh_CB(*this);
}

void Item::Append(double count, eItemLogResult log, bool useLog, bool stageReward) {
    Cnt += count;
    Changed();
    if (useLog) LogManager::AddLog(Id, count, Cnt - count, Cnt, log);
    if (stageReward) StagesData::Instance()->AppendStageClearReward(Id, count);
}

bool Item::Use(double count, eItemLogResult log, bool useLog) {
    if (!(count >= 0) || Cnt < count) return false;
    Cnt -= count;
    Changed();
    if (useLog) LogManager::AddLog(Id, -count, Cnt + count, Cnt, log);
    if (Id == ItemsData::ITEM_ID_DIAMOND) BehaviourTracker::Append(EBehaviour::use_dia, ToCount(count), 0);
    return true;
}

void Item::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("Id", std::to_string(Id));
    dicData.Set("Cnt", Value(Cnt).AsText());
    dicData.Set("IType", std::to_string(static_cast<int>(IType)));
    if (ExpandLv > 0) dicData.Set("ExpandLv", std::to_string(ExpandLv));
}

void Item::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "Id", Id);
    ReadSaved(dicData, "Cnt", Cnt);
    ReadSaved(dicData, "IType", IType);
    ReadSaved(dicData, "ExpandLv", ExpandLv);
}

ItemLimit::ItemLimit(int itemId, double cnt)
    : Id(itemId), Cnt(cnt), todayTick(ServerClock::TODAY_DATE_TICKS()) {}

bool ItemLimit::CheckReset() {
    if (todayTick == ServerClock::TODAY_DATE_TICKS()) return false;
    todayTick = ServerClock::TODAY_DATE_TICKS();
    Cnt = 0;
    ItemsData::Instance()->SaveData(*this);
    return true;
}

void ItemLimit::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("Id", std::to_string(Id));
    dicData.Set("Cnt", Value(Cnt).AsText());
    dicData.Set("today_tick", std::to_string(todayTick));
}

void ItemLimit::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "Id", Id);
    ReadSaved(dicData, "Cnt", Cnt);
    ReadSaved(dicData, "today_tick", todayTick);
}

}  // namespace Kazven::Data
