#include "screens/ShortcutManager.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "battle/core/GameManager.h"
#include "battle/hud/SleepMode.h"
#include "data/profile/UserData.h"
#include "engine/core/App.h"
#include "engine/device/Device.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/Links.h"
#include "ui/UIManager.h"

namespace Kazven::ShortcutManager {

UI::KazvenUI* Screen::operator()(Callback closeCb) const {
    UI::KazvenUI* screen = UIManager::Open(Template, Type, OnStack);
    if (screen) screen->OnClose = std::move(closeCb);
    return screen;
}

namespace {

struct Way {
    Screen screen;
    std::vector<EContents> contents;  // each may open a tab of its own
    bool tellsClosing = true;
};

const Way* FindWay(EContents contents) {
    using enum EContents;
    constexpr bool Silently = false;
    static const Way ways[] = {
        {GotoWitchManagement,
         {WitchManagement, WitchEquipment_Book, WitchStepup, WitchSkin, WitchEquipment_Staff}},
        {GotoPetManagement, {PetManagement, PetLevelup, PetElite, PetPotential, PetGrowthParts}},
        {GotoPetDeckManagement, {PetDeckManagement}},
        {GotoSummonAll, {Summon, SummonPet, SummonBook, SummonStaff, SummonPickup}},
        {GotoUILabMain, {Lab, LabResearch, LabAlchemy}},
        {GotoDecompositionShop, {LabDecompositionShop}},
        {GotoExpedition, {Expedition}},
        {GotoCollection, {Collection}},
        {GotoUISelectStage, {SelectStage}},
        {GotoBattleContents, {BattleContents}},
        {GotoUITowerMain, {Tower}},
        {GotoUIAttrDungeon, {AttrDungeon}},
        {GotoGoldDungeonMain, {GoldDungeon}, Silently},
        {GotoExpDungeonMain, {ExpDungeon}, Silently},
        {GotoTimeAttackMain, {TimeAttack}},
        {GotoTimeAttackShop, {TimeAttackShop}},
        {GotoUIPvpMain, {Pvp}},
        {GotoShop, {Shop}},
        {GotoShopLimitProduct, {ShopLimitProduct}},
        {GotoTotalEvent, {TotalEvent}},
        {GotoQuest, {Quest}},
        {GotoPost, {Post}, Silently},
        {GotoRanking, {Ranking}, Silently},
        {GotoChat, {Chat}, Silently},
        {GotoStatistics, {Statistics}},
        {GotoSetting, {Setting}},
        {GotoInventory, {Inventory}},
        {GotoUpdateNotify, {UpdateNotify}},
        {{"UICouponPopup", POPUP}, {Coupon}, Silently},
    };
    const Way* way = std::ranges::find_if(
        ways, [contents](const Way& way) { return std::ranges::count(way.contents, contents) > 0; });
    return way == std::end(ways) ? nullptr : way;
}

// Contents without a screen.
void Act(EContents contents) {
    switch (contents) {
        case EContents::None:
        case EContents::Auto_Skill:
        case EContents::Preset:
        case EContents::ChallengeBoss:
        case EContents::CloseAll:
        case EContents::MoveCharacter: return UIManager::CloseAll();
        case EContents::QuitGame:
            UIManager::ShowPopupMessage(
                KZLocalization::GetConstString("Quit_Game_Message"),
                [] { engine::App::Current().RequestQuit(); }, [] {});
            return;
        case EContents::SleepMode:
            UIManager::CloseAll();
            if (const auto& screen = GameManager::Instance()->RefSleepMode) screen->Lock();
            return;
        case EContents::OfflineReward: Data::UserData::Instance()->CheckTimeForOfflineReward(); return;
        case EContents::Discord:
            if (const std::string& page = GetLinks().CommunityInvitation; !page.empty())
                engine::Get<engine::Device>().OpenPage(page);
            return;
        case EContents::InAppReview: return GameManager::Instance()->OpenInAppReview();
        default: return;
    }
}

}  // namespace

bool GotoContents(EContents contents, Callback closeCb, bool closeAll, bool checkCondition) {
    if (closeAll) UIManager::CloseAll();
    if (checkCondition && !CheckCondition(contents, true)) return false;
    if (GameManager::Instance()->isContentsBlock()) {
        KZUtils::Tell("BLOCK_SHORTCUT_MESSAGE");
        return false;
    }
    const Way* way = FindWay(contents);
    if (!way) {
        Act(contents);
        return true;
    }
    UI::KazvenUI* screen = way->screen(way->tellsClosing ? std::move(closeCb) : Callback());
    if (screen) screen->OnGotoContents(contents);
    return true;
}

}  // namespace Kazven::ShortcutManager
