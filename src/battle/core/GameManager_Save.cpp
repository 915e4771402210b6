#include <utility>

#include "battle/core/GameManager.h"
#include "data/profile/UserData.h"
#include "online/cloud/SaveSchedule.h"

namespace Kazven::Ingame {

void GameManager::ForceSave() {
    if (SaveSchedule* saving = SaveSchedule::Existing()) saving->ForceSave();
}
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
