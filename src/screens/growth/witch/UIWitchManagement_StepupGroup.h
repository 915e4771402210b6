#pragma once

#include <vector>

#include "screens/growth/witch/UIWitchManagement2.h"

namespace Kazven::Data {
struct WitchStepInfo;
}

namespace Kazven::UI {

class kzUIStatWithNext;
class PayableButton;
class UIWitchManagement_StepupConditionItem;

// The witch's steps: what one brings, takes and looks like.
class UIWitchManagement_StepupGroup final : public UIWitchManagement_GroupBase {
public:
    engine::Ref<engine::SkeletonGraphic> SkeletonWitch;
    engine::Ref<engine::Text> textStepName, textNeedCondition;
    engine::Ref<kzUIStatWithNext> RefStatSlot, RefStatAtk, RefStatDef, RefStatHp, RefStatRecovery;
    std::vector<engine::Ref<UIWitchManagement_StepupConditionItem>> RefConditions;  // two
    engine::Ref<PayableButton> btnStepup;
    engine::Ref<engine::SceneObject> objNext, objPrev;

    void Refresh();
    void OnClickNextInfo();
    void OnClickPrevInfo();
    void OnClickStepup();
    void Describe(engine::Fields& f) override;

private:
    void Turn(int by);  // to another step, while there is one
    void RefreshStatInfo();

    const Data::WitchStepInfo* _stepInfo = nullptr;        // the witch's
    const Data::WitchStepInfo* _selectStepInfo = nullptr;  // the one that shows
};

// A step is done: a flash puts the witch into her new robe, and below stands what has changed.
class kzUIWitchStepupResult final : public KazvenUI {
public:
    engine::Ref<engine::SkeletonGraphic> SkeletonWitch;
    engine::Ref<kzUIStatWithNext> stepNext, slot, atk, def, hp, recovery;
    engine::Ref<engine::ParticleSystem> impact;
    std::vector<engine::Ref<engine::ParticleSystem>> impactItems;

    void Initialize(const Data::WitchStepInfo& orgInfo, const Data::WitchStepInfo& nextInfo);
    void OnImpact();
    void OnImpactItem(int idx);
    void ShowNewRobe();
    void Describe(engine::Fields& f) override;

private:
    const Data::WitchStepInfo* done_ = nullptr;
};

}  // namespace Kazven::UI
