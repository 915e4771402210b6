#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>

#include "data/framework/CsvReader.h"
#include "data/goals/kzQuestUtil.h"
#include "data/profile/UserConditionData.h"
#include "engine/assets/Catalogue.h"
#include "engine/core/Files.h"
#include "engine/data/Format.h"
#include "engine/data/Texts.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EApplyType.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ERace.h"
#include "foundation/enums/EStatType.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

// A player of the built content, who reads it in each language in turn.
class Wordings : public ::testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(std::filesystem::exists("build/content/manifest.json"))
            << "tools/content-if-changed builds it";
        player = std::make_unique<Player>(Tables(), "build/content");
    }

    template <class Check>
    static void InEveryLanguage(Check check) {
        for (std::string language : {"KOR", "ENG", "JA", "ZH_CH", "ZH_TW"}) {
            ASSERT_TRUE(engine::Texts::SetLanguage(language)) << language;
            SCOPED_TRACE(language);
            check();
        }
    }

    static std::vector<Row> Rows(const std::string& table) {
        return CsvReader::Read(*engine::Get<engine::Catalogue>().LoadNow(table), table);
    }
    static std::string Where(const Row& row) { return row.Table() + " line " + std::to_string(row.Line()); }

    std::unique_ptr<Player> player;
};

}  // namespace

TEST_F(Wordings, ShowEveryValueThatASkillDescribes) {
    InEveryLanguage([] {
        for (const Row& row : Rows("SkillTable")) {
            std::set<std::string> described, shown;
            for (int i = 0; i < 12; ++i) {
                std::string value = row.Text(engine::Format("desc_value_{0:D2}", i));
                if (!value.empty() && value != "none") described.insert(std::to_string(i));
            }
            const std::string& text = engine::Texts::Find(row.Text("loc_desc"));
            const std::regex place("\\{(\\d+)");
            for (std::sregex_iterator match(text.begin(), text.end(), place), end; match != end; ++match)
                shown.insert((*match)[1]);
            EXPECT_EQ(shown, described) << Where(row) << ": " << text;
        }
    });
}

TEST_F(Wordings, FitTheGoalsThatTheyDescribe) {
    struct Goals {
        const char *table, *type, *text, *value;
    };
    constexpr Goals Described[] = {{"ContentsLockTable", "type", "desc_key", "value"},
                                   {"PortraitTable", "quest_type", "condition_key", "quest_value"},
                                   {"WitchSkinTable", "quest_type", "quest_desc_key", "quest_value"},
                                   {"QuestTable", "type", "desc_key", "goal"},
                                   {"AchievementTable", "type", "desc_key", "goal"},
                                   {"TimeLimitQuestTable", "type", "desc_key", "goal"},
                                   {"EventQuest_SevenDayQuestTable", "type", "desc_key", "goal"},
                                   {"TutorialBasicTable", "quest_type", "desc_key", "quest_value"}};
    constexpr int SomeMonster = 210001;
    auto isWhole = [](const std::string& text) {
        return !text.empty() && text.find('{') == std::string::npos;
    };
    InEveryLanguage([&] {
        for (const Goals& goals : Described)
            for (const Row& row : Rows(goals.table)) {
                std::string key = row.Text(goals.text);
                if (key.empty()) continue;
                auto type = row.Enum<EBehaviour>(goals.type);
                std::string text =
                    kzQuestUtil::GetQuestDesc(type, key, row.Int("key_id"), row.Int(goals.value));
                EXPECT_TRUE(isWhole(text)) << Where(row) << ": " << text;
            }
        for (const Row& row : Rows("UserConditionTable")) {
            std::string text = UserConditionData::Instance()->GetUserConditionDesc(row.Int("id"));
            EXPECT_TRUE(isWhole(text)) << Where(row) << ": " << text;
        }
        for (EBehaviour goal : engine::EnumMembers<EBehaviour>()) {
            std::string key = "Quest/" + engine::EnumName(goal);
            if (engine::Texts::Find(key).empty()) continue;
            std::string text = kzQuestUtil::GetQuestDesc(goal, key, SomeMonster, 1);
            EXPECT_EQ(text.find('{'), std::string::npos) << key << ": " << text;
        }
    });
}

TEST_F(Wordings, StandBehindEveryKeyOfTheCode) {
    auto expectText = [](const std::string& term, const std::string& where) {
        EXPECT_NE(engine::Texts::Find(term), "") << where << ": " << term;
    };
    const std::regex call(
        R"re((?:GetConstString|ConstFormat|Tell|[Rr]efuse)\("([^"]+)"[,)]|"(Screen/\w+)")re");
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        if (file.path().extension() != ".cpp") continue;
        std::string code = *engine::ReadFile(file.path());
        for (std::sregex_iterator match(code.begin(), code.end(), call), end; match != end; ++match)
            expectText((*match)[2].matched ? (*match)[2].str() : "Script/" + (*match)[1].str(), file.path());
    }
    // Keys that the code puts together from names.
    auto expectMembers = [&]<class E>(const std::string& prefix, E last) {
        for (E member : engine::EnumMembers<E>())
            if (member <= last) expectText("Script/" + prefix + engine::EnumName(member), "enumeration");
    };
    expectMembers("STAT_TYPE_", static_cast<EStatType>(static_cast<int>(EStatType::Count) - 1));
    expectMembers("APPLY_TYPE_", EApplyType::Pet_Demon);
    expectMembers("Attr_", EAttr::None);
    expectMembers("Race_", ERace::None);
}

TEST_F(Wordings, OfToursFitTheirSheet) {
    engine::SceneObject& screen = engine::CreateObject("Screen");
    screen.AddComponent<engine::Canvas>();
    auto* words = engine::Instantiate(*engine::Templates::Find("Tour"), &screen)
                      .Find("Sheet/Words")
                      ->GetComponent<engine::Text>();
    InEveryLanguage([&] {
        for (const Row& row : Rows("ContentsTutorialDialogueTable")) {
            words->SetText(engine::Texts::Find(row.Text("loc_desc")));
            engine::Vec2 room = words->GetRect()->Size();
            EXPECT_LE(words->PreferredSize(room.x).y, room.y) << Where(row) << ": " << words->GetText();
        }
    });
}
