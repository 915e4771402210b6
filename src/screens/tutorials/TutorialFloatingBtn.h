#pragma once

#include "screens/tutorials/FloatingBtn.h"

namespace Kazven::Data {
struct TutorialStepInfo;
}

namespace Kazven::UI {

// The guide's present goal. A tap claims it, or leads to where it is reached.
class TutorialFloatingBtn final : public FloatingBtn {
public:
    engine::Ref<engine::Text> TMPTutorialCount;
    engine::Ref<engine::Slider> SliderCount;

    void SetInfo(std::shared_ptr<const Data::TutorialStepInfo> step);
    void SetCount(int current, int goal);
    void AchieveGoal();

    void HandleClick();
    void OnClickReceiveReward();
    void OnClickShortCut();
    void OnClickHide();
    void OnClickShow() { SlideIn(); }
    void Describe(engine::Fields& f) override;

private:
    void GoThere() const;

    std::shared_ptr<const Data::TutorialStepInfo> mTutorialInfo;
};

}  // namespace Kazven::UI
