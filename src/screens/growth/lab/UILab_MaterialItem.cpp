#include "screens/growth/lab/UILab_MaterialItem.h"

#include "engine/data/Format.h"
#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/ToolTipItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UILab_MaterialItem);

void UILab_MaterialItem::Describe(engine::Fields& f) {
    f("ImgIcon", ImgIcon)("TextCount", TextCount).Operation("OnClickItem", &UILab_MaterialItem::OnClickItem);
}
void UILab_MaterialItem::SetItem(const Data::ItemInfo* info) {
    if (!info) return;
    mItemInfo = info;
    mItem = Data::ItemsData::Instance()->RegisterItemCB(info->id, *this,
                                                        [this](Data::Item& item) { RefreshCount(item); });
    Refresh();
}
void UILab_MaterialItem::Refresh() {
    if (!mItemInfo) return;
    Picture(ImgIcon, UIManager::GetItemSprite(*mItemInfo));
    Write(TextCount, Data::ItemsData::Instance()->GetItemCountStr(mItemInfo->id));
}
void UILab_MaterialItem::RefreshCount(const Data::Item& data) {
    Write(TextCount, engine::Format("{0}", data.Cnt));
}
void UILab_MaterialItem::OnClickItem() {
    if (mItemInfo) ToolTipItem::ShowItem(*mItemInfo, Owner());
}

}  // namespace Kazven::UI
