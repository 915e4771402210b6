#include "battle/devtools/IngameBattleRecorder.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "battle/core/GameManager.h"
#include "battle/units/CharacterProducer.h"
#include "combatants/units/CharacterBehaviour.h"

namespace Kazven::Ingame {

namespace {

template <class Key>
std::vector<IngameBattleRecorder::Info> SortedBy(const IngameBattleRecorder::InfoDic* records, Key key) {
    std::vector<IngameBattleRecorder::Info> sorted;
    if (!records) return sorted;
    for (const auto& [id, info] : *records) sorted.push_back(info);
    std::ranges::stable_sort(sorted, std::ranges::greater(), key);
    return sorted;
}

}  // namespace

IngameBattleRecorderInfo::IngameBattleRecorderInfo(const Data::Character& character)
    : CharId(character.Id),
      PetName(character.Name()),
      IconName(character.IconCharacter()),
      FrameRank(character.FrameRank()),
      Rank(character.Rank),
      charType(character.CType) {}

float IngameBattleRecorderInfo::GetTotalDamage() const {
    return std::accumulate(DamageValues.begin(), DamageValues.end(), 0.0f);
}
void IngameBattleRecorderInfo::SavePhaseDamage() {
    float closed = std::accumulate(mPhaseDamageList.begin(), mPhaseDamageList.end(), 0.0f);
    mPhaseDamageList.push_back(GetTotalDamage() - closed);
}
float IngameBattleRecorderInfo::GetPhaseTotalDamage(int phase) const {
    return phase < static_cast<int>(mPhaseDamageList.size()) ? mPhaseDamageList.at(static_cast<size_t>(phase))
                                                             : -1;
}

void IngameBattleRecorder::Initialize() {
    recorderStageType = EStageType::Main;
    bRecorder = false;
}
void IngameBattleRecorder::InitInfoDic(EStageType stageType) {
    bRecorder = mIsRecord = true;
    recorderStageType = stageType;
    CharacterProducer* party = GameManager::Instance()->RefCharacterProducer.get();
    if (stageType != EStageType::Main || !party) return;
    mMainInfoDic.Clear();
    for (const auto& unit : party->CharacterBhList)
        if (unit && unit->CharData)
            mMainInfoDic[unit->CharData->Id] = std::make_shared<IngameBattleRecorderInfo>(*unit->CharData);
}
const IngameBattleRecorder::InfoDic* IngameBattleRecorder::GetRecorderDic(EStageType stageType) const {
    return stageType == EStageType::Main ? &mMainInfoDic : nullptr;
}

void IngameBattleRecorder::RecordDamageAdd(int characterId, EDamageType damageType, float value) {
    if (!mIsRecord || recorderStageType != EStageType::Main || damageType == EDamageType::Heal) return;
    if (Info* info = mMainInfoDic.Find(characterId))
        (*info)->DamageValues.at(static_cast<size_t>(damageType)) += value;
}

std::vector<IngameBattleRecorder::Info> IngameBattleRecorder::GetDescendingDic(EStageType stageType) const {
    return SortedBy(GetRecorderDic(stageType), [](const Info& info) { return info->GetTotalDamage(); });
}
std::vector<IngameBattleRecorder::Info> IngameBattleRecorder::GetPhaseDescendingDic(EStageType stageType,
                                                                                    int phase) const {
    return SortedBy(GetRecorderDic(stageType),
                    [phase](const Info& info) { return info->GetPhaseTotalDamage(phase); });
}
float IngameBattleRecorder::GetMaxTotalDamage(EStageType stageType) const {
    float sum = 0;
    if (const InfoDic* records = GetRecorderDic(stageType))
        for (const auto& [id, info] : *records) sum += info->GetTotalDamage();
    return std::isinf(sum) ? 1e20f : sum;
}
float IngameBattleRecorder::GetDamagePercent(float totalDamage, float maxTotalDamage) {
    return totalDamage >= maxTotalDamage ? 100 : totalDamage / maxTotalDamage * 100;
}

}  // namespace Kazven::Ingame
