#include <utility>

#include "battle/core/GameManager.h"
#include "data/framework/SaveSchedule.h"
#include "data/profile/UserData.h"

namespace Kazven::Ingame {

void GameManager::ForceSave() { SaveSchedule::ForceSave(); }
void GameManager::ForceSave2(std::function<void(bool)> done) {
    SaveSchedule::Instance()->ForceSave2(std::move(done));
}

void GameManager::OnResume() {
    auto* user = Data::UserData::Existing();
    if (!user || !SaveSchedule::Instance()->mInit) return;
    user->SaveResumeTime();
    user->AskResumeTime();
}

}  // namespace Kazven::Ingame
