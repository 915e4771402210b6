#pragma once

#include <string>

#include "items/inventory/ItemsData.h"
#include "local/cloud/LocalCloud.h"
#include "support/World.h"

// The whole game from its first scene on, with a cloud of its own.
class Game : public World {
public:
    // Fights pay none of these.
    static constexpr int Ticket = Kazven::Data::ItemsData::ITEM_ID_SUMMON_BOOK_TICKET;

    Game();

    // Runs until an object shows; the test fails when it does not come.
    void WaitFor(const std::string& path, double seconds = 60);
    static bool Shows(const std::string& path);

    // Agrees to the terms and plays as a guest.
    void SignIn();
    // From the title into play. Newcomers choose a name.
    void Enter();
    void ChooseName();
    // Quits as a player does, and opens the game again, in a window of that size.
    void Restart(int width = 1920, int height = 1080);
    void Kill(int width = 1920, int height = 1080);  // the same, but nobody had time to save
    void Open();

    static Kazven::LocalCloud& Cloud() { return engine::Get<Kazven::LocalCloud>(); }
    static void Earn(double tickets);
    static double HeldTickets();
    double StoredTickets();  // in the player's database
    // Opens every content, and gives plenty of everything.
    static void MakeRich();
    // Looks at the player's database while the game is closed or open.
    engine::Value Shard();
    std::string UserUid, Fuid;  // of the player who signed in
};
