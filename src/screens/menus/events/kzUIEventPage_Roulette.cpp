#include "screens/menus/events/kzUIEventPage_Roulette.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "items/inventory/ItemsData.h"
#include "progress/events/EventCare.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/UIMenu.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_Roulette);

namespace {

constexpr float SpinSeconds = 1.5f, RestSeconds = 0.3f;
constexpr float Turns = 5 * 360, SlotDegrees = 45;

}  // namespace

void kzUIEventPage_Roulette::Describe(engine::Fields& f) {
    f("tfRolette", tfRolette)("refRouletteRewardList", refRouletteRewardList);
    f("refRewardInfoList", refRewardInfoList)("tmpCount", tmpCount)("refBuy", refBuy)("refBuyAll", refBuyAll);
    f("anim", anim);
    f.Operation("OnClickBuy", &kzUIEventPage_Roulette::OnClickBuy)
        .Operation("OnClickBuyAll", &kzUIEventPage_Roulette::OnClickBuyAll);
}

void kzUIEventPage_Roulette::OnShow() {
    const auto* event = As<Event>();
    if (auto wheel = event ? event->Wheel() : nullptr) {
        for (auto* cells : {&refRewardInfoList, &refRouletteRewardList})
            for (size_t i = 0; i < std::min(cells->size(), wheel->rewardList.size()); ++i)
                if ((*cells)[i]) (*cells)[i]->SetItem(wheel->rewardList[i]);
    }
    Refresh();
}

void kzUIEventPage_Roulette::Refresh() {
    const auto* event = As<Event>();
    auto wheel = event ? event->Wheel() : nullptr;
    if (!wheel) return;
    Write(tmpCount, Data::ItemsData::Instance()->GetItemCountStr(wheel->costId));
    if (refBuy) refBuy->SetCost(wheel->costId, wheel->cost, true);
    if (refBuyAll)
        refBuyAll->SetCost(wheel->costId, double{1} * wheel->cost * EventCare::CountSpins(*event), true);
    RefreshNoti();
}

void kzUIEventPage_Roulette::OnClickBuy() { DoRoulette(1); }
void kzUIEventPage_Roulette::OnClickBuyAll() {
    if (const auto* event = As<Event>()) DoRoulette(EventCare::CountSpins(*event));
}
void kzUIEventPage_Roulette::DoRoulette(int count) {
    const auto* event = As<Event>();
    if (!event) return;
    UIMenu::HoldCounts(true);  // they would tell the prize before the wheel does
    EventCare::Spins spins = EventCare::Spin(*event, count);
    if (spins.rewards.empty()) return EndSpin();
    _resultArr = std::move(spins.rewards);
    Spin(spins.slot);
}

void kzUIEventPage_Roulette::Spin(int slot) {
    if (!tfRolette) return ShowResult();
    spinning_ = engine::GateGuard(engine::Gate::All);
    // Full turns count: the wheel goes the whole way each time.
    engine::Transform& wheel = tfRolette->GetTransform();
    wheel.SetLocalRotation(std::fmod(wheel.LocalRotation(), 360.0f));
    if (anim) anim->Play("Spin");
    AudioController::Play("Sfx/wheel");
    engine::Tween::RotateLocalTo(*tfRolette, Turns - SlotDegrees * static_cast<float>(slot), SpinSeconds)
        .Ease(engine::Ease::InOutCirc)
        .OnComplete([this] {
            if (anim) anim->Play("Stop");
            engine::Tween::Count(*this, 0, 1, RestSeconds, [](double) {}).OnComplete([this] {
                ShowResult();
            });
        });
}

void kzUIEventPage_Roulette::EndSpin() {
    spinning_.Release();
    UIMenu::HoldCounts(false);
}

void kzUIEventPage_Roulette::ShowResult() {
    EndSpin();
    UIManager::OpenUIAcquision(Data::ItemsData::Instance()->ArrangeReward(_resultArr));
    Refresh();
}

}  // namespace Kazven::UI
