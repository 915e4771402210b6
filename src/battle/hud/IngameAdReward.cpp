#include "battle/hud/IngameAdReward.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector_MainStage.h"
#include "battle/units/CharacterProducer.h"
#include "combatants/units/WitchBehaviour.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/routines/Waits.h"
#include "engine/ui/RectTransform.h"
#include "foundation/IngameUtil.h"
#include "items/inventory/ItemsData.h"
#include "online/services/KazvenAdmob.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIIngameAdRewardUIHandler);
ENGINE_COMPONENT(kzUIIngameAdRewardPopup);

namespace {

constexpr float StaysFor = 600;                // real seconds
constexpr engine::Vec2 OverTheWitch{0, 4.5f};  // world units from her middle

}  // namespace

void kzUIIngameAdRewardUIHandler::Describe(engine::Fields& f) {
    f("rtBalloon", rtBalloon).Operation("OnClickBalloon", &kzUIIngameAdRewardUIHandler::OnClickBalloon);
}
void kzUIIngameAdRewardUIHandler::SetBalloonActive(bool bEnable) {
    Show(rtBalloon, bEnable);
    _bActive = bEnable;
    _offTime = 0;
}
void kzUIIngameAdRewardUIHandler::UpdateBalloonPos() {
    Ingame::CharacterProducer* party = GameManager::Instance()->RefCharacterProducer.get();
    Ingame::CharacterBehaviour* witch = party ? party->CurrentWitch.get() : nullptr;
    engine::Camera* camera = IngameUtil::sMainCamera.get();
    if (!rtBalloon || !witch || !camera) return;
    // Where profile, quest and offers would hide it, it stays beside them. As far as that keeps it down, it moves
    // aside: on the witch it would take the touch that grabs her.
    engine::Rect room = GetRect()->WorldRect();
    engine::Vec2 place = camera->WorldToScreen(witch->GetTransform().Position().XY() + OverTheWitch);
    float down = std::max(place.y - room.Max().y, 0.0f);
    rtBalloon->GetTransform().SetPosition(
        engine::Vec2{std::max(place.x + down, room.Min().x), place.y - down});
}
void kzUIIngameAdRewardUIHandler::Update() {
    if (!_bActive) return;
    _offTime += engine::Time::UnscaledDelta();
    if (_offTime >= StaysFor)
        SetBalloonActive(false);
    else
        UpdateBalloonPos();
}
void kzUIIngameAdRewardUIHandler::OnClickBalloon() {
    SetBalloonActive(false);
    auto director = std::dynamic_pointer_cast<Ingame::kzGameDirector_MainStage>(
        GameManager::Instance()->RefCurrentDirector);
    if (director) director->CaclAdShowTime();
    UIManager::Open("UIIngameAdRewardPopup", EUIOpenType::POPUP);
}

void kzUIIngameAdRewardPopup::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("refRewardItem", refRewardItem)("_rewardCount", _rewardCount);
    f.Operation("OnClickAd", &kzUIIngameAdRewardPopup::OnClickAd);
}
void kzUIIngameAdRewardPopup::OnStart() {
    if (refRewardItem) refRewardItem->SetItem(Data::ItemsData::ITEM_ID_DIAMOND, _rewardCount);
}
void kzUIIngameAdRewardPopup::OnClickAd() {
    if (isUsed_) return;
    KazvenAdmob::ShowADSReward([self = engine::Ref(this), count = _rewardCount](bool isEarned) {
        if (!isEarned) return;
        std::vector<Data::Reward> diamonds = Data::ItemsData::Instance()->AcquireIngameAdReward(count);
        if (!self) return;
        self->isUsed_ = true;
        self->StartRoutine([](engine::Ref<kzUIIngameAdRewardPopup> popup,
                              std::vector<Data::Reward> rewards) -> engine::Task<> {
            co_await engine::Seconds(0.2);
            popup->Close();
            UIManager::OpenUIAcquision(rewards);
        }(self, diamonds));
    });
}

}  // namespace Kazven::UI
