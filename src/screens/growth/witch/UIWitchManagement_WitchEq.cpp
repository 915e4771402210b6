#include "screens/growth/witch/UIWitchManagement_WitchEq.h"

#include "items/equipment/Equipment.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement_WitchEq);

void UIWitchManagement_WitchEq::Describe(engine::Fields& f) {
    f("ImgEquipIcon", ImgEquipIcon)("ImgRank", ImgRank)("ImgSelectFrame", ImgSelectFrame);
    f("ImgStar", ImgStar)("ObjNoti", ObjNoti)("TextLv", TextLv);
}
void UIWitchManagement_WitchEq::SetInfo(const Data::Equipment* equipment) {
    Owner().SetActive(equipment != nullptr);
    if (!equipment) return;
    const Data::EquipmentInfo& info = *equipment->Info;
    Picture(ImgEquipIcon, UIManager::GetItemSprite(info.id));
    Picture(ImgRank, UIManager::GetPetPotentialRankIcon(info.itemRank));
    for (size_t i = 0; i < ImgStar.size(); ++i) Show(ImgStar[i], static_cast<int>(i) <= info.grade % 4);
    Write(TextLv, equipment->LvStr());
    SetSelectFrame(false);
}
void UIWitchManagement_WitchEq::SetSelectFrame(bool active) {
    if (ImgSelectFrame) ImgSelectFrame->SetEnabled(active);
}
void UIWitchManagement_WitchEq::SetNoti(bool b) { Show(ObjNoti, b); }

}  // namespace Kazven::UI
