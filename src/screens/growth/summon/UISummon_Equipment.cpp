#include "screens/growth/summon/UISummon_Equipment.h"

#include "data/profile/UserData.h"
#include "data/profile/UserResetData.h"
#include "engine/data/Format.h"
#include "engine/ui/Button.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/equipment/EquipmentsData.h"
#include "online/services/KazvenAdmob.h"
#include "screens/growth/summon/UISummonEquipment_Popups.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISummon_Book);
ENGINE_COMPONENT(UISummon_Staff);

using Data::EquipmentsData;

void UISummon_Equipment::Describe(engine::Fields& f) {
    UISummon_Base::Describe(f);
    f("TextExp", TextExp)("TextLv", TextLv)("TextAd", TextAd)("ExpSlider", ExpSlider);
    f("ObjRewardNoti", ObjRewardNoti)("BtnAd", BtnAd)("Prizes", Prizes);
    f.Operation("OnClickSummonAD", &UISummon_Equipment::OnClickSummonAD)
        .Operation("OnClickShowRate", &UISummon_Equipment::OnClickShowRate)
        .Operation("OnClickShowRewardPopup", &UISummon_Equipment::OnClickShowRewardPopup);
}

void UISummon_Equipment::Refresh() {
    UISummon_Base::Refresh();
    EquipmentsData::SummonLevelOf(EquipmentOf(Type))->CheckLevelUp();
    RefreshSummonLv();
    const Data::UserReset* adverts = EquipmentsData::AdvertsOf(EquipmentOf(Type));
    if (!adverts) return;
    if (BtnAd) adverts->AvailableUse() ? BtnAd->SetNormal() : BtnAd->SetLock();
    Write(TextAd, adverts->CountMaxStr());
}
void UISummon_Equipment::RefreshSummonLv() {
    const Data::SummonLevel& level = *EquipmentsData::SummonLevelOf(EquipmentOf(Type));
    Show(ObjRewardNoti, Data::UserData::Instance()->AvailableGetSummonLevelReward(level.Type()));
    Write(TextLv, std::to_string(level.Level));
    bool isMax = level.isMaxLv();
    Write(TextExp, isMax ? KZLocalization::GetConstString("MAX_LEVEL")
                         : engine::Format("{0} / {1}", level.Exp, level.GetNeedExp()));
    if (ExpSlider) {
        ExpSlider->Max = isMax ? 1 : level.GetNeedExp();
        ExpSlider->SetValueSilently(isMax ? 1 : level.Exp);
    }
    auto odds = EquipmentsData::Instance()->GetSummonOdds(EquipmentOf(Type), level.Level);
    for (size_t i = 0; i < Prizes.size(); ++i) {
        Show(Prizes[i], i < odds.size());
        if (i < odds.size()) Picture(Prizes[i], UIManager::GetItemSprite(*odds[i].Info));
    }
}

void UISummon_Equipment::OnClickSummonAD() {
    const Data::UserReset* adverts = EquipmentsData::AdvertsOf(EquipmentOf(Type));
    if (!adverts || !adverts->AvailableUse()) return KZUtils::Tell("NOT_ENOUGH_AD_COUNT");
    KazvenAdmob::ShowADSReward([self = engine::Ref(this), type = EquipmentOf(Type)](bool isEarned) {
        if (!isEarned) return;
        // A player who has watched gets it, also when the screen has closed meanwhile.
        Summoned drawn{{}, EquipmentsData::Instance()->SummonByAdvert(type)};
        if (self && self->_parents)
            ShowWhenSaved(*self->_parents, std::move(drawn),
                          [page = self.get()](Summoned saved) { page->ShowResult(std::move(saved)); });
    });
}

void UISummon_Equipment::OnClickShowRate() {
    auto* popup =
        UIManager::Open<UISummonEquipment_RatePopup>("UISummonEquipment_RatePopup", EUIOpenType::POPUP);
    if (popup) popup->ShowPopup(EquipmentOf(Type));
}
void UISummon_Equipment::OnClickShowRewardPopup() {
    auto* popup = UIManager::Open<UISummonEquipment_Reward>("UISummonEquipment_Reward", EUIOpenType::POPUP);
    if (!popup) return;
    popup->REWARD_GET_CB = [self = engine::Ref(this)] {
        if (self) self->Refresh();  // the reward may pay for a pull
    };
    popup->ShowPopup(EquipmentOf(Type));
}

}  // namespace Kazven::UI
