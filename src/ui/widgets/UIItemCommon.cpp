#include "ui/widgets/UIItemCommon.h"

#include <algorithm>
#include <string>

#include "data/framework/Reward.h"
#include "engine/data/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/equipment/Equipment.h"
#include "items/inventory/ItemsData.h"
#include "items/shop/ShopProducts.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/pets/PetInfo.h"
#include "ui/UIManager.h"
#include "ui/widgets/ToolTipItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIItemCommon);
ENGINE_COMPONENT(UIItemCommon_Vfx);
ENGINE_COMPONENT(UIItemMonsterInfo);

void UIItemCommon::Describe(engine::Fields& f) {
    f("imgFrame", imgFrame)("imgIcon", imgIcon)("imgSelect", imgSelect)("imgRank", imgRank)("imgStars",
                                                                                            imgStars);
    f("textName", textName)("textCount", textCount)("btn", btn);
    f.Operation("OnClickItem", &UIItemCommon::OnClickItem);
}

void UIItemCommon::SetItem(int itemID, double count) {
    if (const Data::ItemInfo* info = Data::ItemsData::Instance()->FindItemInfo(itemID)) SetItem(*info, count);
}
void UIItemCommon::SetItem(const Data::Reward& reward) { SetItem(reward.id, reward.count); }

void UIItemCommon::SetItem(const Data::ItemInfo& info, double count) {
    mItemInfo = &info;
    auto* pet = dynamic_cast<const Data::PetInfo*>(&info);
    auto* product = dynamic_cast<const Data::ItemShopProductInfo*>(&info);
    auto* equipment = dynamic_cast<const Data::EquipmentInfo*>(&info);
    if (imgFrame)
        imgFrame->Picture =
            pet ? UIManager::GetCharFrameRank(pet->rank) : UIManager::GetItemFrameRank(info.itemRank);
    if (imgIcon)
        imgIcon->Picture = product && product->isItemIconName ? UIManager::GetItemSprite(product->iconName)
                                                              : UIManager::GetItemSprite(info);
    if (textName) textName->SetText(info.Name());
    SetCountText("x" + (info.id == Data::ItemsData::ITEM_ID_DIAMOND
                            ? engine::Format("{0}", count)
                            : KZUtils::ConvertDoubleToDisplay(count)));
    SetSelectedItem(false);

    bool hasRank = equipment || info.itemType == EItemType::Rune;
    if (imgRank) imgRank->Owner().SetActive(hasRank);
    if (imgRank && hasRank) imgRank->Picture = UIManager::GetPetPotentialRankIcon(info.itemRank);
    for (size_t i = 0; i < imgStars.size(); ++i)
        if (imgStars[i])
            imgStars[i]->Owner().SetActive(equipment && equipment->grade % 4 >= static_cast<int>(i));
}

void UIItemCommon::SetCountText(const std::string& strCnt) {
    if (textCount) textCount->SetText(strCnt);
}
void UIItemCommon::SetSelectedItem(bool bActive) {
    if (imgSelect) imgSelect->Owner().SetActive(bActive);
}
void UIItemCommon::SetBtn(bool bActive) {
    if (btn) btn->SetEnabled(bActive);
}
void UIItemCommon::OnClickItem() {
    if (mItemInfo) ToolTipItem::ShowItem(*mItemInfo, Owner());
}

// --- with the light of its rank

void UIItemCommon_Vfx::Describe(engine::Fields& f) {
    UIItemCommon::Describe(f);
    f("tfEffect", tfEffect)("VfxTemplate_C", VfxTemplate_C)("VfxTemplate_B", VfxTemplate_B);
    f("VfxTemplate_A", VfxTemplate_A)("VfxTemplate_S", VfxTemplate_S)("VfxTemplate_SS", VfxTemplate_SS);
    f("VfxTemplate_SSS", VfxTemplate_SSS)("VfxTemplate_EX", VfxTemplate_EX);
}

void UIItemCommon_Vfx::PlayVfx() {
    if (!Info()) return;
    const engine::SceneObject* light = nullptr;
    switch (Info()->itemRank) {
        case EItemRank::B: light = VfxTemplate_B.get(); break;
        case EItemRank::A: light = VfxTemplate_A.get(); break;
        case EItemRank::S: light = VfxTemplate_S.get(); break;
        case EItemRank::SS: light = VfxTemplate_SS.get(); break;
        case EItemRank::SSS: light = VfxTemplate_SSS.get(); break;
        case EItemRank::EX: light = VfxTemplate_EX.get(); break;
        default: light = VfxTemplate_C.get(); break;
    }
    if (!light) return;
    auto made = std::ranges::find(made_, light, &decltype(made_)::value_type::first);
    if (made == made_.end()) {
        auto& object = engine::Instantiate(*light, tfEffect.get());
        object.SetActive(true);
        made = made_.emplace(made_.end(), light, object.GetComponent<engine::ParticleSystem>());
    }
    if (made->second) made->second->Play();
}

// --- monsters

void UIItemMonsterInfo::Describe(engine::Fields& f) {
    f("imgFrame", imgFrame)("imgIcon", imgIcon)("objBoss", objBoss);
    f.Operation("OnClickItem", &UIItemMonsterInfo::OnClickItem);
}

void UIItemMonsterInfo::SetItem(const Data::MonsterInfo& info) {
    mMonsterInfo = &info;
    if (imgFrame) imgFrame->Picture = UIManager::GetCharFrameRank(ERank::R);
    if (imgIcon)
        imgIcon->Picture =
            UIManager::GetPetIconSprite(info.useSkin ? info.skeleton + "_" + info.attrStr : info.skeleton);
    if (objBoss) objBoss->SetActive(info.isBoss);
}
void UIItemMonsterInfo::OnClickItem() {
    if (mMonsterInfo) ToolTipItem::Show(mMonsterInfo->Name(), "", "", Owner());
}

// --- rows

void ShowRewards(const std::vector<Data::Reward>& rewards, engine::SceneObject* parent,
                 engine::SceneObject* cellTemplate) {
    if (!parent || !cellTemplate) return;
    std::vector<UIItemCommon*> cells;
    for (engine::SceneObject* child : parent->Children())
        if (auto* cell = child->GetComponent<UIItemCommon>(); cell && child != cellTemplate)
            cells.push_back(cell);
    while (cells.size() < rewards.size())
        cells.push_back(engine::Instantiate(*cellTemplate, parent).GetComponent<UIItemCommon>());
    for (size_t i = 0; i < cells.size(); ++i) {
        if (!cells[i]) continue;
        cells[i]->SetActive(i < rewards.size());
        if (i < rewards.size()) cells[i]->SetItem(rewards[i]);
    }
}

}  // namespace Kazven::UI
