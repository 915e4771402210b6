#pragma once

#include "battle/directors/kzGameDirector.h"

namespace Kazven::Data {
struct AttrDungeonInfo;
struct ExpDungeonInfo;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

// A dungeon with one boss, who must fall in time.
class BossDungeonDirector : public kzGameDirector {
public:
    bool isContents() const override { return true; }

protected:
    engine::Task<> LoadWaveInfoChild() override;
    void UpdateWaveChild(float dt) override;
};

// The bosses of the five attributes.
class kzGameDirector_AttrDungeon final : public BossDungeonDirector {
public:
    void StartStage(const StageStart& start) override;
    void EndStage_Win(EStageEndType type) override;
    void EndStage_Fail() override;

protected:
    engine::Task<> StartWaveChild() override;
    void _FinishStage(bool isWin) override;
};

// Pays with what pets grow by.
class kzGameDirector_ExpDungeon final : public BossDungeonDirector {
public:
    void StartStage(const StageStart& start) override;
    void EndStage_Win(EStageEndType type) override;
    void EndStage_Fail() override;

protected:
    engine::Task<> StartWaveChild() override;
    void _FinishStage(bool isWin) override;

private:
    const Data::ExpDungeonInfo* _info = nullptr;
};

// The trial that raises the witch to her next step. Her boss comes without a warning.
class kzGameDirector_StepupDungeon final : public BossDungeonDirector {
public:
    void StartStage(const StageStart& start) override;
    void EndStage_Win(EStageEndType) override { Leave(); }
    void EndStage_Fail() override { Leave(); }

protected:
    engine::Task<> LoadWaveInfoChild() override;
    engine::Task<> StartWaveChild() override;
    void _FinishStage(bool isWin) override;
    void ClearChild() override;

private:
    void Leave();  // to the main stage, and to the next step if there is one
    engine::Task<> HoldBattle();

    bool isHolding_ = false;
    const Data::MonsterInfo* boss_ = nullptr;
};

}  // namespace Kazven::Ingame
