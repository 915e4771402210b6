#pragma once

#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

// An equipment that the witch must own for her next step.
class UIWitchManagement_StepupConditionItem final : public engine::Component {
public:
    engine::Ref<UIItemCommon> RefItem;
    engine::Ref<engine::Text> textName;
    engine::Ref<engine::SceneObject> ObjLock, ObjDone;

    void SetActive(bool active) { Owner().SetActive(active); }
    void SetInfo(int id);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
