#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::Data {
struct ItemInfo;
struct PetInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

// A pet and how likely it is.
class UISummon_PetRate final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon;
    engine::Ref<engine::Text> TextRate;

    void SetItem(float rate, const Data::PetInfo& pet);
    void SetActive(bool b);
    void Describe(engine::Fields& f) override;
};

// Something that a summon has brought, in a line. Only pets have icons there.
class UIGachaResultItemInfo final : public engine::Component {
public:
    engine::Ref<engine::Image> IconAttr, IconRace, IconRank;
    engine::Ref<engine::Text> TextName;
    const Data::ItemInfo* ItemInfo = nullptr;

    void SetItemInfo(int itemid);
    void SetItemInfo(const Data::ItemInfo* iteminfo);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
