#include "data/profile/UserResetData.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "engine/data/Format.h"
#include "foundation/OtherExtension.h"
#include "foundation/ServerClock.h"

namespace Kazven::Data {

ENGINE_COMPONENT(UserResetData);

namespace {

engine::TimeSpan LeftUntil(int64_t tick) { return {tick - ServerClock::CURRENT_TICKS()}; }

}  // namespace

UserResetInfo::UserResetInfo(const Row& row)
    : Key(row.Text("key")),
      ResetType(row.Enum<EUserResetType>("type")),
      Gap(row.Int("gap")),
      MaxCount(row.Int("max_count")),
      isWaitUse(row.IsOne("is_wait_use")),
      waitGap(row.Int("wait_gap")),
      defaultLv(row.Int("default_lv")),
      maxLv(row.Int("max_lv")) {}

UserReset::UserReset(const UserResetInfo& info) : Key(info.Key), CurrentLv(info.defaultLv), tableInfo(&info) {
    NextResetTick = EndOfPeriod();
}

int64_t UserReset::EndOfPeriod() const {
    engine::DateTime now = ServerClock::NOW();
    int gap = tableInfo->Gap;
    switch (ResetType()) {
        case EUserResetType::Time: return (now + engine::TimeSpan::Of(0, gap, 0, 0)).ticks;
        case EUserResetType::Daily: return now.Date().AddDays(gap).ticks;
        case EUserResetType::Weekly:
            for (; gap > 0; --gap) now = OtherExtension::StartOfNextWeek(now);
            break;
        case EUserResetType::Monthly:
            for (; gap > 0; --gap) now = OtherExtension::StartOfNextMonth(now);
            break;
    }
    return now.ticks;
}

bool UserReset::CheckReset() {
    // An end that is further off than a whole period comes from a clock that was ahead.
    int64_t end = EndOfPeriod();
    if (ServerClock::CURRENT_TICKS() < NextResetTick && NextResetTick <= end) return false;
    NextResetTick = end;
    CurrentCount = 0;
    NextUseTick = 0;
    UserResetData::Instance()->SaveData(*this);
    return true;
}

bool UserReset::AvailableUse() const {
    if (tableInfo->isWaitUse && ServerClock::CURRENT_TICKS() < NextUseTick) return false;
    return CurrentCount < MaxCount();
}

void UserReset::Use() {
    if (!AvailableUse()) return;
    if (tableInfo->isWaitUse)
        NextUseTick = (ServerClock::NOW() + engine::TimeSpan::Of(0, 0, tableInfo->waitGap, 0)).ticks;
    ++CurrentCount;
    UserResetData::Instance()->SaveData(*this);
}

int UserReset::Lv() const { return std::min(CurrentLv, tableInfo->maxLv); }

void UserReset::Levelup() {
    if (CurrentLv >= tableInfo->maxLv) return;
    ++CurrentLv;
    UserResetData::Instance()->SaveData(*this);
}

std::string UserReset::CountMaxStr() const {
    return engine::Format("{0}/{1}", MaxCount() - CurrentCount, MaxCount());
}
std::string UserReset::RemainStr() const { return OtherExtension::ToLocalString(LeftUntil(NextResetTick)); }
std::string UserReset::RemainStrShort() const {
    return OtherExtension::ToLocalStringShort(LeftUntil(NextResetTick));
}
std::string UserReset::RemainUseStr() const { return OtherExtension::ToLocalString(LeftUntil(NextUseTick)); }
std::string UserReset::RemainUseStrShort() const {
    return OtherExtension::ToLocalStringShort(LeftUntil(NextUseTick));
}

void UserReset::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("Key", Key);
    dicData.Set("Count", CurrentCount);
    dicData.Set("NextResetTick", NextResetTick);
    dicData.Set("NextUseTick", NextUseTick);
    dicData.Set("CurrentLv", CurrentLv);
}

void UserReset::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "Key", Key);
    ReadSaved(dicData, "Count", CurrentCount);
    ReadSaved(dicData, "NextResetTick", NextResetTick);
    ReadSaved(dicData, "NextUseTick", NextUseTick);
    ReadSaved(dicData, "CurrentLv", CurrentLv);
}

engine::Task<> UserResetData::InitializeAsync() {
    for (const Row& row : co_await CsvReader::LoadTable("UserResetTable")) {
        auto info = std::make_unique<const UserResetInfo>(row);
        if (UserResetInfoDic.Contains(info->Key)) continue;
        auto counter = std::make_shared<UserReset>(*info);
        SaveData(counter);
        UserResetInstanceDic.Add(info->Key, counter);
        UserResetInfoDic.Set(counter->Key, std::move(info));
    }
    InstanceDataManager::Instance()->TryAddManager(*this, "UserResetData");
}

void UserResetData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type != EDataType::UserReset) return;
    UserReset* counter = GetUserResetInstance(record["Key"].AsText());
    if (!counter) return;
    counter->Parse(record.GetMap());
    counter->CheckReset();
}

bool UserResetData::CheckUserReset(EUserResetType type) {
    bool any = false;
    for (const auto& [key, counter] : UserResetInstanceDic)
        if (counter->ResetType() == type) any |= counter->CheckReset();
    return any;
}

UserReset* UserResetData::GetUserResetInstance(std::string_view key) const {
    return UserResetInstanceDic.FindPointee(std::string(key));
}

bool UserResetData::IsAvailableUse(std::string_view key) const {
    const UserReset* counter = GetUserResetInstance(key);
    return counter && counter->AvailableUse();
}
void UserResetData::UseUserReset(std::string_view key) {
    if (UserReset* counter = GetUserResetInstance(key)) counter->Use();
}
int UserResetData::GetRemainCount(std::string_view key) const {
    const UserReset* counter = GetUserResetInstance(key);
    return counter ? counter->MaxCount() - counter->CurrentCount : 0;
}
int UserResetData::GetMaxCount(std::string_view key) const {
    const UserReset* counter = GetUserResetInstance(key);
    return counter ? counter->MaxCount() : 0;
}
std::string UserResetData::CountMaxStr(std::string_view key) const {
    const UserReset* counter = GetUserResetInstance(key);
    return counter ? counter->CountMaxStr() : "";
}
std::string UserResetData::GetRemainTimeStr(std::string_view key) const {
    const UserReset* counter = GetUserResetInstance(key);
    return counter ? counter->RemainStr() : "";
}

}  // namespace Kazven::Data
