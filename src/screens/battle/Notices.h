#pragma once

#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/ui/Text.h"
#include "foundation/MonoSingleton.h"

namespace engine {
class Animator;
}

namespace Kazven::UI {

class UIItemCommon;

// The operator's words over the battle, as long as they hold.
class UIIngameMessage final : public engine::Component {
public:
    engine::Ref<engine::Animator> AnimMessage;
    engine::Ref<engine::Text> TextMessage;

    void CheckShowAndHide();
    void OnShow(const std::string& message);
    void OnHide();
    void Describe(engine::Fields& f) override;
};

// A wave's time and what it has brought.
class ToastWaveReward final : public engine::Component {
public:
    engine::Ref<engine::Text> TextLaptime;
    engine::Ref<engine::Animator> RefAnimator;
    std::vector<engine::Ref<UIItemCommon>> RefItems;

    void SetRewardInfo(float laptime, const std::vector<Data::Reward>& Rewards);
    void SetFaderRewardInfo(float laptime, const std::vector<Data::Reward>& Rewards);
    void ShowFaderReward();
    void Describe(engine::Fields& f) override;
};

// A line that runs through the upper edge, rests for a minute and runs again.
class IngameNotice final : public MonoSingleton<IngameNotice> {
public:
    engine::Ref<engine::SceneObject> HideObject;
    engine::Ref<engine::Text> TextIngameNotice;
    float fSpeed = 50;  // reference pixels a second
    engine::Vec2 InitPosition;

    void StartShowNotice(const std::string& noticemessage);
    void HideIngameNotice();
    bool SHOW_NOTICE() const { return bStartShow; }
    void SetSHOW_NOTICE(bool show);
    void SetPosInit();

    void Update() override;
    void Describe(engine::Fields& f) override;

protected:
    void OnAwake() override { HideIngameNotice(); }

private:
    bool bStartShow = false, bhide = false;
    float felapsedTime = 0;
};

}  // namespace Kazven::UI
