#include "screens/menus/events/kzUIEventPage_Roulette.h"

#include <algorithm>
#include <cmath>

#include "battle/core/GameManager.h"
#include "data/profile/UserData.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "items/inventory/ItemsData.h"
#include "progress/events/TotalEventsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_Roulette);

namespace {

constexpr float SpinSeconds = 1.5f, RestSeconds = 0.3f;
constexpr float Turns = 5 * 360, SlotDegrees = 45;
constexpr int MostSpins = 10'000;  // at once

}  // namespace

void kzUIEventPage_Roulette::Describe(engine::Fields& f) {
    f("tfRolette", tfRolette)("refRouletteRewardList", refRouletteRewardList);
    f("refRewardInfoList", refRewardInfoList)("tmpCount", tmpCount)("refBuy", refBuy)("refBuyAll", refBuyAll);
    f("anim", anim);
    f.Operation("OnClickBuy", &kzUIEventPage_Roulette::OnClickBuy)
        .Operation("OnClickBuyAll", &kzUIEventPage_Roulette::OnClickBuyAll);
}

std::shared_ptr<const Data::kzEventRouletteRewardInfo> kzUIEventPage_Roulette::Wheel() const {
    return _info ? Data::TotalEventsData::Instance()->GetRouletteRewardInfoList(_info->info->tableId)
                 : nullptr;
}

void kzUIEventPage_Roulette::OnShow() {
    if (auto wheel = Wheel()) {
        for (auto* cells : {&refRewardInfoList, &refRouletteRewardList})
            for (size_t i = 0; i < std::min(cells->size(), wheel->rewardList.size()); ++i)
                if ((*cells)[i]) (*cells)[i]->SetItem(wheel->rewardList[i]);
    }
    Refresh();
}

// All that the player can pay, at least one.
int kzUIEventPage_Roulette::BuyAllCount() const {
    auto wheel = Wheel();
    if (!wheel) return 1;
    double spins = Data::ItemsData::Instance()->GetItemCount(wheel->costId) / std::max(wheel->cost, 1);
    return static_cast<int>(std::clamp(std::floor(spins), 1.0, double{MostSpins}));
}

void kzUIEventPage_Roulette::Refresh() {
    auto wheel = Wheel();
    if (!wheel) return;
    Write(tmpCount, Data::ItemsData::Instance()->GetItemCountStr(wheel->costId));
    if (refBuy) refBuy->SetCost(wheel->costId, wheel->cost, true);
    if (refBuyAll) refBuyAll->SetCost(wheel->costId, double{1} * wheel->cost * BuyAllCount(), true);
    RefreshNoti();
}

void kzUIEventPage_Roulette::DoRoulette(int count) {
    auto wheel = Wheel();
    if (!wheel || wheel->rewardList.empty()) return;
    Data::ItemsData& items = *Data::ItemsData::Instance();
    if (!items.Pay(wheel->costId, double{1} * wheel->cost * count, eItemLogResult::D_USE_ROULETTE)) return;
    int slot = 0;
    _resultArr.clear();
    for (int i = 0; i < count; ++i) {
        slot = engine::Random::Range(0, static_cast<int>(wheel->rewardList.size()));
        _resultArr.push_back(wheel->rewardList[static_cast<size_t>(slot)]);
    }
    items.AcquireReward(_resultArr, eItemLogResult::I_GET_ROULETTE, true, true, false);
    Data::UserData::Instance()->SaveData();
    GameManager::ForceSave();
    Spin(slot);
}

void kzUIEventPage_Roulette::Spin(int slot) {
    if (!tfRolette) return ShowResult();
    spinning_ = engine::GateGuard(engine::Gate::All);
    // Full turns count: the wheel goes the whole way each time.
    engine::Transform& wheel = tfRolette->GetTransform();
    wheel.SetLocalRotation(std::fmod(wheel.LocalRotation(), 360.0f));
    if (anim) anim->Play("Spin");
    engine::Tween::RotateLocalTo(*tfRolette, Turns - SlotDegrees * static_cast<float>(slot), SpinSeconds)
        .Ease(engine::Ease::InOutCirc)
        .OnComplete([this] {
            if (anim) anim->Play("Stop");
            engine::Tween::Count(*this, 0, 1, RestSeconds, [](double) {}).OnComplete([this] {
                ShowResult();
            });
        });
}

void kzUIEventPage_Roulette::ShowResult() {
    spinning_.Release();
    UIManager::OpenUIAcquision(_resultArr);
    Refresh();
}

}  // namespace Kazven::UI
