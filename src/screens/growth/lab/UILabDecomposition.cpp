#include "screens/growth/lab/UILabDecomposition.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "engine/data/Format.h"
#include "engine/input/InputGates.h"
#include "engine/motion/Tween.h"
#include "engine/objects/Transform.h"
#include "engine/routines/Waits.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "screens/ShortcutManager.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UILabDecomposition);
ENGINE_COMPONENT(UILabDecomposition_PetItem);
ENGINE_COMPONENT(UILabDecomposition_SellItem);

using Data::ItemsData;
using Data::LabDecompositionItem;
using Data::LabsData;
using Data::PetsData;

namespace {

std::string Times(int count) { return engine::Format("x{0}", count); }

}  // namespace

// --- a pet with copies

void UILabDecomposition_PetItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ImgActive", ImgActive)("ImgLock", ImgLock)("TextCnt",
                                                                                            TextCnt);
    f.Operation("OnClickItem", &UILabDecomposition_PetItem::OnClickItem);
}
void UILabDecomposition_PetItem::SetItem(std::shared_ptr<Data::Pet> pet, int idx, bool isSelected) {
    mPetData = std::move(pet);
    mIdx = idx;
    GetTransform().SetLocalScale({1, 1, 1});
    Picture(ImgFrame, UIManager::GetCharFrameRank(mPetData->Rank));
    Picture(ImgIcon, UIManager::GetItemSprite(mPetData->Id));
    Show(ImgActive, isSelected);
    Show(ImgLock, mPetData->bDecompositionLock);
    Write(TextCnt, Times(mPetData->Stack()));
}
void UILabDecomposition_PetItem::OnClickItem() {
    if (mPetData) OnClick_CB(mPetData, mIdx);
}

// --- a chosen one

void UILabDecomposition_SellItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ImgLockBtn", ImgLockBtn)("ImgLock", ImgLock);
    f("SpritesLockBtn", SpritesLockBtn)("SpritesLock", SpritesLock)("TextCnt", TextCnt)("SliderCnt",
                                                                                        SliderCnt);
    f.Operation("OnSliderCntValueChanges", &UILabDecomposition_SellItem::OnSliderCntValueChanges)
        .Operation("OnClickPlus", &UILabDecomposition_SellItem::OnClickPlus)
        .Operation("OnClickMinus", &UILabDecomposition_SellItem::OnClickMinus)
        .Operation("OnClickLockChange", &UILabDecomposition_SellItem::OnClickLockChange);
}
void UILabDecomposition_SellItem::SetItem(LabDecompositionItem& data) {
    mSellItem = &data;
    mPetData = PetsData::Instance()->FindDragonDataById(data.Id);
    if (!mPetData) return;
    Picture(ImgFrame, UIManager::GetCharFrameRank(mPetData->Rank));
    Picture(ImgIcon, UIManager::GetItemSprite(mPetData->Id));
    if (SliderCnt) {
        SliderCnt->Whole = true;
        SliderCnt->Min = 0;
        SliderCnt->Max = data.Cnt;
        SliderCnt->SetValueSilently(data.SellCnt);
    }
    Write(TextCnt, Times(data.SellCnt));
    ShowLock();
}
void UILabDecomposition_SellItem::ShowLock() {
    size_t look = mPetData->bDecompositionLock ? 1 : 0;
    if (look < SpritesLockBtn.size()) Picture(ImgLockBtn, SpritesLockBtn[look]);
    if (look < SpritesLock.size()) Picture(ImgLock, SpritesLock[look]);
    if (SliderCnt) SliderCnt->Interactable = !mPetData->bDecompositionLock;
}

void UILabDecomposition_SellItem::OnSliderCntValueChanges(double value) {
    if (mPetData && mSellItem && !mPetData->bDecompositionLock) SetCount(static_cast<int>(value));
}
void UILabDecomposition_SellItem::Change(int by) {
    if (!mPetData || !mSellItem) return;
    if (mPetData->bDecompositionLock) return UIManager::ShowToast(KZLocalization::Get("Lab/UnlockFirst"));
    int count = mSellItem->SellCnt + by;
    if (count >= 0 && count <= mSellItem->Cnt) SetCount(count);
}
void UILabDecomposition_SellItem::SetCount(int count) {
    mSellItem->SellCnt = count;
    if (SliderCnt) SliderCnt->SetValueSilently(count);
    Write(TextCnt, Times(count));
    Refresh_CB();
}

void UILabDecomposition_SellItem::OnClickLockChange() {
    if (!mPetData) return;
    mPetData->bDecompositionLock = !mPetData->bDecompositionLock;
    PetsData::Instance()->SaveData(*mPetData);
    GameManager::ForceSave();
    ShowLock();
    if (mPetData->bDecompositionLock && mSellItem && mSellItem->SellCnt > 0) SetCount(0);
    RefreshLock_CB();
}

// --- the panel

void UILabDecomposition::Describe(engine::Fields& f) {
    f("RefPetGridView", RefPetGridView)("TextPetListEmpty", TextPetListEmpty)("RefSellListView",
                                                                              RefSellListView);
    f("RefSoulstoneCost", RefSoulstoneCost)("BtnSend", BtnSend)("TextSellListEmpty", TextSellListEmpty);
    f("TextGetCntInfos", TextGetCntInfos)("ObjGetCntInfo", ObjGetCntInfo);
    f.Operation("OnClickSell", &UILabDecomposition::OnClickSell)
        .Operation("OnClickConfirmAll", &UILabDecomposition::OnClickConfirmAll)
        .Operation("OnClickCancelAll", &UILabDecomposition::OnClickCancelAll)
        .Operation("OnClickInfo", &UILabDecomposition::OnClickInfo)
        .Operation("OnClickGotoShop", &UILabDecomposition::OnClickGotoShop);
}

void UILabDecomposition::Initialize() {
    GetPetObjectList();
    RefreshSoulstone();
    for (size_t i = 0; i < TextGetCntInfos.size(); ++i)
        Write(TextGetCntInfos[i], Times(PetsData::GetSoulstoneCnt(static_cast<ERank>(i))));
    Show(ObjGetCntInfo, false);
}
void UILabDecomposition::ShowDecomposition() {
    mSellItemList.clear();
    GetPetObjectList();
    Refresh();
}

void UILabDecomposition::GetPetObjectList() {
    mPetObjectList.clear();
    for (const auto& [id, pet] : PetsData::Instance()->PetObjectDic)
        if (pet->Stack() > 0) mPetObjectList.push_back(pet);
}
bool UILabDecomposition::IsChosen(int petId) const {
    return std::ranges::find(mSellItemList, petId, &LabDecompositionItem::Id) != mSellItemList.end();
}

void UILabDecomposition::Refresh() {
    RefreshPetGrid();
    RefreshSellList();
    RefreshSoulstone();
}
void UILabDecomposition::RefreshPetGrid() {
    Show(TextPetListEmpty, mPetObjectList.empty());
    if (!RefPetGridView) return;
    RefPetGridView->Show(static_cast<int>(mPetObjectList.size()), [this](engine::SceneObject& row, int idx) {
        auto* cell = row.GetComponent<UILabDecomposition_PetItem>();
        if (!cell) return;
        const auto& pet = mPetObjectList[static_cast<size_t>(idx)];
        cell->SetItem(pet, idx, IsChosen(pet->Id));
        cell->OnClick_CB = [this](const auto& chosen, int at) { OnClickPetItem(chosen, at); };
    });
}
void UILabDecomposition::RefreshSellList() {
    Show(TextSellListEmpty, mSellItemList.empty());
    if (!RefSellListView) return;
    RefSellListView->Show(static_cast<int>(mSellItemList.size()), [this](engine::SceneObject& row, int idx) {
        auto* cell = row.GetComponent<UILabDecomposition_SellItem>();
        if (!cell) return;
        cell->SetItem(mSellItemList[static_cast<size_t>(idx)]);
        cell->Refresh_CB = [this] { RefreshSoulstone(); };
        cell->RefreshLock_CB = [this] { RefreshPetGrid(); };
    });
    RefSellListView->MoveTo(0);
}
void UILabDecomposition::RefreshSoulstone() {
    int stones = LabsData::CountDecomposition(mSellItemList).SoulStones;
    if (RefSoulstoneCost) RefSoulstoneCost->SetItemCount(ItemsData::ITEM_ID_SOUL_STONE, stones);
    if (BtnSend) stones > 0 ? BtnSend->SetNormal() : BtnSend->SetDisable();
}

void UILabDecomposition::OnClickPetItem(const std::shared_ptr<Data::Pet>& pet, int idx) {
    if (std::erase_if(mSellItemList, [&](const auto& item) { return item.Id == pet->Id; }) == 0)
        mSellItemList.push_back({pet->Id, pet->Stack(), pet->bDecompositionLock ? 0 : pet->Stack()});
    if (RefPetGridView) RefPetGridView->Refresh(idx);
    RefreshSellList();
    RefreshSoulstone();
}
void UILabDecomposition::OnClickConfirmAll() {
    for (const auto& pet : mPetObjectList)
        if (!pet->bDecompositionLock && !IsChosen(pet->Id))
            mSellItemList.push_back({pet->Id, pet->Stack(), pet->Stack()});
    Refresh();
}
void UILabDecomposition::OnClickCancelAll() {
    mSellItemList.clear();
    Refresh();
}

void UILabDecomposition::OnClickSell() {
    auto yield = LabsData::CountDecomposition(mSellItemList);
    if (yield.SoulStones <= 0) return UIManager::ShowToast(KZLocalization::Get("Lab/ChooseWhoGoes"));
    if (!yield.IsDear) return ConfirmSell();
    UIManager::ShowPopupTitleMessage(
        KZLocalization::GetConstString("WARNING_POPUP"), KZLocalization::GetConstString("WARN_DECOMPOSITION"),
        [self = engine::Ref(this)] {
            if (self) self->ConfirmSell();
        },
        [] {});
}
void UILabDecomposition::ConfirmSell() {
    if (LabsData::Instance()->Decompose(mSellItemList)) StartRoutine(WaveGoodbye());
}
// The cells of those who go shrink one after another, then the lists follow.
engine::Task<> UILabDecomposition::WaveGoodbye() {
    constexpr float Each = 0.2f, Between = 0.05f;  // seconds
    engine::GateGuard touches(engine::Gate::Touches), back(engine::Gate::Back);
    float delay = 0;
    for (int i = 0; RefPetGridView && i < std::ssize(mPetObjectList); ++i) {
        auto chosen = std::ranges::find(mSellItemList, mPetObjectList[static_cast<size_t>(i)]->Id,
                                        &LabDecompositionItem::Id);
        engine::SceneObject* cell = RefPetGridView->RowOf(i);
        if (!cell || chosen == mSellItemList.end() || chosen->SellCnt == 0) continue;
        engine::Tween::ScaleTo(*cell, {0, 0}, Each).Ease(engine::Ease::InBack).Delay(delay);
        delay += Between;
    }
    co_await engine::Seconds(delay + Each);
    ShowDecomposition();
}

void UILabDecomposition::OnClickInfo() {
    if (ObjGetCntInfo) ObjGetCntInfo->SetActive(!ObjGetCntInfo->ActiveSelf());
}
void UILabDecomposition::OnClickGotoShop() {
    ShortcutManager::GotoContents(
        EContents::LabDecompositionShop,
        [self = engine::Ref(this)] {
            if (!self) return;
            self->GetPetObjectList();
            self->RefreshPetGrid();
            self->RefreshSellList();
        },
        false, true);
}

}  // namespace Kazven::UI
