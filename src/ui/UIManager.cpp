#include "ui/UIManager.h"

#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::UI {

void UIManager::ShowToastNotEnoughItem(int itemId) {
    KZUtils::ShowToast(KZLocalization::ConstFormat("Not_Enough_Item_Name", Data::ItemsData::Instance()->GetItemName(itemId)));
}

}  // namespace Kazven::UI
