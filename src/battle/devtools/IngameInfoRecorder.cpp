#include "battle/devtools/IngameInfoRecorder.h"

#include <algorithm>
#include <limits>

#include "battle/core/GameManager.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/core/Time.h"

namespace Kazven::Ingame {

void IngameInfoRecorder::InitializeIngameAnalyserRecorder(
    const std::vector<engine::Ref<CharacterBehaviour>>& units) {
    CumsIngameInfoDic.clear();
    for (const auto& unit : units)
        if (unit && !Find(*unit)) CumsIngameInfoDic.push_back({.CharBh = unit, .Totals = {}, .BuffDic = {}});
}
CumsIngameInfoUnit* IngameInfoRecorder::Find(const CharacterBehaviour& unit) {
    auto found =
        std::ranges::find_if(CumsIngameInfoDic, [&](const auto& info) { return info.CharBh == &unit; });
    return found == CumsIngameInfoDic.end() ? nullptr : &*found;
}

void IngameInfoRecorder::RecordIngameAnalyserDamage(EIngameInfo type, const CharacterBehaviour& unit,
                                                    float value) {
    if (CumsIngameInfoUnit* info = Find(unit)) info->Totals[type] += value;
}
void IngameInfoRecorder::RecordIngameAnalyserBuff(const CharacterBehaviour& unit, EBuffEffectType buffType,
                                                  int value) {
    CumsIngameInfoUnit* info = Find(unit);
    if (!info) return;
    int& count = info->BuffDic[buffType];
    if (count != std::numeric_limits<int>::max()) count += value;
}
float IngameInfoRecorder::GetTotalInfo(EIngameInfo type) const {
    float sum = 0;
    for (const CumsIngameInfoUnit& info : CumsIngameInfoDic)
        if (const float* total = info.Totals.Find(type)) sum += *total;
    return sum;
}
float IngameInfoRecorder::GetTotalBuffInfo(EBuffEffectType buffType) const {
    float sum = 0;
    for (const CumsIngameInfoUnit& info : CumsIngameInfoDic)
        if (const int* count = info.BuffDic.Find(buffType)) sum += static_cast<float>(*count);
    return sum;
}
const CumsIngameInfoUnit* IngameInfoRecorder::GetCumsIngameInfo(int id) const {
    auto found = std::ranges::find_if(
        CumsIngameInfoDic, [id](const auto& info) { return info.CharBh && info.CharBh->CharData->Id == id; });
    return found == CumsIngameInfoDic.end() ? nullptr : &*found;
}

void IngameInfoRecorder::RecordDPS(float damage) {
    mDPSUnitList.push_back({engine::Time::SinceStart(), damage});
}
float IngameInfoRecorder::GetDPS() {
    double now = engine::Time::SinceStart();
    double second = 1 / static_cast<double>(GameManager::Instance()->GameSpeed);
    while (!mDPSUnitList.empty() && now - mDPSUnitList.front().damagedAt > 2 * second)
        mDPSUnitList.pop_front();
    float sum = 0;
    for (const DPSUnit& entry : mDPSUnitList)
        if (now - entry.damagedAt <= second) sum += entry.damage;
    return sum;
}

void IngameInfoRecorder::RecordDamageInfo(DamageInfo entry) {
    if (DamageInfoList.size() >= mCapacity) DamageInfoList.clear();
    DamageInfoList.push_back(std::move(entry));
}

}  // namespace Kazven::Ingame
