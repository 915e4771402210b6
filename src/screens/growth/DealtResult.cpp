#include "screens/growth/DealtResult.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"
#include "ui/Toasts.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIDealtCell);

namespace {

constexpr double BetweenLarge = 0.14, BetweenSmall = 0.06;  // seconds
constexpr double BeforeButtons = 0.7;  // seconds at least, so that a double click pays only once

float LightOf(EItemRank rank) {
    if (rank == EItemRank::D || rank == EItemRank::C) return 0;
    return rank == EItemRank::B ? 0.3f : 1;
}

}  // namespace

// --- a thing

void UIDealtCell::Describe(engine::Fields& f) {
    f("Anim", Anim)("RefItem", RefItem)("RefSkeleton", RefSkeleton);
    f.Operation("AnimEndEvent", &UIDealtCell::AnimEndEvent);
}
void UIDealtCell::SetItem(const Data::Reward& data) {
    if (RefItem) RefItem->SetItem(data);
    if (RefItem && data.count == 0) RefItem->SetCountText("");
    const Data::ItemInfo* info = Data::ItemsData::Instance()->FindItemInfo(data.id);
    if (RefSkeleton && info) RefSkeleton->Color = {1, 1, 1, LightOf(info->itemRank)};
    if (Anim) Anim->Play("Appear");
}
void UIDealtCell::AnimEndEvent() {
    if (RefItem) RefItem->PlayVfx();
}
// A cell that is dealt again comes without the sparks of the last thing in it.
void UIDealtCell::OnDisable() {
    const auto* effects = RefItem ? RefItem->tfEffect.get() : nullptr;
    for (size_t i = 0; effects && i < effects->ChildCount(); ++i) effects->Child(i).SetActive(false);
}

// --- all of them

void UIDealtResult::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("ObjCell", ObjCell)("Large", Large)("Small", Small)("LargeCells", LargeCells)("ObjBtns", ObjBtns);
    f("BtnSkip", BtnSkip)("RefBtnReSummon_1", RefBtnReSummon_1)("RefBtnReSummon_10", RefBtnReSummon_10);
    f("RefBtnReSummon_30", RefBtnReSummon_30).Operation("OnClickSkip", &UIDealtResult::OnClickSkip);
}

void UIDealtResult::Deal(std::vector<Data::Reward> goods) {
    StopAllRoutines();
    goods_ = std::move(goods);
    dealt_ = 0;
    large_.HideFrom(0);
    small_.HideFrom(0);
    for (size_t i = 0; i < goods_.size(); ++i) CellOf(i);
    Show(ObjBtns, false);
    Show(BtnSkip, true);
    StartRoutine(DealOut());
}
engine::Task<> UIDealtResult::DealOut() {
    Suspense suspense;
    const double begin = engine::Time::SinceStart();
    while (dealt_ < goods_.size()) {
        DealNext();
        co_await engine::Seconds(IsMany() ? BetweenSmall : BetweenLarge);
    }
    co_await engine::Seconds(std::max(begin + BeforeButtons - engine::Time::SinceStart(), 0.0));
    Finish();
}
// Cells have their places from the begin, and show when it is their turn.
UIDealtCell* UIDealtResult::CellOf(size_t i) {
    const auto& parent = IsMany() ? Small : Large;
    return ObjCell && parent ? (IsMany() ? small_ : large_).At(i, *ObjCell, *parent) : nullptr;
}
void UIDealtResult::DealNext() {
    size_t place = dealt_++;
    if (UIDealtCell* cell = CellOf(place)) cell->SetItem(goods_[place]);
}
void UIDealtResult::OnClickSkip() {
    StopAllRoutines();
    while (dealt_ < goods_.size()) DealNext();
    Finish();
}
void UIDealtResult::Finish() {
    Show(ObjBtns, true);
    Show(BtnSkip, false);
}

}  // namespace Kazven::UI
