#include "battle/core/ShortcutManager.h"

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

UI::KazvenUI* OpenScreen(const char* address, UI::EUIOpenType type, Callback closeCb, bool useStack) {
    UI::KazvenUI* screen = UIManager::Open(address, type, useStack);
    if (screen) screen->OnClose = std::move(closeCb);
    return screen;
}

namespace {

// The screen of a content; others are actions.
UI::KazvenUI* OpenContents(EContents contents, Callback closeCb) {
    switch (contents) {
        case EContents::WitchManagement:
        case EContents::WitchEquipment_Book:
        case EContents::WitchStepup:
        case EContents::WitchSkin:
        case EContents::WitchEquipment_Staff: return GotoWitchManagement(std::move(closeCb));
        case EContents::PetManagement:
        case EContents::PetLevelup:
        case EContents::PetElite:
        case EContents::PetPotential:
        case EContents::PetGrowthParts: return GotoPetManagement(std::move(closeCb));
        case EContents::PetDeckManagement: return GotoPetDeckManagement(std::move(closeCb));
        case EContents::Summon:
        case EContents::SummonPet:
        case EContents::SummonBook:
        case EContents::SummonStaff:
        case EContents::SummonPickup: return GotoSummonAll(std::move(closeCb));
        case EContents::Lab:
        case EContents::LabResearch:
        case EContents::LabAlchemy: return GotoUILabMain(std::move(closeCb));
        case EContents::LabDecompositionShop: return GotoDecompositionShop(std::move(closeCb));
        case EContents::BattleContents: return GotoBattleContents(std::move(closeCb));
        case EContents::Tower: return GotoUITowerMain(std::move(closeCb));
        case EContents::AttrDungeon: return GotoUIAttrDungeon(std::move(closeCb));
        case EContents::GoldDungeon: return GotoGoldDungeonMain();
        case EContents::Pvp: return GotoUIPvpMain(std::move(closeCb));
        case EContents::ExpDungeon: return GotoExpDungeonMain();
        case EContents::TimeAttack: return GotoTimeAttackMain(std::move(closeCb));
        case EContents::TimeAttackShop: return GotoTimeAttackShop(std::move(closeCb));
        case EContents::Shop: return GotoShop(std::move(closeCb));
        case EContents::Quest: return GotoQuest(std::move(closeCb));
        case EContents::Post: return GotoPost();
        case EContents::Ranking: return GotoRanking();
        case EContents::Chat: return GotoChat();
        case EContents::Statistics: return GotoStatistics(std::move(closeCb));
        case EContents::Setting: return GotoSetting(std::move(closeCb));
        case EContents::Inventory: return GotoInventory(std::move(closeCb));
        case EContents::Expedition: return GotoExpedition(std::move(closeCb));
        case EContents::Collection: return GotoCollection(std::move(closeCb));
        case EContents::Coupon: return AsPopup("UICouponPopup", {});
        case EContents::TotalEvent: return GotoTotalEvent(std::move(closeCb));
        case EContents::SelectStage: return GotoUISelectStage(std::move(closeCb));
        case EContents::ShopLimitProduct: return GotoShopLimitProduct(std::move(closeCb));
        case EContents::UpdateNotify: return GotoUpdateNotify(std::move(closeCb));
        default: return nullptr;
    }
}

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
    if (UI::KazvenUI* screen = OpenContents(contents, std::move(closeCb)))
        screen->OnGotoContents(contents);
    else
        Act(contents);
    return true;
}

}  // namespace Kazven::ShortcutManager
