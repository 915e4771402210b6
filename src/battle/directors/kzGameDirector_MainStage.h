#pragma once

#include <vector>

#include "battle/directors/kzGameDirector.h"

namespace Kazven::Data {
struct StageGroupInfo;
}

namespace Kazven::Ingame {

class MonsterBehaviour;

// The road that the player always returns to. An ordinary run goes on without end; on the furthest stage its
// kills lead to the boss, who must fall in time to open the next stage.
class kzGameDirector_MainStage final : public kzGameDirector {
public:
    bool isContents() const override { return false; }
    void StartStage(const StageStart& start) override;
    void EndStage_Win(EStageEndType type) override;
    void EndStage_Fail() override;

    // The advert balloon has been tapped; it comes again after a while.
    void CaclAdShowTime();
    // Another monster of an ordinary run has left the field.
    void RemoveMonster(MonsterBehaviour& bh);
    void StartBossBattle();

protected:
    void SetBgSpeed() override;
    engine::Task<> LoadWaveInfoChild() override;
    engine::Task<> StartWaveChild() override;
    void UpdateWaveChild(float dt) override;
    void _FinishStage(bool isWin) override;

private:
    // Monsters that come together, one group after the other.
    using SpawnGroup = std::vector<SpawnMonsterInfo>;
    using Wave = std::vector<SpawnGroup>;

    void ArrangeWaveInfo(const WaveInfo& script, const Data::StageGroupInfo& group);
    engine::Task<> SpawnWaves();
    void Restart();

    std::vector<Wave> mWaveInfoList;
    bool _isBossBattle = false;
    bool _isStageProgressing = false;  // kills count towards the boss
    int _monsterKill = 0;
    float _adRewardShowTime = 0,
          _adRewardTimeCalc = 0;  // real seconds since the balloon was due to wait, and how long
};

}  // namespace Kazven::Ingame
