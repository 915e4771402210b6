#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "combatants/damage/kzDamageInfo.h"
#include "engine/data/OrderedMap.h"
#include "foundation/Singleton.h"
#include "foundation/enums/ERank.h"
#include "foundation/enums/EStageType.h"
#include "stats/characters/Character.h"

namespace Kazven::Ingame {

// What one unit of the party has dealt to monsters.
struct IngameBattleRecorderInfo {
    int CharId = 0;
    std::string PetName, IconName, FrameRank;
    ERank Rank = {};
    std::array<float, static_cast<size_t>(EDamageType::Count)> DamageValues{};
    ECharType charType = {};
    std::vector<float> mPhaseDamageList;  // of the closed phases

    IngameBattleRecorderInfo() = default;
    explicit IngameBattleRecorderInfo(const Data::Character& character);

    float GetTotalDamage() const;
    void SavePhaseDamage();                      // closes a phase
    float GetPhaseTotalDamage(int phase) const;  // -1: there was none
};

// The damage meter: adds up what the party deals, while it is switched on. Only main stages are recorded.
class IngameBattleRecorder : public Singleton<IngameBattleRecorder> {
public:
    using Info = std::shared_ptr<IngameBattleRecorderInfo>;
    using InfoDic = engine::OrderedMap<int, Info>;  // by the id of the unit's record

    bool bRecorder = false;  // hits are told
    bool mIsRecord = false;  // and counted

    void Initialize();
    // Begins anew with the units on the field.
    void InitInfoDic(EStageType stageType);
    const InfoDic* GetRecorderDic(EStageType stageType) const;
    void RecordDamageAdd(int characterId, EDamageType damageType, float value);

    // The highest first; empty for stages that aren't recorded.
    std::vector<Info> GetDescendingDic(EStageType stageType) const;
    std::vector<Info> GetPhaseDescendingDic(EStageType stageType, int phase) const;
    float GetMaxTotalDamage(EStageType stageType) const;  // of all together
    static float GetDamagePercent(float totalDamage, float maxTotalDamage);

    void StartBattleRecorder() { bRecorder = true; }
    void StopBattleRecorder() { bRecorder = false; }
    void StartBattleRecord() { mIsRecord = true; }
    void StopBattleRecord() { mIsRecord = false; }
    bool GetIsRecorder() const { return bRecorder; }

private:
    InfoDic mMainInfoDic;
    EStageType recorderStageType = EStageType::Main;
};

}  // namespace Kazven::Ingame
