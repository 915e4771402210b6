#include "screens/growth/witch/UIWitchTabBase.h"

namespace Kazven::UI {

void UIWitchTabBase::OnEnable() {
    SetInfo(Lord);
    OnEnableTab();
}

}  // namespace Kazven::UI
