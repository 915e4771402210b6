#include "battle/core/GameManager.h"

#include "battle/core/Field.h"

#include <algorithm>

namespace Kazven::Ingame {

void GameManager::ForceSave2(std::function<void(bool)> done) {
    if (const auto& save = Instance()->SaveNow) return save(std::move(done));
    if (done) done(false);
}

void GameManager::AddPurchaseCallBack(std::vector<Data::Reward> rewards, int count) {
    if (!rewards.empty()) Instance()->Popups.push_back({"", std::move(rewards), count});
}
void GameManager::AddMessageCallback(std::string message) { Instance()->Popups.push_back({std::move(message), {}, 0}); }

void GameManager::AddReserveUI(EContents contents) {
    auto& reserved = Instance()->ReservedUI;
    if (std::ranges::find(reserved, contents) == reserved.end()) reserved.push_back(contents);
}

void GameManager::CalcCharacterTCoolAll() {
    if (CharacterProducer* producer = Instance()->RefCharacterProducer) producer->CalcCharacterTCoolAll();
}

}  // namespace Kazven::Ingame
