#include "screens/growth/lab/PackageLabUI.h"

#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PackageLabUI);

void PackageLabUI::Describe(engine::Fields& f) {
    f("OnImgObject", OnImgObject)("OffImgObject", OffImgObject)("ObjNoti", ObjNoti)("ObjOnItems", ObjOnItems);
}
void PackageLabUI::SetImgOnOff(bool isOn) {
    Show(OnImgObject, isOn);
    Show(OffImgObject, !isOn);
}
void PackageLabUI::SetOnItems(int idx, bool isOn) {
    if (idx >= 0 && idx < std::ssize(ObjOnItems)) Show(ObjOnItems[static_cast<size_t>(idx)], isOn);
}
void PackageLabUI::SetNoti(bool b) { Show(ObjNoti, b); }

}  // namespace Kazven::UI
