#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/hud/FightScreen.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Event.h"
#include "engine/routines/Task.h"
#include "foundation/enums/EContents.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace Kazven::UI {

class kzUIShopLimitProductIcon;
class kzUIStageRewardTextPool;
class Locker;
class UIIngameMessage;
class UIPlayerInventory;
class UIStageClearItemList;
class UITopBar;

// The battle screen with its menus, notices and offers. It lies under all others for the whole run. Every widget may
// be missing.
class UIGame final : public FightScreen {
public:
    engine::Ref<UITopBar> RefUITopbar;
    engine::Ref<engine::Animator> RefMenuAnim;  // the side menu: open while its bool Enable is on
    engine::Ref<engine::SceneObject> ObjMenuSliderBtn, ObjMenuBtnNoti;
    std::vector<engine::Ref<engine::SceneObject>> HideContentsGroups;  // gone while a content is played
    engine::Ref<UIStageClearItemList> RefStageClearRewardList;
    engine::Ref<UIPlayerInventory> RefUIPlayerInventory;
    engine::Ref<kzUIStageRewardTextPool> RefStageRewardTextPool;
    engine::Ref<UIIngameMessage> RefIngameMessage;
    engine::Ref<kzUIShopLimitProductIcon> refShopLimitProduct;
    engine::Ref<engine::SceneObject> Test_mode;
    engine::Ref<engine::SceneObject> ObjDefeat;  // tells that the boss has won; goes by itself
    engine::Ref<engine::Text> TextDefeatAdvice;

    std::vector<engine::Ref<Locker>> BtnLockerList, BtnLockerList_Menu;
    engine::Event<> CheckLockerOpenCB;

    static UIGame* Present();  // nothing before the scene of the battle stands

    void Initialize() override;
    void Clear() override;
    void RefreshStageInfo() override;
    void SetPlayContents(bool isContents) override;
    void UpdateUI(float dt) override;
    void CheckButtonLock() override;
    void PointingCheck(EContents eContents);
    // Whoever does not see the page that says so is told when he is back on the road, with what helps most then.
    void BossHasWon() override { defeatInSight_ = 0; }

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
    void HideDefeat();
    bool IsTellingDefeat() const { return ObjDefeat && ObjDefeat->IsActive(); }

    engine::Routine refreshing_;
    std::optional<float> defeatInSight_;  // seconds; nothing once the player knows of it
};

}  // namespace Kazven::UI
