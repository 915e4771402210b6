#include "stats/summons/SummonLevel.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "data/profile/UserData.h"
#include "foundation/ServerClock.h"

namespace Kazven::Data {

namespace {

constexpr int SummonGrades = 11;  // columns "dia_prob_grade_<0 to 10>_<0 to 10>"

template <class Read>
void ForOutcomes(const Row& row, Read read) {
    for (int i = 0; i < SummonGrades; ++i)
        for (int j = 0; j < SummonGrades; ++j) {
            std::string column = "dia_prob_grade_" + std::to_string(i) + "_" + std::to_string(j);
            if (row.Has(column)) read(column);
        }
}

}  // namespace

SummonLevelInfo::SummonLevelInfo(const Row& row)
    : id(row.Int("id")),
      summonType(row.Enum<EUserSummonLevelType>("summon_type")),
      lv(row.Int("lv")),
      needExp(row.Int("need_exp")),
      reward(row.GetReward("reward")) {
    ForOutcomes(row, [&](const std::string& column) { diaProbGradeDic.Add(column, row.Float(column)); });
}

SummonItemInfo::SummonItemInfo(const Row& row)
    : id(row.Int("id")), summonType(row.Enum<EUserSummonLevelType>("summon_type")) {
    ForOutcomes(row, [&](const std::string& column) { dicItemId.Add(column, row.Int(column)); });
}

const engine::OrderedMap<int, SummonLevelInfo>& SummonLevel::Rows() const {
    static const engine::OrderedMap<int, SummonLevelInfo> none;
    const auto* rows = UserData::Instance()->SummonLevelInfoDic.Find(summonType);
    return rows ? *rows : none;
}

bool SummonLevel::isMaxLv() const { return Level >= static_cast<int>(Rows().Size()); }

int SummonLevel::GetNeedExp() const {
    const SummonLevelInfo* row = Rows().Find(Level);
    return row ? row->needExp : 0;
}

bool SummonLevel::LevelUP() {
    const SummonLevelInfo* row = Rows().Find(Level);
    if (isMaxLv() || !row || Exp < row->needExp) return false;
    Exp -= row->needExp;
    ++Level;
    return true;
}

void SummonLevel::AddExp(int exp) {
    Exp += exp;
    while (LevelUP()) {
    }
    UserData::Instance()->SaveData();
}

void SummonLevel::CheckLevelUp() {
    if (!LevelUP()) return;
    while (LevelUP()) {
    }
    UserData::Instance()->SaveData();
}

bool SummonLevel::CheckReset() {
    int64_t today = ServerClock::TODAY_DATE_TICKS();
    if (SummonTick == today) return false;
    SummonTick = today;
    ForceResetFreeCount();
    return true;
}

void SummonLevel::AddFreeSummonCnt(int count) {
    SummonTick = ServerClock::TODAY_DATE_TICKS();
    FreeSummonCount += count;
    UserData::Instance()->SaveData();
}

void SummonLevel::ForceResetFreeCount() {
    FreeSummonCount = 0;
    UserData::Instance()->SaveData();
}

bool SummonLevel::IsGetReward(int lv) const {
    return std::ranges::find(RewardGetList, lv) != RewardGetList.end();
}

void SummonLevel::GetReward(int lv) {
    RewardGetList.push_back(lv);
    UserData::Instance()->SaveData();
}

engine::ValueMap SummonLevel::ToDictionary() const {
    return {{"Level", std::to_string(Level)},
            {"Exp", std::to_string(Exp)},
            {"Summon_Tick", std::to_string(SummonTick)},
            {"FreeSummonCount", FreeSummonCount},
            {"RewardGetList", engine::ValueList(RewardGetList.begin(), RewardGetList.end())}};
}

void SummonLevel::Parse(const engine::ValueMap& dicData) {
    ReadSaved(dicData, "Level", Level);
    ReadSaved(dicData, "Exp", Exp);
    ReadSaved(dicData, "Summon_Tick", SummonTick);
    ReadSaved(dicData, "FreeSummonCount", FreeSummonCount);
    if (const engine::Value* claimed = dicData.Find("RewardGetList"))
        for (const engine::Value& level : SavedList(*claimed))
            ConvertSaved(level, RewardGetList.emplace_back());
    CheckReset();
}

}  // namespace Kazven::Data
