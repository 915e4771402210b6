#pragma once

#include <memory>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::Data {
class Item;
struct ItemInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

// A material, and how much of it the player has.
class UILab_MaterialItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgIcon;
    engine::Ref<engine::Text> TextCount;

    void SetItem(const Data::ItemInfo* info);
    void Refresh();
    void RefreshCount(const Data::Item& data);
    void OnClickItem();
    void Describe(engine::Fields& f) override;

private:
    const Data::ItemInfo* mItemInfo = nullptr;
    std::shared_ptr<Data::Item> mItem;  // nothing for what has never been owned
};

}  // namespace Kazven::UI
