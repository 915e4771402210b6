#pragma once

#include <vector>

#include "battle/directors/kzGameDirector.h"
#include "foundation/enums/ETowerClearType.h"

namespace Kazven::Data {
struct StageGroupInfo;
struct TowerStageInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {
class kzUITowerClearCondition;
}

namespace Kazven::Ingame {

class MonsterBehaviour;

// A floor of the tower: its boss, so many kills, or staying alive. A player who has failed comes back a
// little stronger.
class kzGameDirector_Tower final : public kzGameDirector {
public:
    bool isContents() const override { return true; }
    void StartStage(const StageStart& start) override;
    void EndStage_Win(EStageEndType type) override;
    void EndStage_Fail() override;

    int totalKill() const { return _totalKill; }
    const Data::TowerStageInfo& Info() const { return *_info; }
    void RemoveMoveMonster(MonsterBehaviour& bh);

protected:
    engine::Task<> BeforeLoad() override;
    engine::Task<> LoadWaveInfoChild() override;
    engine::Task<> StartWaveChild() override;
    void UpdateWaveChild(float dt) override;
    void _FinishStage(bool isWin) override;
    void ClearChild() override;
    bool MakeUnit(const SpawnMonsterInfo& info) override;

private:
    using Wave = std::vector<SpawnMonsterInfo>;

    void ArrangeWaveInfo(const WaveInfo& script, const Data::StageGroupInfo& group);
    engine::Task<> SpawnWaves();
    bool IsBossFloor() const;

    const Data::TowerStageInfo* _info = nullptr;
    int _buffStack = 0;
    std::vector<Wave> mWaveInfoList;
    int _totalCnt = 0;   // of this wave, alive
    int _totalKill = 0;  // of this try
    engine::Ref<UI::kzUITowerClearCondition> _conditionUI;
};

}  // namespace Kazven::Ingame
