#pragma once

#include <memory>

#include "engine/routines/Callback.h"
#include "ui/UIWithAction.h"

namespace Kazven::Data {
class Witch;
}

namespace Kazven::UI {

// A tab that shows one witch, and fills itself whenever it is switched on.
class UIWitchTabBase : public UIWithAction {
public:
    std::shared_ptr<Data::Witch> Lord;
    engine::Callback<void()> OnEnableTab;
    engine::Callback<void(Data::Witch&)> OnChangeCharacter;

    virtual void Initialize() = 0;
    virtual void SetInfo(const std::shared_ptr<Data::Witch>& lord) = 0;
    virtual void Refresh() = 0;

    void OnEnable() override;
};

}  // namespace Kazven::UI
