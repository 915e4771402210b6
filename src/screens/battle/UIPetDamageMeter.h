#pragma once

#include <memory>
#include <vector>

#include "battle/devtools/IngameBattleRecorder.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace Kazven::UI {

// A pet and what it has dealt.
class UIPetDamageMeterUnit final : public engine::Component {
public:
    engine::Ref<engine::Image> imgCharIcon, imgShare;
    engine::Ref<engine::Text> TextTotalDamage, TextLvAndName;
    int currCharId = 0;

    void Initialize(const Ingame::IngameBattleRecorderInfo& info);
    void UpdateShowDamage(float totalDamage, float most);
    void Describe(engine::Fields& f) override;
};

// Who deals the most, once a second, as long as the recorder runs.
class UIPetDamageMeter final : public UIWithAction {
public:
    std::vector<engine::Ref<UIPetDamageMeterUnit>> damageMeterUnit;  // the first place first
    float startDelay = 1, delay = 1;                                 // seconds
    engine::Ref<engine::SceneObject> BtnTestStart, BtnTestStop, BtnTestDestroy;

    void Initialize(EStageType stageType, int showUnitCount);
    void StartDamageRankingShow(EStageType stageType);
    void StartTest();
    void BtnRecorderStart();
    void BtnRecorderStop();
    void BtnDestroyDamageMeter();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> ShowRanking(EStageType stageType);
    void Refresh(EStageType stageType);

    engine::Routine showing_;
    size_t mShowUnitCount = 1;
};

}  // namespace Kazven::UI
