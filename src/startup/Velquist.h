#pragma once

#include <string>
#include <vector>

#include "engine/data/Value.h"
#include "engine/routines/Task.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kazven {

// One of the publisher's games.
struct OtherGame {
    int index = 0;  // also names its icon
    std::string en, kr;
    std::string package;  // names its page in the store
};

// The publisher's list of games.
struct OtherGameWrapper {
    std::string android, ios;  // the same list in the stores
    std::vector<OtherGame> games;

    static OtherGameWrapper Parse(const engine::Value& list);
};

// A place for one of them.
class MoreGame : public engine::Component {
public:
    int index = 0;
    std::string en, kr, package;

    void SetMoreGameData(const OtherGame& game);
    void OnClickMoreGame() const;
};

// Shows the publisher's other games before the game begins: once a day, and never at the first start.
class Velquist : public engine::Component {
public:
    std::string startScenename = "SceneLogo";
    std::vector<int> essentialIndex{1, 5, 6};  // games that are always shown

    void Start() override;
    void OnStart();
    void OnExit() { OnStart(); }
    void OnMoreGames() const;
    void OnPlayerPoints() const;
    void Describe(engine::Fields& f) override;

    // So many games in any order: the essential ones, then others by chance; never this one.
    static std::vector<int> GetRandomIndexes(const std::vector<OtherGame>& games, int myGameIndex,
                                             const std::vector<int>& essential, int count);

private:
    engine::Task<> Show();
    void SetData(const std::vector<int>& selected_games);
    void SetText();
    void Wire(const char* path, void (Velquist::*operation)());

    OtherGameWrapper list_;
};

}  // namespace Kazven
