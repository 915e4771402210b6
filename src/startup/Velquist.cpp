#include "startup/Velquist.h"

#include <algorithm>

#include "data/framework/ResHelper.h"
#include "engine/core/Random.h"
#include "engine/data/Format.h"
#include "engine/device/Device.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/StoredSettings.h"
#include "engine/ui/Image.h"
#include "foundation/Links.h"

namespace Kazven {

ENGINE_COMPONENT(Velquist);
ENGINE_COMPONENT(MoreGame);

namespace {

constexpr const char* ShownOn = "VQGMore";  // day of the month
constexpr size_t ShownGames = 12;
constexpr const char* PlayPoints = "PLAYPOINTS/BUTTON_PLAY_POINTS";

void OpenLink(const std::string& link) {
    if (!link.empty()) engine::Get<engine::Device>().OpenPage(link);
}

}  // namespace

OtherGameWrapper OtherGameWrapper::Parse(const engine::Value& list) {
    OtherGameWrapper wrapper{list["android"].GetText(), list["ios"].GetText(), {}};
    for (const engine::Value& game : list["games"].GetList())
        wrapper.games.push_back(
            {game["index"].AsInt(), game["en"].GetText(), game["kr"].GetText(), game["package"].GetText()});
    return wrapper;
}

void MoreGame::SetMoreGameData(const OtherGame& game) {
    index = game.index;
    en = game.en;
    kr = game.kr;
    package = game.package;
    if (engine::SceneObject* icon = Owner().Find("Image"))
        if (auto* image = icon->GetComponent<engine::Image>())
            image->Picture = engine::Sprite::Find(engine::Format("moregameicons/{0:D3}", index));
    if (auto* button = GetComponent<engine::Button>())
        button->OnClick.Add(*this, [this] { OnClickMoreGame(); });
}
void MoreGame::OnClickMoreGame() const {
    const std::string& prefix = GetLinks().OtherGamePages;
    if (!prefix.empty()) OpenLink(prefix + package);
}

void Velquist::Start() {
    int shown = engine::StoredSettings::GetInt(ShownOn, -1), today = engine::Device::DayOfMonth();
    if (shown == today) return OnStart();
    engine::StoredSettings::SetInt(ShownOn, today);
    if (shown == -1) return OnStart();
    StartRoutine(Show());
}

engine::Task<> Velquist::Show() {
    engine::AssetText text = co_await Data::AssetCatalogManager::GetAssetAsync("moregamedata/moregames");
    if (auto list = text ? engine::ParseJson(*text) : std::nullopt) list_ = OtherGameWrapper::Parse(*list);
    Wire("TOP/BUTTON_EXIT", &Velquist::OnExit);
    Wire("BUTTON_START", &Velquist::OnStart);
    if (auto* more = Owner().Find("BUTTON_MORE_GAMES"))
        more->GetComponent<engine::Button>()->OnClick.Add(*this, [this] { OnMoreGames(); });
    if (auto* points = Owner().Find(PlayPoints))
        points->GetComponent<engine::Button>()->OnClick.Add(*this, [this] { OnPlayerPoints(); });
    auto own = std::ranges::find(list_.games, GetLinks().OwnPackage, &OtherGame::package);
    SetData(GetRandomIndexes(list_.games, own == list_.games.end() ? -1 : own->index, essentialIndex,
                             ShownGames));
    SetText();
}
void Velquist::Wire(const char* path, void (Velquist::*operation)()) {
    if (auto* button = Owner().Find(path))
        button->GetComponent<engine::Button>()->OnClick.Add(*this, operation);
}

std::vector<int> Velquist::GetRandomIndexes(const std::vector<OtherGame>& games, int myGameIndex,
                                            const std::vector<int>& essential, int count) {
    std::vector<int> chosen = essential, pool;
    std::erase(chosen, myGameIndex);
    for (const OtherGame& game : games)
        if (game.index != myGameIndex && std::ranges::find(essential, game.index) == essential.end())
            pool.push_back(game.index);
    while (std::ssize(chosen) < count && !pool.empty()) {
        auto taken = pool.begin() + engine::Random::Range(0, static_cast<int>(pool.size()));
        chosen.push_back(*taken);
        pool.erase(taken);
    }
    for (int i = static_cast<int>(chosen.size()) - 1; i > 0; --i)
        std::swap(chosen[static_cast<size_t>(i)],
                  chosen[static_cast<size_t>(engine::Random::Range(0, i + 1))]);
    return chosen;
}

void Velquist::SetData(const std::vector<int>& selected_games) {
    const engine::SceneObject* places = Owner().Find("GAMES");
    if (!places) return;
    for (size_t i = 0; i < std::min(selected_games.size(), places->ChildCount()); ++i) {
        auto* place = places->Child(i).GetComponent<MoreGame>();
        if (!place) return;
        auto isChosen = [&](const OtherGame& game) { return game.index == selected_games[i]; };
        if (std::ranges::count_if(list_.games, isChosen) == 1)
            place->SetMoreGameData(*std::ranges::find_if(list_.games, isChosen));
    }
}
void Velquist::SetText() {
    if (engine::Get<engine::Device>().Language == "ko") return;
    if (auto* label = Owner().Find(std::string(PlayPoints) + "/Text"))
        label->GetComponent<engine::Text>()->SetText("Start playing points and get special items");
}

void Velquist::OnStart() { engine::Scenes::Load(startScenename); }
void Velquist::OnMoreGames() const { OpenLink(list_.android); }
void Velquist::OnPlayerPoints() const { OpenLink(GetLinks().PlayPoints); }

void Velquist::Describe(engine::Fields& f) {
    f("startScenename", startScenename)("essentialIndex", essentialIndex);
}

}  // namespace Kazven
