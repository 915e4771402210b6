#include "screens/growth/witch/UIWitchManagement_EquipGroup.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/equipment/EquipmentsData.h"
#include "progress/hints/kzNotifyManager.h"
#include "screens/ShortcutManager.h"
#include "screens/growth/witch/UIWitchManagement_Equip_InfoGroup.h"
#include "screens/tutorials/TutorialsData.h"
#include "stats/witch/Witch.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement_EqListItem);
ENGINE_COMPONENT(UIWitchManagement_EquipGroup);
ENGINE_COMPONENT(UIWitchManagement_MergeResult);

using namespace Data;

void ShowCopies(const engine::Ref<engine::Slider>& bar, const engine::Ref<engine::Text>& label, int copies,
                int needed) {
    Write(label, engine::Format("{0}/{1}", copies, needed));
    if (!bar) return;
    bar->Max = std::max(needed, 1);
    bar->SetValueSilently(copies);
    bool isEnough = needed > 0 && copies >= needed;
    Picture(bar->Fill, engine::Sprite::Find(isEnough ? "AtlasKit/bar-player" : "AtlasKit/bar-progress"));
}

// --- a cell

void UIWitchManagement_EqListItem::Describe(engine::Fields& f) {
    f("imgFrame", imgFrame)("imgIcon", imgIcon)("imgRank", imgRank)("sliderStack", sliderStack);
    f("textStack", textStack)("TextLv", TextLv)("objStars", objStars)("ObjEquip", ObjEquip)("ObjLock",
                                                                                            ObjLock);
    f("ObjNoti", ObjNoti)("ObjSelect", ObjSelect)
        .Operation("OnClickItem", &UIWitchManagement_EqListItem::OnClickItem);
}
void UIWitchManagement_EqListItem::SetInfo(const EquipmentInfo& info, bool isSelected) {
    std::shared_ptr<Equipment> owned = EquipmentsData::Instance()->GetEquipmentObjectById(info.id);
    int copies = owned ? owned->Stack : 0;
    Picture(imgFrame, UIManager::GetItemFrameRank(info.itemRank));
    Picture(imgIcon, UIManager::GetItemSprite(info));
    Picture(imgRank, UIManager::GetPetPotentialRankIcon(info.itemRank));
    ShowCopies(sliderStack, textStack, copies, info.CostStack);
    for (size_t i = 0; i < objStars.size(); ++i) {
        Show(objStars[i], static_cast<int>(i) <= info.grade % 4);
        Picture(objStars[i], engine::Sprite::Find(owned ? "AtlasKit/star-on" : "AtlasKit/star-off"));
    }
    ShowOwned({imgFrame, imgIcon}, owned != nullptr);
    Show(ObjLock, !owned);
    Write(TextLv, owned ? owned->LvStr() : "");
    Show(ObjNoti, owned && kzNotifyManager::CheckNotifyWitchEquipment(*owned));
    Show(ObjEquip, owned && owned->HaveOwner());
    Show(ObjSelect, isSelected);
}
void UIWitchManagement_EqListItem::OnClickItem() { OnClickCB(); }

// --- all of a kind

void UIWitchManagement_EquipGroup::Describe(engine::Fields& f) {
    f("RefEquipmentGridView", RefEquipmentGridView)("RefMergeAllButton", RefMergeAllButton);
    f("ObjMergeAllNoti", ObjMergeAllNoti)("TextSummon", TextSummon)("RoomForSheet", RoomForSheet);
    f.Operation("OnClickMergeAll", &UIWitchManagement_EquipGroup::OnClickMergeAll);
    f.Operation("OnClickGotoEquipSummon", &UIWitchManagement_EquipGroup::OnClickGotoEquipSummon);
}
void UIWitchManagement_EquipGroup::RefreshEquipmentList(EEquipmentType equipmentType) {
    if (!mWitchData) return;
    mTabType = equipmentType;
    mEquipmentInfoList = EquipmentsData::Instance()->GetEquipmentInfoListByType(mTabType);
    std::shared_ptr<Equipment> worn = mWitchData->Worn(mTabType);
    auto place = std::ranges::find(mEquipmentInfoList, worn ? worn->Id : 0, &EquipmentInfo::id);
    mSelectedIdx =
        place == mEquipmentInfoList.end() ? 0 : static_cast<size_t>(place - mEquipmentInfoList.begin());
    Write(TextSummon, KZLocalization::Get(mTabType == EEquipmentType::Staff ? "Screen/SummonStaff"
                                                                            : "Screen/SummonBook"));
    RefreshNoti();
    RefreshGridView();
    if (RefEquipmentGridView) RefEquipmentGridView->MoveTo(0);
}
std::shared_ptr<Equipment> UIWitchManagement_EquipGroup::Selected() const {
    return mSelectedIdx < mEquipmentInfoList.size()
               ? EquipmentsData::Instance()->GetEquipmentObjectById(mEquipmentInfoList[mSelectedIdx]->id)
               : nullptr;
}

void UIWitchManagement_EquipGroup::RefreshNoti() {
    bool canMerge = EquipmentsData::Instance()->AvailableAllMerge(mTabType);
    Show(ObjMergeAllNoti, canMerge);
    if (RefMergeAllButton) canMerge ? RefMergeAllButton->SetNormal() : RefMergeAllButton->SetDisable();
}
void UIWitchManagement_EquipGroup::RefreshGridView() {
    if (!RefEquipmentGridView) return;
    RefEquipmentGridView->Show(static_cast<int>(mEquipmentInfoList.size()),
                               [this](engine::SceneObject& row, int idx) {
                                   auto* cell = row.GetComponent<UIWitchManagement_EqListItem>();
                                   if (!cell) return;
                                   auto at = static_cast<size_t>(idx);
                                   cell->SetInfo(*mEquipmentInfoList[at], sheet_ && at == mSelectedIdx);
                                   cell->OnClickCB = [this, at] { OnClickEquipment(at); };
                               });
}
void UIWitchManagement_EquipGroup::RefreshAll() {
    RefreshGridView();
    RefreshNoti();
    mRefParent->RefreshStat();
}
void UIWitchManagement_EquipGroup::RefreshByInfo() {
    if (RefEquipmentGridView) RefEquipmentGridView->Refresh(static_cast<int>(mSelectedIdx));
    mRefParent->RefreshStat();
}

// --- the sheet of one

void UIWitchManagement_EquipGroup::OnClickEquipment(size_t idx) {
    mSelectedIdx = idx;
    ShowEquipInfo();
    RefreshGridView();
}
void UIWitchManagement_EquipGroup::ShowEquipInfo() {
    if (!sheet_) {
        sheet_ = UIManager::Open<UIWitchManagement_Equip_InfoGroup>("UIWitchEquipmentInfo",
                                                                    EUIOpenType::UNDER_MENU);
        if (!sheet_) return;
        sheet_->Initialize(*this);
        sheet_->OnClose = [self = engine::Ref(this)] {
            if (!self) return;
            self->MakeRoom(false);
            self->RefreshGridView();
        };
        MakeRoom(true);
    }
    RefreshSheet();
}
void UIWitchManagement_EquipGroup::RefreshSheet() {
    if (sheet_) sheet_->RefreshInfo(*mEquipmentInfoList[mSelectedIdx], Selected());
}
void UIWitchManagement_EquipGroup::CloseEquipInfo() {
    if (sheet_) sheet_->Close();
    sheet_ = nullptr;
}
void UIWitchManagement_EquipGroup::MakeRoom(bool isSheetOpen) {
    if (hasRoom_ == isSheetOpen || !RefEquipmentGridView) return;
    hasRoom_ = isSheetOpen;
    engine::RectTransform& ground = *Owner().GetRect();
    float sign = isSheetOpen ? 1.f : -1.f;
    ground.SetOffsets(ground.OffsetMin() + engine::Vec2{sign * RoomForSheet, 0}, ground.OffsetMax());
    RefEquipmentGridView->Columns += isSheetOpen ? -1 : 1;
}
void UIWitchManagement_EquipGroup::CB_Equip() {
    mRefParent->RefreshStat();
    mRefParent->RefreshWitchSkeleton();
    RefreshGridView();
    AudioController::Play("Sfx/equip");
    KZUtils::Tell("EQUIP_EQUIPMENT");
}

// --- merging

void UIWitchManagement_EquipGroup::OnClickMerge() {
    std::shared_ptr<Equipment> equipment = Selected();
    if (!equipment) return KZUtils::Tell("NOT_ENOUGH_EQUIPMENT");
    int gained = equipment->Merge(true, 1);
    if (gained == 0) return;
    engine::OrderedMap<int, int> merged;
    merged.Set(gained, 1);
    ShowMerged(merged, equipment->Info->mergerReward);
}
void UIWitchManagement_EquipGroup::OnClickMergeAll() {
    EquipmentsData& equipments = *EquipmentsData::Instance();
    if (!equipments.AvailableAllMerge(mTabType)) return KZUtils::Tell("NOT_ENOUGH_EQUIPMENT");
    int stones = 0;
    engine::OrderedMap<int, int> merged = equipments.MergeAll(mTabType, stones);
    ShowMerged(merged, stones);
    RefreshSheet();
}
void UIWitchManagement_EquipGroup::ShowMerged(const engine::OrderedMap<int, int>& merged, int stones) {
    Reward reward = EquipmentsData::Instance()->GiveMergeReward(mTabType, stones);
    RefreshAll();
    auto* result = UIManager::Open<UIWitchManagement_MergeResult>("UIWitchMergeResult", EUIOpenType::POPUP);
    if (result)
        result->ShowResult(merged, reward,
                           mTabType == EEquipmentType::Staff ? EBehaviour::condition_witch_staff_levelup
                                                             : EBehaviour::condition_witch_book_levelup);
}
void UIWitchManagement_EquipGroup::OnClickGotoEquipSummon() {
    ShortcutManager::GotoContents(
        mTabType == EEquipmentType::Staff ? EContents::SummonStaff : EContents::SummonBook,
        [self = engine::Ref(this)] {
            if (!self || !self->mRefParent) return;  // both pages may close at once
            self->RefreshAll();
            self->RefreshSheet();
        },
        false, true);
}

void UIWitchManagement_MergeResult::Describe(engine::Fields& f) {
    UIAcquisition_Effect::Describe(f);
    f("NoteUsedUp", NoteUsedUp);
}
void UIWitchManagement_MergeResult::ShowResult(const engine::OrderedMap<int, int>& res,
                                               const Reward& rewardItem, EBehaviour contentstutoCondition) {
    _contentstutoCondition = contentstutoCondition;
    std::vector<Reward> gains;
    for (const auto& [id, count] : res) gains.emplace_back(id, count);
    Show(NoteUsedUp, std::ranges::any_of(gains, [](const Reward& gain) {
             auto owned = EquipmentsData::Instance()->GetEquipmentObjectById(gain.id);
             return owned && owned->Stack < gain.count;
         }));
    if (rewardItem.id != 0) gains.push_back(rewardItem);
    UIAcquisition_Effect::ShowResult(gains);
}
void UIWitchManagement_MergeResult::OnDestroy() {
    UIAcquisition_Effect::OnDestroy();
    TutorialsData::CheckContentsTuto(_contentstutoCondition);
}

}  // namespace Kazven::UI
