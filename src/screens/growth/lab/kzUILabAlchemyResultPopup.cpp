#include "screens/growth/lab/kzUILabAlchemyResultPopup.h"

#include "engine/motion/Animator.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "screens/growth/lab/UILabAlchemy.h"
#include "ui/Parts.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUILabAlchemyResultItem);
ENGINE_COMPONENT(kzUILabAlchemyResultPopup);

using Data::ItemsData;

namespace {

constexpr double BetweenCells = 0.14;  // seconds

float LightOf(EItemRank rank) {
    if (rank == EItemRank::D || rank == EItemRank::C) return 0;
    return rank == EItemRank::B ? 0.3f : 1;
}

}  // namespace

// --- a thing

void kzUILabAlchemyResultItem::Describe(engine::Fields& f) {
    f("Anim", Anim)("RefItem", RefItem)("RefSkeleton", RefSkeleton);
    f.Operation("AnimEndEvent", &kzUILabAlchemyResultItem::AnimEndEvent);
}
void kzUILabAlchemyResultItem::SetItem(const Data::Reward& data, bool animate) {
    if (RefItem) RefItem->SetItem(data);
    const Data::ItemInfo* info = ItemsData::Instance()->FindItemInfo(data.id);
    if (RefSkeleton && info) RefSkeleton->Color = {1, 1, 1, LightOf(info->itemRank)};
    if (animate && Anim) Anim->Play("Appear");
}
void kzUILabAlchemyResultItem::AnimEndEvent() {
    if (RefItem) RefItem->PlayVfx();
}

// --- all of them

void kzUILabAlchemyResultPopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("ObjBigLayout", ObjBigLayout)("RefBigItems", RefBigItems)("ObjBtns", ObjBtns)("BtnSkip", BtnSkip);
    f("RefBtnReSummon_1", RefBtnReSummon_1)("RefBtnReSummon_10", RefBtnReSummon_10);
    f("RefBtnReSummon_30", RefBtnReSummon_30);
    f.Operation("OnClickSkip", &kzUILabAlchemyResultPopup::OnClickSkip)
        .Operation("OnClickAlchemy", &kzUILabAlchemyResultPopup::OnClickAlchemy);
}

void kzUILabAlchemyResultPopup::ShowResult(std::vector<Data::Reward> rewards) {
    SetCurrency({ItemsData::ITEM_ID_OBSIDIAN});
    Show(ObjBtns, false);
    Show(BtnSkip, true);
    UILabAlchemy::SetBtn(RefBtnReSummon_1, 1);
    UILabAlchemy::SetBtn(RefBtnReSummon_10, 10);
    UILabAlchemy::SetBtn(RefBtnReSummon_30, 30);
    StopAllRoutines();
    rewardList = std::move(rewards);
    StartRoutine(ShowBig());
}

engine::Task<> kzUILabAlchemyResultPopup::ShowBig() {
    Show(ObjBigLayout, true);
    for (const auto& cell : RefBigItems) Show(cell, false);
    for (bigIdx = 0; bigIdx < rewardList.size();) {
        ShowCell(bigIdx++);
        co_await engine::Seconds(BetweenCells);
    }
    Finish();
}
void kzUILabAlchemyResultPopup::OnClickSkip() {
    StopAllRoutines();
    SkipBig();
}
void kzUILabAlchemyResultPopup::SkipBig() {
    while (bigIdx < rewardList.size()) ShowCell(bigIdx++);
    Finish();
}
void kzUILabAlchemyResultPopup::ShowCell(size_t i) {
    if (i >= RefBigItems.size() || !RefBigItems[i]) return;
    Show(RefBigItems[i], true);
    RefBigItems[i]->SetItem(rewardList[i], true);
}
void kzUILabAlchemyResultPopup::Finish() {
    Show(ObjBtns, true);
    Show(BtnSkip, false);
}

void kzUILabAlchemyResultPopup::OnClickAlchemy(int cnt) {
    std::vector<Data::Reward> rewards = Data::LabsData::Instance()->DoAlchemy(cnt);
    if (!rewards.empty()) ShowResult(std::move(rewards));
}

}  // namespace Kazven::UI
