#pragma once

#include <optional>

#include "battle/directors/kzGameDirector.h"

namespace Kazven::Data {
struct TimeAttackStageInfo;
}

namespace Kazven::UI {
class kzUITimeAttackTotalDamage;
}

namespace Kazven::Ingame {

// A boss who cannot die: all damage until the time is over is the score of the season.
class kzGameDirector_TimeAttack final : public kzGameDirector {
public:
    bool isContents() const override { return true; }
    void StartStage(const StageStart& start) override;
    void EndStage_Win(EStageEndType type) override;
    void EndStage_Fail() override;

    double TotalDamage() const { return _totalDamage; }

protected:
    engine::Task<> BeforeLoad() override;
    engine::Task<> LoadWaveInfoChild() override;
    engine::Task<> StartWaveChild() override;
    void UpdateWaveChild(float dt) override;
    void _FinishStage(bool isWin) override;
    void ClearChild() override;

private:
    void TakeDamage(float damage);
    engine::Task<> SendScore();
    void TimeAttackFinishError(const char* key);

    const Data::TimeAttackStageInfo* _info = nullptr;
    engine::Ref<UI::kzUITimeAttackTotalDamage> _totalDamageUI;
    std::optional<int64_t> _startSeasonIndex;
    double _totalDamage = 0;
    double _maxDamage = 10000;         // the total at which the present layer of the bar ends
    double _damageForUI = _maxDamage;  // what is left of that layer
};

}  // namespace Kazven::Ingame
