#include "screens/growth/summon/SummonRows.h"

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/PetInfo.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISummon_PetRate);
ENGINE_COMPONENT(UIGachaResultItemInfo);

void UISummon_PetRate::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("TextRate", TextRate);
}
void UISummon_PetRate::SetItem(float rate, const Data::PetInfo& pet) {
    Picture(ImgFrame, UIManager::GetCharFrameRank(pet.rank));
    Picture(ImgIcon, UIManager::GetPetIconSprite(pet.code));
    Write(TextRate, engine::Format("{0:P2}", rate));
}
void UISummon_PetRate::SetActive(bool b) {
    if (ImgFrame) ImgFrame->SetEnabled(b);
    if (ImgIcon) ImgIcon->SetEnabled(b);
    if (TextRate) TextRate->SetEnabled(b);
}

void UIGachaResultItemInfo::Describe(engine::Fields& f) {
    f("IconAttr", IconAttr)("IconRace", IconRace)("IconRank", IconRank)("TextName", TextName);
}
void UIGachaResultItemInfo::SetItemInfo(int itemid) {
    SetItemInfo(Data::ItemsData::Instance()->FindItemInfo(itemid));
}
void UIGachaResultItemInfo::SetItemInfo(const Data::ItemInfo* iteminfo) {
    if (!iteminfo) return;
    ItemInfo = iteminfo;
    Write(TextName, iteminfo->Name());
    const auto* pet = dynamic_cast<const Data::PetInfo*>(iteminfo);
    if (!pet) return;
    Picture(IconAttr, UIManager::GetAttrIcon(pet->attr));
    Picture(IconRace, UIManager::GetRaceIcon(pet->race));
    Picture(IconRank, UIManager::GetCharacterRankIcon(pet->rank));
    Show(IconRace, true);
}

}  // namespace Kazven::UI
