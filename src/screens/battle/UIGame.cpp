#include "screens/battle/UIGame.h"

#include <utility>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "battle/hud/CharacterSkillPlate.h"
#include "battle/hud/IngameAdReward.h"
#include "battle/hud/StageLimitTimeUI.h"
#include "battle/hud/TotalStatusUI.h"
#include "battle/hud/kzUIBossWarning.h"
#include "battle/hud/kzUICharacterSkill_TimeLine.h"
#include "data/stages/StagesData.h"
#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/collection/CollectionData.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "progress/hints/GrowthAdvice.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/Notices.h"
#include "screens/battle/StageRewardText.h"
#include "screens/battle/UIPlayerInventory.h"
#include "screens/battle/UIStageClearItemList.h"
#include "screens/battle/UITopBar.h"
#include "screens/battle/contents/kzUIContentsResult.h"
#include "screens/menus/Locker.h"
#include "screens/menus/NotiIconHelper.h"
#include "screens/menus/events/kzUIShopLimitProduct.h"
#include "screens/tutorials/TutorialManager.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/UIMenu.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIGame);

using Data::ItemsData;

namespace {

constexpr float TimeToRead = 0.8f;  // seconds; nobody answers the page of a defeat faster
constexpr float TimeToNotice = 3;   // seconds, for the balloon at the edge

// The player looks at the road, or at the page that tells how a fight there has ended.
bool IsOnRoad() {
    const GameManager& game = *GameManager::Instance();
    return !game.SleepMode && game.CheckStartStage() && !game.isContentsBlock() &&
           !UIManager::ExistStackUI() && !TutorialManager::IsPlayingContentsTuto();
}
// Nothing else is shown there, or waits to be.
bool IsRoadFree() {
    const GameManager& game = *GameManager::Instance();
    return IsOnRoad() && !UIManager::IsCovered() && game.Popups.empty() && !game.isReserveUI();
}

}  // namespace

void UIGame::Describe(engine::Fields& f) {
    FightScreen::Describe(f);
    f("RefUITopbar", RefUITopbar)("RefMenuAnim", RefMenuAnim)("ObjMenuSliderBtn", ObjMenuSliderBtn)(
        "ObjMenuBtnNoti", ObjMenuBtnNoti);
    f("HideContentsGroups", HideContentsGroups)("Test_mode", Test_mode);
    f("RefStageClearRewardList", RefStageClearRewardList)("RefUIPlayerInventory", RefUIPlayerInventory);
    f("RefStageRewardTextPool", RefStageRewardTextPool)("RefIngameMessage", RefIngameMessage);
    f("refShopLimitProduct", refShopLimitProduct)("ObjDefeat", ObjDefeat)("TextDefeatAdvice",
                                                                          TextDefeatAdvice);
    f.Operation("HandleDungeonFinish", &UIGame::HandleDungeonFinish)
        .Operation("HandleSlider", &UIGame::HandleSlider)
        .Operation("HandleBtnClose", &UIGame::HandleBtnClose)
        .Operation("OnClickRewardList", &UIGame::OnClickRewardList)
        .Operation("OnClickOpenUI", &UIGame::OnClickOpenUI);
}

UIGame* UIGame::Present() {
    const GameManager* game = GameManager::Existing();
    return game ? dynamic_cast<UIGame*>(game->RefUIGame.get()) : nullptr;
}

void UIGame::Awake() {
    if (Test_mode) Test_mode->SetActive(false);
}
void UIGame::OnStart() {
    auto collect = [](const engine::SceneObject& below) {
        std::vector<Locker*> found = below.GetComponentsInChildren<Locker>(true);
        return std::vector<engine::Ref<Locker>>(found.begin(), found.end());
    };
    BtnLockerList = collect(Owner());
    if (RefMenuAnim) BtnLockerList_Menu = collect(RefMenuAnim->Owner());
    for (const auto& button : BtnLockerList) button->Lock();
    HandleBtnClose();
}

void UIGame::Initialize() {
    if (RefTotalStatusUI) RefTotalStatusUI->Clear();
    if (RefUITopbar) RefUITopbar->Initialize();
    if (UIMenu* menu = GameManager::Instance()->RefUIMenu.get()) menu->Initialize();
    if (RefUIPlayerInventory) RefUIPlayerInventory->Initialize();
    if (RefBossWarning) RefBossWarning->Owner().SetActive(false);
    if (RefCharacterSkillTimeline) RefCharacterSkillTimeline->Clear();
    if (RefCharacterSkillPlate) RefCharacterSkillPlate->Initialize();
    CheckButtonLock();
    refreshing_.Stop();
    refreshing_ = StartRoutine(Refresh());
    PointingCheck(EContents::Collection);
    SetInGameAdReward(false);
}
void UIGame::Clear() {
    if (RefTotalStatusUI) RefTotalStatusUI->Clear();
    if (RefCharacterSkillPlate) RefCharacterSkillPlate->Clear();
    refreshing_.Stop();
}

// --- what is open, and what is new

engine::Task<> UIGame::Refresh() {
    for (;;) {
        RefreshNoti();
        if (RefIngameMessage) RefIngameMessage->CheckShowAndHide();
        RefreshShopLimitProductIcon();
        TellDefeat();
        co_await engine::RealSeconds(1);
    }
}
void UIGame::RefreshNoti() const {
    for (const auto& button : BtnLockerList)
        if (button) button->RefreshNotify();
    bool anyInMenu = false;
    for (const auto& button : BtnLockerList_Menu)
        if (button && button->RefreshNotify()) anyInMenu = true;
    if (ObjMenuBtnNoti) ObjMenuBtnNoti->SetActive(anyInMenu);
}
void UIGame::RefreshShopLimitProductIcon() const {
    if (!refShopLimitProduct) return;
    ItemsData& items = *ItemsData::Instance();
    if (auto first = items.shopLimitProdct_FirstEnd(); first && !first->isValid()) items.GetValidFirstEnd();
    bool isShown = items.shopLimitProdct_FirstEnd() &&
                   ShortcutManager::CheckConditionOnly(refShopLimitProduct->Contents);
    refShopLimitProduct->SetActive(isShown);
    if (!isShown) return;
    refShopLimitProduct->RefreshTime();
    OpenOffer();
}
void UIGame::OpenOffer() const {
    if (!IsRoadFree()) return;
    for (const auto& offer : ItemsData::Instance()->validShopLimitProductList) {
        if (offer->isShow || !offer->info->forceShow) continue;
        if (auto* offers = dynamic_cast<kzUIShopLimitProduct*>(ShortcutManager::GotoShopLimitProduct()))
            offers->Initialize(offer.get());
        return;
    }
}
void UIGame::TellDefeat() {
    if (IsTellingDefeat() && !IsRoadFree()) HideDefeat();
    bool isTallyOpen = RefStageClearRewardList && RefStageClearRewardList->IsActive();
    if (!defeatInSight_ || IsTellingDefeat() || isTallyOpen || !IsRoadFree()) return;
    if (*std::exchange(defeatInSight_, std::nullopt) >= TimeToRead) return;
    // Without his button he has fallen since, or is fought again, or the player has gone to another stage.
    const StageLimitTimeUI* header = RefStageLimitTimeUI.get();
    if (!header || !header->ObjChallengeBoss || !header->ObjChallengeBoss->IsActive()) return;
    Write(TextDefeatAdvice, KZLocalization::Get(GrowthAdvice::Best().Term));
    Show(ObjDefeat, true);
    defeatInSight_ = 0;
}
void UIGame::HideDefeat() {
    // Whoever is called away at once is told again.
    if (defeatInSight_ && IsTellingDefeat())
        defeatInSight_ = *defeatInSight_ < TimeToNotice ? std::optional(0.f) : std::nullopt;
    Show(ObjDefeat, false);
}
void UIGame::CheckButtonLock() {
    for (const auto& button : BtnLockerList)
        if (button) button->CheckLock();
    CheckLockerOpenCB();
    Data::LabsData::Instance()->GetCachedVaildResearchInfo();
}
void UIGame::PointingCheck(EContents eContents) {
    for (const auto& button : BtnLockerList) {
        if (!button || button->Contents != eContents || !ShortcutManager::CheckConditionOnly(eContents))
            continue;
        if (eContents == EContents::Collection && Data::CollectionData::Instance()->CheckCollection())
            NotiIconHelper::Pointing(button->Owner());
        else
            NotiIconHelper::Release(button->Owner());
    }
}

void UIGame::HandleSlider() {
    if (GameManager::Instance()->isContentsBlock()) return KZUtils::Tell("BLOCK_SHORTCUT_MESSAGE");
    if (RefStageClearRewardList) RefStageClearRewardList->OnClickHide();  // lies over the menu
    if (RefMenuAnim) RefMenuAnim->SetBool("Enable", !IsMenuOpen());
}
bool UIGame::IsMenuOpen() const {
    return RefMenuAnim && RefMenuAnim->IsActive() && RefMenuAnim->GetBool("Enable");
}
void UIGame::HandleBtnClose() {
    if (RefMenuAnim) RefMenuAnim->SetBool("Enable", false);
}
bool UIGame::CloseTop() {
    auto* outcome = engine::FindComponent<StageOutcomeScreen>();
    if (outcome && !UIManager::IsFieldInSight()) {
        outcome->OnClickOK();
        return true;
    }
    if (RefStageClearRewardList && RefStageClearRewardList->IsActive()) {
        RefStageClearRewardList->OnClickHide();
        return true;
    }
    if (IsMenuOpen()) {
        HandleBtnClose();
        return true;
    }
    return outcome != nullptr;  // it is about to show
}
void UIGame::OnClickRewardList() {
    HideDefeat();  // lies where the list does
    if (RefStageClearRewardList) RefStageClearRewardList->Owner().SetActive(true);
}
void UIGame::OnClickOpenUI(const std::string& address) {
    if (GameManager::Instance()->isContentsBlock()) return KZUtils::Tell("BLOCK_SHORTCUT_MESSAGE");
    UIManager::Open(address, EUIOpenType::POPUP);
}

// --- giving up

void UIGame::HandleDungeonFinish() {
    GameManager* game = GameManager::Instance();
    if (!game->CheckStartStage()) return KZUtils::Tell("WAIT_STAGE_LOADING");
    const Data::StageInfo* stage = Data::StagesData::Instance()->CurrStageInfo;
    auto pausing = std::make_shared<bool>(false);
    auto resume = [game, pausing] {
        if (std::exchange(*pausing, false)) game->ResumeGame();
    };
    // The answer is for the stage that was asked about: on the road the fight goes on, and may end before it.
    auto giveUp = [resume, asked = std::weak_ptr(game->RefCurrentDirector)] {
        resume();
        if (auto director = asked.lock()) director->ForceFinishStage();
    };
    bool isOpen = UIManager::ShowPopupMessageCloseAction(KZLocalization::GetConstString("Ask_Quit_Battle"),
                                                         giveUp, resume) != nullptr;
    if (!isOpen || !stage || stage->stageType == EStageType::Main) return;
    *pausing = true;
    game->PauseGame();
}

// --- the stage

void UIGame::RefreshStageInfo() {
    FightScreen::RefreshStageInfo();
    Show(ObjDefeat, false);
}
void UIGame::SetPlayContents(bool isContents) {
    for (const auto& group : HideContentsGroups)
        if (group) group->SetActive(!isContents);
    if (!isContents) return;
    if (RefStageRewardTextPool) RefStageRewardTextPool->Clear();
    if (RefStageClearRewardList) RefStageClearRewardList->OnClickHide();  // tells of the road
}
void UIGame::UpdateUI(float dt) {
    // Not dt: however fast the fight runs, nobody reads faster.
    if (defeatInSight_ && IsOnRoad() && (UIManager::IsCovered() || IsTellingDefeat()))
        *defeatInSight_ += engine::Time::Delta();
    FightScreen::UpdateUI(dt);
}
}  // namespace Kazven::UI
