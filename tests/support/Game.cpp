#include "support/Game.h"

#include <gtest/gtest.h>

#include "data/profile/PlayerIds.h"
#include "data/profile/UserData.h"
#include "engine/ui/Finger.h"
#include "foundation/KZUtils.h"
#include "local/LocalServices.h"
#include "online/cloud/KazvenFirebase.h"
#include "startup/SceneLogo.h"
#include "stats/pets/PetsData.h"

using namespace Kazven;

Game::Game() : World("build/content") { Open(); }

void Game::Open() {
    OpenLocalServices();
    DefineScenes();
    engine::Scenes::Load("SceneLogo");
}

void Game::Restart(int width, int height) {
    app->Quit();
    Kill(width, height);
}
void Game::Kill(int width, int height) {
    engine::AppOptions options = app->Options();
    options.width = width;
    options.height = height;
    app.reset();
    app = std::make_unique<engine::App>(options);
    Open();
}

bool Game::Shows(const std::string& path) { return engine::Finger::Find(path) != nullptr; }
void Game::WaitFor(const std::string& path, double seconds) {
    for (double passed = 0; passed < seconds && !Shows(path); passed += 0.1) Run(0.1);
    ASSERT_TRUE(Shows(path)) << path << " does not show";
    Run(1);  // until it is uncovered
}

void Game::SignIn() {
    WaitFor("UITermsAgreePopup");
    Tap("UITermsAgreePopup/Terms");
    Tap("UITermsAgreePopup/Privacy");
    Tap("UITermsAgreePopup/Start");
    WaitFor("UILogin");
    Tap("UILogin/Guest");
}
void Game::Enter() {
    WaitFor("TouchStart");
    Tap("ScreenFader/Title/Touch");
    Run(1.5);
    if (Shows("UIChangeNickNamePopup")) ChooseName();
    UserUid = PlayerIds::Instance()->UserUid;
    Fuid = KazvenFirebase::Instance()->Fuid();
}

void Game::ChooseName() {
    Run(0.5);
    Type("UIChangeNickNamePopup/Frame/Body/Name", "Luna");
    Tap("UIChangeNickNamePopup/Frame/Body/Free");
    for (double passed = 0; passed < 20 && Shows("UIChangeNickNamePopup"); passed += 0.1) Run(0.1);
    ASSERT_FALSE(Shows("UIChangeNickNamePopup"));
    Run(0.5);
    for (double passed = 0; passed < 20 && Shows("ScreenFader/Black"); passed += 0.1) Run(0.1);
}

void Game::Earn(double tickets) {
    Data::ItemsData::Instance()->AddItem(Ticket, tickets, eItemLogResult::UNKNOWN, false);
}
double Game::HeldTickets() { return Data::ItemsData::Instance()->GetItemCount(Ticket); }

engine::Value Game::Shard() { return Cloud().Stored({"shard0", {}}); }
double Game::StoredTickets() {
    return KZUtils::GetDoubleFromObject(Shard()["Item"][UserUid][std::to_string(Ticket)]["Cnt"]);
}

void Game::MakeRich() {
    Data::UserData::Instance()->SetHighestStage(400);
    Data::ItemsData& items = *Data::ItemsData::Instance();
    for (const auto& [id, info] : items.ItemInfoDic)
        if (info->itemType != EItemType::Pet && info->itemType != EItemType::Equipment &&
            info->itemType != EItemType::WitchSkin)
            items.AddItem(id, 1e6, eItemLogResult::UNKNOWN, false);
    for (const auto& [id, info] : Data::PetsData::Instance()->PetInfoDic)
        Data::PetsData::Instance()->AddPetObj(id, 100, eItemLogResult::UNKNOWN, false, true);
}
