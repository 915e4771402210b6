#pragma once

#include "data/stages/DungeonSweep.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

// Turns tickets into clears without a fight.
class kzUIDungeonSweepPopup final : public KazvenUI {
public:
    engine::Ref<engine::Text> textContentsName, textStep, textTicketCnt;
    engine::Ref<engine::Image> imgTicketIcon;
    engine::Ref<engine::Slider> SliderItem;

    void SetData(Data::DungeonSweep sweep);
    void RefreshSliderCnt();
    void OnClickSweep();
    void OnClickPlus() { Choose(Chosen() + 1); }
    void OnClickMinus() { Choose(Chosen() - 1); }
    void OnClickMax();
    void OnClickMin() { Choose(1); }
    void Describe(engine::Fields& f) override;

private:
    double Chosen() const { return SliderItem ? SliderItem->Value() : 1; }
    void Choose(double count);

    Data::DungeonSweep sweep_;
};

}  // namespace Kazven::UI
