#pragma once

#include <vector>

#include "engine/input/InputGates.h"
#include "engine/motion/Animator.h"
#include "screens/menus/events/kzUIEventPage.h"

namespace Kazven::Data {
class kzIngameEvent_Roulette;
}

namespace Kazven::UI {

class PayableButton;
class UIItemCommon;

// A wheel with eight rewards, the first at the top, the others anticlockwise: it turns clockwise, and the last
// reward drawn comes to rest under the pointer.
class kzUIEventPage_Roulette final : public kzUIEventPage {
public:
    engine::Ref<engine::SceneObject> tfRolette;                    // what turns
    std::vector<engine::Ref<UIItemCommon>> refRouletteRewardList;  // on the wheel
    std::vector<engine::Ref<UIItemCommon>> refRewardInfoList;      // beside it
    engine::Ref<engine::Text> tmpCount;                            // spins that the player has
    engine::Ref<PayableButton> refBuy, refBuyAll;
    engine::Ref<engine::Animator> anim;  // Spin, and Stop with the field that was hit

    void OnShow() override;
    void Refresh() override;
    void OnClickBuy();
    void OnClickBuyAll();
    void OnDisable() override { EndSpin(); }
    void Describe(engine::Fields& f) override;

private:
    using Event = Data::kzIngameEvent_Roulette;

    void DoRoulette(int count);
    void Spin(int slot);
    void EndSpin();
    void ShowResult();

    std::vector<Data::Reward> _resultArr;
    engine::GateGuard spinning_;
};

}  // namespace Kazven::UI
