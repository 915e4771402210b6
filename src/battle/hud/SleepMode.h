#pragma once

#include <vector>

#include "engine/motion/Animator.h"
#include "engine/objects/Component.h"
#include "engine/routines/Task.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

class SkeletonForUIController;

// A dark screen that saves the battery while the battle goes on behind it. It shows what the battle has
// brought; a slider that is pulled to its end ends it.
class SleepMode final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> objArt, Contents;
    engine::Ref<SkeletonForUIController> Wanderer;  // the character of that art
    engine::Ref<engine::Slider> UnlockSlider;
    engine::Ref<engine::Text> textStage, textClock, textBattleTime, textKillCount, textGold, textObsidian,
        textBattery;
    std::vector<engine::Ref<engine::Image>> imgBatterys;  // from empty to full
    engine::Ref<engine::Animator> Curtain;  // closes before the field is dark, and opens after it is light
    float mRelease = 1;

    void Lock();
    void Unlock();
    void AddKillCount(int cnt);
    void AddGold(double amount);
    void AddObsidian(double amount);

    void OnSliderDown() { mHandling = true; }
    void OnSliderUp() { mHandling = false; }
    void OnSliderValueChange();
    void Sliding() { OnSliderValueChange(); }
    void OnDark();  // the curtain has closed
    void OnGone();  // it has opened

    void Update() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> CountSeconds();
    void RefreshStage();
    void RefreshBattery(float level);

    bool mHandling = false, mIsDark = false;
    int _killCnt = 0;
    double _gold = 0, _obsidian = 0;
};

}  // namespace Kazven::UI
