#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/RecyclingList.h"
#include "screens/menus/events/kzUIEventPage.h"

namespace Kazven::UI {

// One thing to do again and again, with a reward at each goal.
class kzUIEventPage_Quest final : public kzUIEventPage {
public:
    engine::Ref<engine::Text> tmpQuest;
    engine::Ref<engine::Slider> sliderQuest;
    engine::Ref<engine::RecyclingList> refGridView;
    engine::Ref<ButtonColor> btnReward;

    void OnShow() override;
    void Refresh() override;
    void OnClickReward();  // takes all that is reached
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
