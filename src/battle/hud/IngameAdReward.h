#pragma once

#include "ui/UIWithAction.h"

namespace Kazven::UI {

class UIItemCommon;

// A gift that floats over the witch for some minutes: diamonds for a video.
class kzUIIngameAdRewardUIHandler final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> rtBalloon;

    void SetBalloonActive(bool bEnable);
    void UpdateBalloonPos();
    void OnClickBalloon();

    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    bool _bActive = false;
    float _offTime = 0;  // real seconds since it was last asked for
};

class kzUIIngameAdRewardPopup final : public UIWithAction {
public:
    engine::Ref<UIItemCommon> refRewardItem;
    int _rewardCount = 50;

    void OnClickAd();
    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    bool isUsed_ = false;
};

}  // namespace Kazven::UI
