#include "battle/core/GameManager.h"
#include "battle/core/OuterBattle.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/EventSystemManager.h"
#include "data/profile/PostData.h"
#include "data/profile/UserData.h"
#include "data/profile/UserResetData.h"
#include "data/stages/StagesData.h"
#include "engine/routines/Waits.h"
#include "foundation/OtherExtension.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/DropEventManager.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "progress/events/TotalEventsData.h"
#include "progress/quests/QuestsData.h"
#include "stats/pets/PetsData.h"
#include "ui/UIManager.h"

namespace Kazven::Ingame {

using engine::DateTime;
using engine::TimeSpan;
using OtherExtension::StartOfNextMonth;
using OtherExtension::StartOfNextWeek;

// What the game's clock brings, about once a second of real time: whatever the battle does, and at once for all
// the time that the player was away.
engine::Task<> GameManager::_UpdateVirtualServer(DateTime loaded) {
    DateTime today = loaded.Date();  // the title may have waited over midnight
    Calendar calendar{today, StartOfNextWeek(today), StartOfNextMonth(today),
                      VirtualServerManager::NOW() + TimeSpan{TimeSpan::TicksPerMinute}};
    for (;;) {
        co_await engine::RealSeconds(1);
        Tick(calendar);
    }
}

void GameManager::Tick(Calendar& next) {
    Data::User& user = *Data::UserData::Instance()->ThisUser;
    user.UserStat.AddPlayTime(TimeSpan::TicksPerSecond);
    user.UserTicketWallet.CalculateTickets();
    Data::UserResetData::Instance()->CheckUserReset(EUserResetType::Time);
    EventSystemManager::Instance()->DeliverDueEvents();

    DateTime now = VirtualServerManager::NOW(), today = now.Date();
    if (now >= next.minute) {
        next.minute = now + TimeSpan{TimeSpan::TicksPerMinute};
        BehaviourTracker::Append(EBehaviour::play_time, 1, 0);
    }
    // A clock that was set back begins a new day, too.
    bool isNewDay = today != next.today;
    if (isNewDay) {
        next.today = today;
        BeginDay();
    }
    if (today >= next.week) {
        next.week = StartOfNextWeek(today);
        Data::QuestsData::Instance()->CheckResetWeekly();
        Data::UserResetData::Instance()->CheckUserReset(EUserResetType::Weekly);
    }
    if (today >= next.month) {
        next.month = StartOfNextMonth(today);
        Data::UserResetData::Instance()->CheckUserReset(EUserResetType::Monthly);
        Data::QuestsData::Instance()->CheckResetMonthly();
    }
    // Screens that show any of it look when all of it has begun.
    if (isNewDay) {
        engine::Get<OuterBattle>().InitAchiveFloating();
        dailyForceRefresh();
    }
    Data::PostData::Instance()->RefreshPost();
}

void GameManager::BeginDay() {
    Data::UserData::Instance()->SetLastLoginDay();
    Data::TotalEventsData::Instance()->CheckEventResetDaily();
    if (!UIManager::IsExistUI("UITotalEvent"))
        AddReserveUI(EContents::TotalEvent);  // an open one turns the page
    Data::QuestsData::Instance()->CheckResetDaily();
    Data::UserData::Instance()->CheckFreeSummon();
    Data::StagesData::Instance()->CheckContentsTicketReset();
    Data::ExpeditionData::Instance()->ExpeditionInstance->CheckReset();
    Data::ItemsData::Instance()->CheckItemLimitReset();
    Data::LabsData::Instance()->CheckDecompositionShopReset();
    Data::ItemsData::Instance()->CheckPurchaseRecordReset();
    Data::UserResetData::Instance()->CheckUserReset(EUserResetType::Daily);
    DropEventManager::Instance()->GetCurrentDropEvent();
    Data::PetsData::Instance()->InitilizePickupSummon();
}

}  // namespace Kazven::Ingame
