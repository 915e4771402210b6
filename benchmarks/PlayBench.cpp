#include <benchmark/benchmark.h>

#include "battle/core/GameManager.h"
#include "engine/draw/Painter.h"
#include "screens/tutorials/TutorialsData.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "support/Game.h"
#include "ui/UIManager.h"

using namespace Kazven;

namespace {

constexpr int Minute = 60;

// The whole game with its screens, while nobody touches it: the witch and five pets fight on the first stages.
class Party : public Game {
public:
    explicit Party(engine::ShowMode mode = engine::ShowMode::Headless) {
        engine::AppOptions options = app->Options();
        options.mode = mode;
        options.width = 192;
        options.height = 108;
        app.reset();
        app = std::make_unique<engine::App>(options);
        Open();
        SignIn();
        Enter();
        Data::TutorialsData::Instance()->ForceCompleteTutorial();
        FillDeck(Data::EDeckType::PRESET_1);
        UI::UIManager::CloseAll();
        GameManager::Instance()->StartGame();
        Run(10);
    }

private:
    static void FillDeck(Data::EDeckType preset) {
        auto& pets = *Data::PetsData::Instance();
        auto& deck = *Data::DeckData::Instance();
        for (const auto& [id, info] : pets.PetInfoDic) {
            if (deck[preset]->Count() == Data::Deck::Slots) break;
            deck.AddPet(preset, pets.AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, true)->Uid);
        }
        deck.LoadDeck(preset);
    }
};

// A minute of play without drawing. The gold tells whether a faster game is still the same one.
void Play(benchmark::State& state) {
    Party party;
    for (auto _ : state) party.Run(Minute);
    state.counters["gold"] = Data::ItemsData::Instance()->GetItemCount(Data::ItemsData::ITEM_ID_GOLD);
    state.counters["times real time"] =
        benchmark::Counter(Minute, benchmark::Counter::kIsIterationInvariantRate);
}
BENCHMARK(Play)->Iterations(10)->Unit(benchmark::kMillisecond);

// A frame of the same, drawn. The picture is small, so that the game's own work counts and not that of a graphics
// card.
void Screen(benchmark::State& state) {
    Party party(engine::ShowMode::Offscreen);
    auto frame = [&] {
        party.Frame();
        benchmark::DoNotOptimize(engine::Get<engine::Painter>().ColorAt({}));
    };
    frame();  // loads the pictures
    for (auto _ : state) frame();
}
BENCHMARK(Screen)->Unit(benchmark::kMicrosecond);

}  // namespace
