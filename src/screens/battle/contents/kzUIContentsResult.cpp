#include "screens/battle/contents/kzUIContentsResult.h"

#include "engine/objects/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "screens/battle/contents/ClosingCountdown.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIContentsResult_MainStage);
ENGINE_COMPONENT(kzUIContentsFail);

void StageOutcomeScreen::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("sliderTimer", sliderTimer)("textRemainClose", textRemainClose);
    f.Operation("OnClickOK", &StageOutcomeScreen::OnClickOK);
}
void StageOutcomeScreen::SetData(std::shared_ptr<Ingame::kzGameDirector> director,
                                 const Ingame::StageOutcome& outcome) {
    refGameDirector = std::move(director);
    c_Timer = StartRoutine(CloseAfterSeconds(sliderTimer, textRemainClose, [this] { OnClickOK(); }));
    _SetData(outcome);
}
void StageOutcomeScreen::OnClickOK() {
    auto director = std::exchange(refGameDirector, nullptr);
    if (!director) return;
    engine::Ref<StageOutcomeScreen> self = this;
    Answer(*director);
    if (self) Close();
}

void kzUIContentsResult_Base::Describe(engine::Fields& f) {
    StageOutcomeScreen::Describe(f);
    f("tfRewardContents", tfRewardContents)("objItem", objItem);
}
void kzUIContentsResult_Base::_SetData(const Ingame::StageOutcome& outcome) {
    if (!tfRewardContents || !objItem) return;
    for (const Data::Reward& reward : outcome.rewards)
        if (auto* cell = engine::Instantiate(*objItem, tfRewardContents.get()).GetComponent<UIItemCommon>())
            cell->SetItem(reward);
}

}  // namespace Kazven::UI
