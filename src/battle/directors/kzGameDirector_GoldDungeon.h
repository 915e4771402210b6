#pragma once

#include <optional>

#include "battle/directors/kzGameDirector.h"

namespace Kazven::Data {
struct GoldDungeonInfo;
struct GoldDungeonWaveInfo;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

class GoldDungeonManager;

// Five waves that stand still and shower gold. Whatever falls before the time is over is paid.
class kzGameDirector_GoldDungeon final : public kzGameDirector {
public:
    kzGameDirector_GoldDungeon();
    ~kzGameDirector_GoldDungeon() override;

    bool isContents() const override { return true; }
    void StartStage(const StageStart& start) override;
    void EndStage_Win(EStageEndType type) override;
    void EndStage_Fail() override;

    void RemoveMoveMonster(MonsterBehaviour& bh);

protected:
    engine::Task<> BeforeLoad() override;
    engine::Task<> LoadWaveInfoChild() override;
    engine::Task<> StartWaveChild() override;
    void UpdateWaveChild(float dt) override;
    void _FinishStage(bool isWin) override;
    void _ForceFinishStage() override;
    void ClearChild() override;

private:
    engine::Task<> SpawnWaves();

    const Data::GoldDungeonInfo* _dungeonInfo = nullptr;
    std::unique_ptr<Data::GoldDungeonWaveInfo> waves_;
    engine::Ref<GoldDungeonManager> RefGoldDungeonManager;
    int _totalCnt = 0;   // of this wave, alive
    int _totalKill = 0;  // of this run
};

}  // namespace Kazven::Ingame
