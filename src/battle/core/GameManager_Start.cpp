#include "battle/core/BackgroundProducer.h"
#include "battle/core/GameManager.h"
#include "battle/core/OuterBattle.h"
#include "battle/hud/FightScreen.h"
#include "battle/presentation/VFXController.h"
#include "battle/units/MonsterProducer.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/ContentsLock.h"
#include "data/profile/PortraitsData.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/input/InputGates.h"
#include "engine/routines/Waits.h"
#include "items/inventory/ItemsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/RankingSystemManager.h"
#include "progress/events/TotalEventsData.h"
#include "progress/quests/QuestsData.h"
#include "ui/ScreenFader.h"
#include "ui/UIManager.h"

namespace Kazven::Ingame {

void GameManager::InitGame() { StartRoutine(Initialize()); }

engine::Task<> GameManager::Initialize() {
    engine::DateTime loaded = VirtualServerManager::NOW();
    Data::StagesData::Instance()->SetMainStageInfo();
    ScreenFader::ShowLoading(0.6f, 0.95f);
    if (RefMonsterProducer) co_await RefMonsterProducer->PoolingMonster();
    ScreenFader::SetLoadingSlider(1);
    ScreenFader::ShowLoading(0.95f);
    if (RefVFXController) co_await RefVFXController->LoadCommonVFXList();
    ScreenFader::SetLoadingSlider(1);
    ScreenFader::SetLoading("");
    ScreenFader::EndTransitionTitle();
    co_await engine::Until([] { return ScreenFader::IsTitleEnd; });

    // The tap opens the game: from here on leaving, coming back and quitting save.
    if (RefUIGame) RefUIGame->Initialize();
    UIManager::Instance()->SetLogin();
    SaveSchedule::Instance()->mInit = true;
    StartRoutine(_QueueMessageBox());
    if (Data::UserData::Instance()->ThisUser->ChangeNickNameCount == 0) co_await AskForName();
    CheckLogin();
    RankingSystemManager::GetStageRankingData({});
    StartGame();
    StartRoutine(_UpdateVirtualServer(loaded));
}

// Nobody plays without a name. The question comes where the first stage will be fought.
engine::Task<> GameManager::AskForName() {
    engine::GateGuard back(engine::Gate::Back), closing(engine::Gate::Closing);
    const std::string& place = Data::StagesData::Instance()->CurrStageInfo->bgPrefab;
    if (RefBgProducer) co_await RefBgProducer->MakeStageBg(place);
    if (RefUIGame) RefUIGame->RefreshStageInfo();
    co_await ScreenFader::FadeSceneIn();  // it would cover the question
    auto isDone = std::make_shared<bool>(false);
    while (!engine::Get<OuterBattle>().AskForName([isDone] { *isDone = true; }))
        co_await engine::NextFrame();  // offline
    PauseGame();
    while (!*isDone) co_await engine::NextFrame();
    ResumeGame();
}

void GameManager::CheckLogin() {
    Data::StagesData::Instance()->CheckContentsTicketReset();
    engine::Get<OuterBattle>().StartTutorial();
    Data::UserData::Instance()->SetLastLoginDay();
    Data::ItemsData::Instance()->CheckShopLimitProductAll();
    Data::QuestsData::Instance()->SetSyncMission();
    Data::TotalEventsData::Instance()->SetSyncEventQuest();
    Data::PortraitsData::Instance()->SyncQuest();
    // The events come first, and what time away has brought when they are closed.
    Data::UserData& user = *Data::UserData::Instance();
    user.OfflineCheckDue = ContentsLock::CheckCondition(EContents::TotalEvent, false);
    user.SaveResumeTime();
    AddReserveUI(user.OfflineCheckDue ? EContents::TotalEvent : EContents::OfflineReward);
}

}  // namespace Kazven::Ingame
