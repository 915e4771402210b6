#include "screens/battle/contents/kzUIDungeonSweepPopup.h"

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIDungeonSweepPopup);

void kzUIDungeonSweepPopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("textContentsName", textContentsName)("textStep", textStep)("textTicketCnt", textTicketCnt);
    f("imgTicketIcon", imgTicketIcon)("SliderItem", SliderItem);
    f.Operation("OnClickSweep", &kzUIDungeonSweepPopup::OnClickSweep)
        .Operation("OnClickPlus", &kzUIDungeonSweepPopup::OnClickPlus)
        .Operation("OnClickMinus", &kzUIDungeonSweepPopup::OnClickMinus)
        .Operation("OnClickMax", &kzUIDungeonSweepPopup::OnClickMax)
        .Operation("OnClickMin", &kzUIDungeonSweepPopup::OnClickMin)
        .Operation("OnSliderValueChange", &kzUIDungeonSweepPopup::RefreshSliderCnt);
}

void kzUIDungeonSweepPopup::SetData(Data::DungeonSweep sweep) {
    sweep_ = std::move(sweep);
    Write(textContentsName, KZLocalization::GetConstString("SWEEP_" + engine::EnumName(sweep_.type)));
    Write(textStep, sweep_.step);
    Picture(imgTicketIcon, UIManager::GetItemSprite(sweep_.ticketId));
    if (SliderItem) {
        SliderItem->Min = 1;
        SliderItem->Max = Data::ItemsData::Instance()->GetItemCount(sweep_.ticketId);
        SliderItem->Whole = true;
        SliderItem->SetValueSilently(1);
    }
    RefreshSliderCnt();
}
void kzUIDungeonSweepPopup::RefreshSliderCnt() {
    if (SliderItem) Write(textTicketCnt, engine::Format("{0}/{1}", Chosen(), SliderItem->Max));
}
void kzUIDungeonSweepPopup::Choose(double count) {
    if (SliderItem) SliderItem->SetValue(count);
}
void kzUIDungeonSweepPopup::OnClickMax() {
    if (SliderItem) Choose(SliderItem->Max);
}

void kzUIDungeonSweepPopup::OnClickSweep() {
    std::vector<Data::Reward> goods = sweep_.Run(static_cast<int>(Chosen()));
    if (goods.empty()) return UIManager::ShowToastNotEnoughItem(sweep_.ticketId);
    Close();
    UIManager::OpenUIAcquision(goods);
}

}  // namespace Kazven::UI
