#include "battle/core/GameManager.h"

#include <algorithm>

#include "battle/core/Field.h"
#include "battle/core/SaveSchedule.h"
#include "data/profile/UserData.h"

namespace Kazven::Ingame {

void GameManager::ForceSave2(std::function<void(bool)> done) {
    SaveSchedule::Instance()->ForceSave2(std::move(done));
}

void GameManager::OnResume() {
    auto* user = Data::UserData::Existing();
    if (!user || !SaveSchedule::Instance()->mInit) return;
    user->SaveResumeTime();
    user->AskResumeTime();
}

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

void GameManager::CalcCharacterTCoolAll() {
    if (CharacterProducer* producer = Instance()->RefCharacterProducer) producer->CalcCharacterTCoolAll();
}

}  // namespace Kazven::Ingame
