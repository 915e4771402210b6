#include <gtest/gtest.h>

#include <filesystem>
#include <set>
#include <sstream>

#include "data/stages/StagesData.h"
#include "engine/assets/Catalogue.h"
#include "engine/data/Value.h"
#include "foundation/ConstIngame.h"
#include "stats/monsters/MonstersData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

engine::Value Script(const std::string& key) {
    auto text = engine::Get<engine::Catalogue>().LoadNow("Wave/" + key + ".json");
    auto json = text ? engine::ParseJson(*text) : std::nullopt;
    EXPECT_TRUE(json) << key;
    return json.value_or(engine::Value());
}

std::vector<std::string> Pieces(const std::string& text) {
    std::vector<std::string> pieces;
    std::istringstream rest(text);
    for (std::string piece; std::getline(rest, piece, ';');) pieces.push_back(piece);
    return pieces;
}

// Calls for every spawn entry of a stage group's script.
template <class Check>
void ForEntries(const std::string& key, Check check) {
    const engine::Value script = Script(key);
    EXPECT_FALSE(script["Groups"].GetList().empty()) << key;
    for (const engine::Value& wave : script["Groups"].GetList()) {
        EXPECT_FALSE(wave["Group"].GetList().empty()) << key << " has an empty wave";
        for (const engine::Value& entry : wave["Group"].GetList()) check(entry.GetText());
    }
}

}  // namespace

TEST(Waves, ComeToPlacesThatTheirStageKnows) {
    ASSERT_TRUE(std::filesystem::exists("build/content/manifest.json"))
        << "tools/content-if-changed builds it";
    Player player({}, "build/content");
    const StagesData& stages = *StagesData::Instance();

    // Main stages: monsters come in together and walk to their places.
    std::set<std::string> mainScripts, towerScripts;
    for (const auto& stage : stages.mStageInfoList)
        mainScripts.insert(stages.GetStageGroupInfo(stage->group_id)->jsonKey);
    for (const std::string& key : mainScripts)
        ForEntries(key, [&](const std::string& group) {
            for (const std::string& place : Pieces(group))
                EXPECT_TRUE(ConstIngame::MONSTER_START_POS_DIC().Contains(place)) << key << ": " << group;
        });

    // Tower: each appears on the spot.
    for (const auto& [floor, stage] : stages.TowerInfoDic)
        if (stage->eClearType != ETowerClearType::Boss_Kill)
            towerScripts.insert(stages.GetStageGroupInfo(stage->group_id)->jsonKey);
    for (const std::string& key : towerScripts) {
        EXPECT_FALSE(mainScripts.contains(key)) << key << " serves main stages and the tower";
        ForEntries(key, [&](const std::string& place) {
            EXPECT_TRUE(ConstIngame::MONSTER_POS_DIC().Contains(place)) << key << ": " << place;
        });
    }

    // Gold dungeon: places on the screen, filled with one kind of ordinary monster at a time.
    for (const auto& step : stages.GoldDungeonInfoList) {
        const engine::Value script = Script(step->wave_json_name);
        EXPECT_FALSE(script["monster_spawn_pool"].GetList().empty()) << step->wave_json_name;
        for (const engine::Value& entry : script["monster_spawn_pool"].GetList()) {
            auto place = Pieces(entry.GetText());
            ASSERT_EQ(place.size(), 2u) << entry.GetText();
            EXPECT_TRUE(std::abs(std::stof(place[0])) < 24 && std::abs(std::stof(place[1])) < 13.5f)
                << entry.GetText();
        }
        EXPECT_FALSE(script["monster_id_pool"].GetList().empty()) << step->wave_json_name;
        for (const engine::Value& id : script["monster_id_pool"].GetList())
            EXPECT_FALSE(MonstersData::Instance()->FindTableInfo(std::stoi(id.GetText())).isBoss)
                << id.GetText();
    }
}
