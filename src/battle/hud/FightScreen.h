#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"
#include "ui/KazvenUI.h"

namespace Kazven::Data {
class Pet;
}
namespace Kazven::Ingame {
class _Buff;
}

namespace Kazven::UI {

class CharacterSkillPlate;
class kzUIBossWarning;
class kzUICharacterSkill_TimeLine;
class kzUIIngameAdRewardUIHandler;
class StageLimitTimeUI;
class TotalStatusUI;

// The battle screen, as far as it shows the fight; UIGame adds what leads to other screens. The game manager steps
// it, directors tell it what is fought, and units what they do. Every widget may be missing.
class FightScreen : public KazvenUI {
public:
    engine::Ref<StageLimitTimeUI> RefStageLimitTimeUI;
    engine::Ref<TotalStatusUI> RefTotalStatusUI;
    engine::Ref<engine::SceneObject> objStageWaveInfoGroup, objStageGroup;
    std::vector<engine::Ref<engine::SceneObject>> HideBossGroups;  // gone while a boss has his bar
    engine::Ref<CharacterSkillPlate> RefCharacterSkillPlate;
    engine::Ref<kzUIIngameAdRewardUIHandler> refIngameAd;
    engine::Ref<kzUIBossWarning> RefBossWarning;
    engine::Ref<kzUICharacterSkill_TimeLine> RefCharacterSkillTimeline;

    virtual void Initialize() = 0;  // when play begins
    virtual void Clear() = 0;
    virtual void SetPlayContents(bool isContents) = 0;
    virtual void CheckButtonLock() = 0;
    virtual void BossHasWon() = 0;
    virtual void RefreshStageInfo();
    virtual void UpdateUI(float dt);      // once a frame
    void UpdateLimitTime(float lapTime);  // once a frame while a stage runs
    // Without a boss: its bar is hidden.
    void SetBossInfo(bool activeGroup, bool activeboss, float totalHp, const std::string& bossName);
    // Ends when the warning has passed.
    engine::Task<> ShowBossWarning(int bossID, int bossLv);
    void ShowSkill(const std::shared_ptr<Data::Pet>& pet);
    void EndSkills();  // nobody is shown any more who still waits for that
    void RefreshBossBuff(const std::shared_ptr<Ingame::_Buff>& buff);
    void RemoveBossBuff(const std::shared_ptr<Ingame::_Buff>& buff);
    void SetInGameAdReward(bool bEnable);
    void UpdateInGameAdRewardPos();

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
