#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

class kzUIStageRewardTextPool;

// The header over the battle: the stage's name, its time, the way to the boss and the buttons of the road.
class StageLimitTimeUI final : public engine::Component {
public:
    engine::Ref<engine::Text> TextStageName, TextLimitTime;
    engine::Ref<engine::Image> ImgTimeSlider, sliderStageProgress;
    engine::Ref<engine::SceneObject> ObjChallengeBoss, ObjQuitBoss, ObjGotoHighStage;
    engine::Ref<engine::SceneObject> ObjOutlook;  // on the fight against the boss who waits
    engine::Ref<engine::SceneObject> ObjGameInfo, ObjTimeInfo, ObjStageProgressInfo;
    engine::Ref<kzUIStageRewardTextPool> RefStageRewardText;
    float Height = 0, HeightOfName = 0;  // with a line below the name, and without

    void SetStageInfo();
    void UpdateTime(float remainTime, float limitTime);
    void UpdateStageProgress(float time);  // seconds
    void UpdateStageProgress(int kill);

    void OnClickChallenge();
    void OnClickStopBattle();
    void OnClickGotoHighStage();

    void Describe(engine::Fields& f) override;

private:
    int secondsLeft_ = 0;
};

}  // namespace Kazven::UI
