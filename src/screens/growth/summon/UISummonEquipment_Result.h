#pragma once

#include "screens/growth/DealtResult.h"
#include "screens/growth/summon/Summons.h"

namespace Kazven::UI {

// Which books or staffs have come.
class UISummonEquipment_Result final : public UIDealtResult, public SummonResult {
public:
    engine::Ref<engine::SkeletonGraphic> RefSummonAnim;

    void ShowResult(ESummonType type, Summoned drawn) override;
    void OnClickSummon(int cnt);
    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    ESummonType mSummonType = ESummonType::NONE;
};

}  // namespace Kazven::UI
