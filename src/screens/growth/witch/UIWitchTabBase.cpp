#include "screens/growth/witch/UIWitchTabBase.h"

namespace Kazven::UI {

void UIWitchTabBase::OnEnable() {
    SetInfo(Lord);
    if (OnEnableTab) OnEnableTab();
}

}  // namespace Kazven::UI
