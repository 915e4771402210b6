#include <algorithm>
#include <utility>

#include "battle/core/GameManager.h"
#include "battle/core/OuterBattle.h"
#include "battle/directors/kzGameDirector.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/ContentsLock.h"
#include "data/profile/UserData.h"
#include "engine/routines/Waits.h"
#include "online/services/StoreReview.h"
#include "ui/UIManager.h"

namespace Kazven::Ingame {

// --- popups that wait

void GameManager::AddPopup(std::function<const void*()> open) {
    Instance()->Popups.push_back(std::move(open));
}
void GameManager::AddPurchaseCallBack(std::vector<Data::Reward> rewards, int count) {
    if (rewards.empty()) return;
    AddPopup([rewards = std::move(rewards), count]() -> const void* {
        if (count > 0) return UIManager::OpenShopNormalRewardPopup(rewards, count);
        return UIManager::OpenUIAcquision(rewards);
    });
}
void GameManager::AddMessageCallback(std::string message) {
    AddPopup([message = std::move(message)] { return UIManager::ShowPopupMessage(message); });
}

// One in a fifth of a second, as soon as it can open. Tours close what they find, and lie above it; asleep, it would
// cover the slider that wakes the game; over the last message before the game ends, nothing could close it.
engine::Task<> GameManager::_QueueMessageBox() {
    for (;;) {
        bool mayOpen = !SleepMode && !UIManager::ExistUrgentMessage() &&
                       !engine::Get<OuterBattle>().IsPlayingContentsTuto();
        if (!Popups.empty() && mayOpen && Popups.front()()) Popups.pop_front();
        co_await engine::RealSeconds(0.2);
    }
}

// --- screens that wait for the main stage

void GameManager::AddReserveUI(EContents contents, std::function<void()> open) {
    GameManager& game = *Instance();
    if (!ContentsLock::CheckConditionOnly(contents) ||
        std::ranges::count(game.ReservedUI, contents, &Reserved::contents) > 0)
        return;
    if (!open) open = [contents] { engine::Get<OuterBattle>().OpenContents(contents); };
    game.ReservedUI.push_back({contents, std::move(open)});
    if (!game.reserving_.IsRunning()) game.reserving_ = game.StartRoutine(game.C_ReserveUIQueue());
}
engine::Task<> GameManager::C_ReserveUIQueue() {
    auto isReady = [this] {
        return RefCurrentDirector && RefCurrentDirector->isPrepared && !SleepMode && !isContentsBlock() &&
               Popups.empty() && !UIManager::IsCovered() && !SaveSchedule::Instance()->NetWorkDisConnect &&
               !engine::Get<OuterBattle>().IsPlayingContentsTuto();
    };
    while (!ReservedUI.empty()) {
        co_await engine::Until(isReady);
        auto open = std::move(ReservedUI.front().open);
        ReservedUI.pop_front();
        open();
    }
}

// --- the store's question

void GameManager::OpenInAppReview() {
    bool wasShown = Data::UserData::Instance()->ThisUser->IsShowReview;
    if (wasShown || !engine::Get<StoreReview>().Launch || std::exchange(askedForReview_, true)) return;
    StartRoutine(C_OpenInAppReview());
}
engine::Task<> GameManager::C_OpenInAppReview() {
    co_await engine::Until([this] {
        return !SleepMode && !UIManager::ExistStackUI() &&
               !engine::Get<OuterBattle>().IsPlayingContentsTuto();
    });
    bool wasSeen = co_await engine::Get<StoreReview>().Launch();
    if (!wasSeen) co_return;
    Data::UserData::Instance()->ThisUser->IsShowReview = true;
    Data::UserData::Instance()->SaveData();
}

}  // namespace Kazven::Ingame
