#pragma once

#include "screens/battle/contents/DungeonScreen.h"

namespace Kazven::Data {
struct WitchStepupDungeonInfo;
}

namespace Kazven::UI {

class UIWitchManagement_StepupConditionItem;

// The trial that raises the witch by a step, without stones.
class UIStepupDungeon final : public DungeonScreen {
public:
    std::vector<engine::Ref<UIWitchManagement_StepupConditionItem>> RefConditions;

    void OnClickStart();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void OnClickInfo(const Data::StageInfo& info);
    void ConfirmStart();

    const Data::WitchStepupDungeonInfo* _selectInfo = nullptr;
};

}  // namespace Kazven::UI
