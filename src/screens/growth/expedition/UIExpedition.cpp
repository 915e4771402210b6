#include "screens/growth/expedition/UIExpedition.h"

#include "battle/core/GameManager.h"
#include "engine/data/Format.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "screens/growth/expedition/UIExpeditionCells.h"
#include "screens/growth/expedition/UIExpedition_SetPopup.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIExpedition);

using Data::ExpeditionData;
using KZLocalization::GetConstString;

void UIExpedition::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TextName", TextName)("TextLv", TextLv)("TextExp", TextExp)("TextRemainChange", TextRemainChange);
    f("RefRateItems", RefRateItems)("RefRateInfos", RefRateInfos)("SliderExp", SliderExp);
    f("ObjRateInfos", ObjRateInfos)("TfItemContents", TfItemContents)("ObjListItem", ObjListItem);
    f.Operation("OnClickChangeAll", &UIExpedition::OnClickChangeAll)
        .Operation("OnClickRateInfos", &UIExpedition::OnClickRateInfos);
}

void UIExpedition::OnStart() {
    mInstance = ExpeditionData::Instance()->ExpeditionInstance;
    if (ObjListItem && TfItemContents)
        for (Data::ExpeditionItem& slot : mInstance->ExpeditionItemList) {
            auto* card =
                engine::Instantiate(*ObjListItem, TfItemContents.get()).GetComponent<UIExpedition_Item>();
            if (!card) break;
            card->SET_CB = [this](Data::ExpeditionItem& item) { OnClickSet(item); };
            card->GET_CB = [this](const Data::Reward& reward) { OnClickGetReward(reward); };
            card->CANCEL_CB = [this] { RefreshAllExpeditionItem(); };
            card->REFERSHINFO_CB = [this] { RefreshInfo(); };
            card->SetItem(slot);
            mListItem.emplace_back(card);
        }
    RefreshInfo();
    Show(ObjRateInfos, false);
    StartRoutine(RefreshTime());
    GameManager::Instance()->dailyForceRefresh.Add(*this, &UIExpedition::RefreshInfo);
}
engine::Task<> UIExpedition::RefreshTime() {
    for (;;) {
        co_await engine::Seconds(1);
        for (const auto& card : mListItem)
            if (card) card->RefreshTime();
    }
}

void UIExpedition::RefreshInfo() {
    const Data::ExpeditionInfo* level = mInstance ? mInstance->TableInfo : nullptr;
    if (!level) return;
    Write(TextName, level->Name());
    for (size_t i = 0; i < RefRateItems.size(); ++i)
        if (RefRateItems[i])
            RefRateItems[i]->SetRate(static_cast<int>(i),
                                     i < level->ProbArray.size() ? level->ProbArray[i] : 0);
    int gained = mInstance->Exp - level->PreExp, needed = level->NeedExp - level->PreExp;
    Write(TextLv, engine::Format("Lv.{0}", level->Lv));
    Write(TextExp, level->IsMaxLv ? "Max" : engine::Format("{0} / {1}", gained, needed));
    Write(TextRemainChange, std::to_string(mInstance->FreeChangeCnt));
    if (SliderExp && needed > 0)
        SliderExp->SetValueSilently(level->IsMaxLv ? 1
                                                   : static_cast<float>(gained) / static_cast<float>(needed));
    ShowLevels();
}
void UIExpedition::ShowLevels() {
    const auto& levels = ExpeditionData::Instance()->ExpeditionInfoList;
    for (size_t i = 0; i < RefRateInfos.size(); ++i) {
        Show(RefRateInfos[i], i < levels.size());
        if (i < levels.size()) RefRateInfos[i]->SetInfo(levels[i], levels[i].Lv == mInstance->TableInfo->Lv);
    }
}
void UIExpedition::RefreshAllExpeditionItem() {
    for (const auto& card : mListItem)
        if (card) card->Refresh();
}

void UIExpedition::OnClickSet(Data::ExpeditionItem& item) {
    if (auto* popup = UIManager::Open<UIExpedition_SetPopup>("UIExpedition_SetPopup", EUIOpenType::POPUP))
        popup->SetPopup(item, [self = engine::Ref(this)] {
            if (self) self->RefreshAllExpeditionItem();
        });
}
void UIExpedition::OnClickGetReward(const Data::Reward& reward) {
    if (auto* popup =
            UIManager::Open<UIExpedition_RewardPopup>("UIExpedition_RewardPopup", EUIOpenType::POPUP))
        popup->SetPopup(reward);
    RefreshAllExpeditionItem();
    RefreshInfo();
}
void UIExpedition::OnClickRateInfos() {
    if (!ObjRateInfos) return;
    if (ObjRateInfos->ActiveSelf()) return UIManager::Close();
    ObjRateInfos->SetActive(true);
    // The back key closes the table before the screen.
    UIManager::Register([table = ObjRateInfos] {
        if (table) table->SetActive(false);
    });
}

void UIExpedition::OnClickChangeAll() {
    auto change = [self = engine::Ref(this)] {
        if (!self || !self->mInstance->ChangeIdle()) return;
        self->RefreshAllExpeditionItem();
        self->RefreshInfo();
        KZUtils::ShowToast(GetConstString("EXPEDITION_POOL_CHANGE_All"));
    };
    if (mInstance->AvailableChangeCnt() == 0) return change();  // tells why there is nothing to ask
    UIManager::ShowPopupMessageBuy(
        GetConstString("EXPEDITION_CHANGE_TITLE"), GetConstString("EXPEDITION_CHANGE_ALL_MESSAGE"),
        engine::Format("{0} : {1}", GetConstString("EXPEDITION_REMAIN_CHANGE"), mInstance->FreeChangeCnt),
        Data::ItemsData::ITEM_ID_DIAMOND, mInstance->ChangeIdleCost(), change, [] {});
}

}  // namespace Kazven::UI
