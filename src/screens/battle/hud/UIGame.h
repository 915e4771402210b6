#pragma once

#include <optional>
#include <string>
#include <vector>

#include "combatants/units/IBattleScreen.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Event.h"
#include "engine/routines/Task.h"
#include "foundation/enums/EContents.h"
#include "ui/KazvenUI.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace Kazven::UI {

class CharacterSkillPlate;
class kzUIBossWarning;
class kzUICharacterSkill_TimeLine;
class kzUIIngameAdRewardUIHandler;
class kzUIShopLimitProductIcon;
class kzUIStageRewardTextPool;
class Locker;
class StageLimitTimeUI;
class TotalStatusUI;
class UIIngameMessage;
class UIPlayerInventory;
class UIStageClearItemList;
class UITopBar;

// The battle screen. It lies under all others for the whole run; the game manager steps it and directors tell
// it what is fought. Every widget may be missing.
class UIGame final : public KazvenUI, public Ingame::IBattleScreen {
public:
    engine::Ref<UITopBar> RefUITopbar;
    engine::Ref<engine::Animator> RefMenuAnim;  // the side menu: open while its bool Enable is on
    engine::Ref<engine::SceneObject> ObjMenuSliderBtn, ObjMenuBtnNoti;
    engine::Ref<StageLimitTimeUI> RefStageLimitTimeUI;
    engine::Ref<TotalStatusUI> RefTotalStatusUI;
    engine::Ref<engine::SceneObject> objStageWaveInfoGroup, objStageGroup;
    std::vector<engine::Ref<engine::SceneObject>> HideContentsGroups;  // gone while a content is played
    std::vector<engine::Ref<engine::SceneObject>> HideBossGroups;      // gone while a boss has his bar
    engine::Ref<CharacterSkillPlate> RefCharacterSkillPlate;
    engine::Ref<UIStageClearItemList> RefStageClearRewardList;
    engine::Ref<UIPlayerInventory> RefUIPlayerInventory;
    engine::Ref<kzUIStageRewardTextPool> RefStageRewardTextPool;
    engine::Ref<UIIngameMessage> RefIngameMessage;
    engine::Ref<kzUIIngameAdRewardUIHandler> refIngameAd;
    engine::Ref<kzUIShopLimitProductIcon> refShopLimitProduct;
    engine::Ref<engine::SceneObject> Test_mode;
    engine::Ref<kzUIBossWarning> RefBossWarning;
    engine::Ref<kzUICharacterSkill_TimeLine> RefCharacterSkillTimeline;
    engine::Ref<engine::SceneObject> ObjDefeat;  // tells that the boss has won; goes by itself
    engine::Ref<engine::Text> TextDefeatAdvice;

    std::vector<engine::Ref<Locker>> BtnLockerList, BtnLockerList_Menu;
    engine::Event<> CheckLockerOpenCB;

    void Initialize();  // when play begins
    void Clear();
    void RefreshStageInfo();
    // Without a boss: its bar is hidden.
    void SetBossInfo(bool activeGroup, bool activeboss, float totalHp, const std::string& bossName);
    void SetPlayContents(bool isContents);
    // Ends when the warning has passed.
    engine::Task<> ShowBossWarning(int bossID, int bossLv);
    void ShowSkill(const std::shared_ptr<Data::Pet>& pet) override;
    void EndSkills();  // nobody is shown any more who still waits for that
    void RefreshBossBuff(const std::shared_ptr<Ingame::_Buff>& buff) override;
    void RemoveBossBuff(const std::shared_ptr<Ingame::_Buff>& buff) override;
    void UpdateUI(float dt);              // once a frame
    void UpdateLimitTime(float lapTime);  // once a frame while a stage runs
    void CheckButtonLock();
    void PointingCheck(EContents eContents);
    void SetInGameAdReward(bool bEnable);
    void UpdateInGameAdRewardPos();
    // Whoever does not see the page that says so is told when he is back on the road, with what helps most then.
    void BossHasWon() { defeatInSight_ = 0; }

    // Asks before a run is given up; a dungeon waits for the answer.
    void HandleDungeonFinish();
    void HandleSlider();      // opens and folds the side menu
    bool IsMenuOpen() const;  // false while a dungeon hides it
    void HandleBtnClose();
    bool CloseTop();  // what is open over the field; false when nothing is
    void OnClickRewardList();
    // A popup of that address.
    void OnClickOpenUI(const std::string& address);
    void Awake() override;
    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Refresh();  // every second
    void RefreshNoti() const;
    void RefreshShopLimitProductIcon() const;
    void OpenOffer() const;  // one that opens by itself, once nothing else goes on
    void TellDefeat();
    bool IsTellingDefeat() const { return ObjDefeat && ObjDefeat->IsActive(); }

    engine::Routine refreshing_;
    std::optional<float> defeatInSight_;  // seconds; nothing once the player knows of it
};

}  // namespace Kazven::UI
