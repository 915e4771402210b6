#include "screens/growth/witch/UIWitchManagement_StepupConditionItem.h"

#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement_StepupConditionItem);

void UIWitchManagement_StepupConditionItem::Describe(engine::Fields& f) {
    f("RefItem", RefItem)("textName", textName)("ObjLock", ObjLock)("ObjDone", ObjDone);
}
void UIWitchManagement_StepupConditionItem::SetInfo(int id) {
    const Data::ItemInfo* info = Data::ItemsData::Instance()->FindItemInfo(id);
    if (!info) return;
    bool isOwned = Data::EquipmentsData::Instance()->HaveEquipment(id);
    Write(textName, info->Name());
    Show(ObjLock, !isOwned);
    Show(ObjDone, isOwned);
    if (!RefItem) return;
    RefItem->SetItem(info, 0);
    RefItem->SetCountText("");
    ShowOwned({RefItem->ImgFrame, RefItem->ImgIcon}, isOwned);
}

}  // namespace Kazven::UI
