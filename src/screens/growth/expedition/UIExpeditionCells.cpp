#include "screens/growth/expedition/UIExpeditionCells.h"

#include "engine/data/Format.h"
#include "foundation/KZLocalization.h"
#include "items/expedition/Expedition.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIExpedition_RateItem);
ENGINE_COMPONENT(UIExpedition_RateInfo);
ENGINE_COMPONENT(UIExpedition_ConditionItem);
ENGINE_COMPONENT(UIExpeditionPetItem);

// --- levels

void UIExpedition_RateItem::Describe(engine::Fields& f) {
    f("TextRank", TextRank)("TextRate", TextRate)("ImgStars", ImgStars)("Look", Look);
}
void UIExpedition_RateItem::SetRate(int rank, float weight) {
    Write(TextRank, engine::Format("{0} {1}", KZLocalization::GetConstString("RANK"), rank + 1));
    Write(TextRate, engine::Format("{0:P2}", weight));
    for (int i = 0; i < std::ssize(ImgStars); ++i) Show(ImgStars[static_cast<size_t>(i)], i <= rank);
    if (Look) Look->Alpha = weight > 0 ? 1 : 0.45f;
}

void UIExpedition_RateInfo::Describe(engine::Fields& f) {
    f("TextLv", TextLv)("TextName", TextName)("TextSlotCnt", TextSlotCnt)("TextNeedExp", TextNeedExp);
    f("TextRates", TextRates)("ImgSelect", ImgSelect);
}
void UIExpedition_RateInfo::SetInfo(const Data::ExpeditionInfo& info, bool isCurrent) {
    Write(TextLv, engine::Format("Lv.{0}", info.Lv));
    Write(TextName, info.Name());
    Write(TextSlotCnt, std::to_string(info.MaxSlotCnt));
    Write(TextNeedExp, info.IsMaxLv ? "Max" : engine::Format("{0} Exp", info.NeedExp));
    for (size_t i = 0; i < TextRates.size(); ++i)
        Write(TextRates[i], i < info.ProbArray.size() ? engine::Format("{0:P2}", info.ProbArray[i]) : "-");
    if (ImgSelect) ImgSelect->SetEnabled(isCurrent);
}

// --- who may go

void UIExpedition_ConditionItem::Describe(engine::Fields& f) {
    f("TextCondition", TextCondition)("ImgIcon", ImgIcon)("ImgStar", ImgStar)("ImgOn", ImgOn);
}
void UIExpedition_ConditionItem::SetCondition(EExpeditionConditionType type, int value) {
    using enum EExpeditionConditionType;
    Write(TextCondition, type == Lv      ? engine::Format("Lv.{0}", value)
                         : type == Elite ? engine::Format("{0}", value)
                                         : "");
    if (type == Attr) Picture(ImgIcon, UIManager::GetAttrIcon(static_cast<EAttr>(value)));
    if (type == Race) Picture(ImgIcon, UIManager::GetRaceIcon(static_cast<ERace>(value)));
    if (ImgIcon) ImgIcon->SetEnabled(type == Attr || type == Race);
    if (ImgStar) ImgStar->SetEnabled(type == Elite);
}
void UIExpedition_ConditionItem::SetOnImg(bool on) { Show(ImgOn, on); }

void UIExpeditionPetItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgPet", ImgPet)("ImgAttr", ImgAttr)("ImgRace", ImgRace);
    f("TextLv", TextLv)("TextElite", TextElite)("ObjAvailable", ObjAvailable);
    f.Operation("OnClickItem", &UIExpeditionPetItem::OnClickItem);
}
void UIExpeditionPetItem::SetData(int petId, bool available) {
    auto pet = Data::PetsData::Instance()->FindDragonDataById(petId);
    Owner().SetActive(pet != nullptr);
    if (pet) SetData(*pet, available);
}
void UIExpeditionPetItem::SetData(const Data::Pet& pet, bool available) {
    Picture(ImgFrame, UIManager::GetCharFrameRank(pet.Rank));
    Picture(ImgPet, UIManager::GetPetIconSprite(pet.Code()));
    Picture(ImgAttr, UIManager::GetAttrIcon(pet.Attr()));
    Picture(ImgRace, UIManager::GetRaceIcon(pet.Race()));
    Write(TextLv, engine::Format("Lv.{0}", pet.Lv));
    Write(TextElite, engine::Format("{0}", pet.Elite));
    Show(ObjAvailable, available);
}
void UIExpeditionPetItem::OnClickItem() { CLICK_CB(); }

}  // namespace Kazven::UI
