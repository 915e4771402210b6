#include <algorithm>
#include <utility>

#include "battle/core/GameManager.h"
#include "engine/device/Device.h"
#include "online/startup/Links.h"

namespace Kazven::Ingame {

void GameManager::AddPurchaseCallBack(std::vector<Data::Reward> rewards, int count) {
    if (!rewards.empty()) Instance()->Popups.push_back({"", std::move(rewards), count});
}
void GameManager::AddMessageCallback(std::string message) {
    Instance()->Popups.push_back({std::move(message), {}, 0});
}

void GameManager::AddReserveUI(EContents contents) {
    auto& reserved = Instance()->ReservedUI;
    if (std::ranges::find(reserved, contents) == reserved.end()) reserved.push_back(contents);
}

void GameManager::OpenInAppReview() {
    if (std::exchange(askedForReview_, true)) return;
    if (!GetLinks().StorePage.empty()) engine::Get<engine::Device>().OpenPage(GetLinks().StorePage);
}

}  // namespace Kazven::Ingame
