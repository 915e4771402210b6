#pragma once

#include "screens/growth/summon/UISummon_All.h"

namespace Kazven::UI {

class SkeletonForUI;

class UISummon_Pet : public UISummon_Base {
public:
    engine::Ref<engine::Text> TMPSummonFixCnt;  // pulls until a legend is sure to come

    UISummon_Pet() { Type = ESummonType::Pet; }
    void Refresh() override;
    void OnClickShowRateInfoBtn();
    void Describe(engine::Fields& f) override;
};

// One pet is easier to find, for a while.
class UISummon_Pickup final : public UISummon_Pet {
public:
    engine::Ref<SkeletonForUI> Featured;
    engine::Ref<engine::Text> tmpTooltip, remainTime;

    UISummon_Pickup() { Type = ESummonType::Pickup; }
    void Refresh() override;
    void RefreshSkeleton();
    void OnEnable() override { StartRoutine(C_RefreshTime()); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> C_RefreshTime();
};

}  // namespace Kazven::UI
