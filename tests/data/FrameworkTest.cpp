#include <gmock/gmock.h>

#include "data/framework/CsvReader.h"
#include "data/framework/KazvenData.h"
#include "data/framework/ResHelper.h"
#include "data/framework/Reward.h"
#include "engine/core/Files.h"
#include "engine/templates/Templates.h"
#include "support/World.h"

using namespace Kazven;
using namespace Kazven::Data;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// "[1][abc']|[2][0.5f]": a row after the other, texts and real numbers marked.
std::string Shown(const std::vector<Row>& rows, const std::vector<std::string>& columns) {
    std::string text;
    for (const Row& row : rows) {
        text += text.empty() ? "" : "|";
        for (const auto& column : columns)
            if (const engine::Value* cell = row.Cell(column))
                text += "[" + cell->AsText() +
                        (cell->IsNumber() && !cell->IsWhole() ? "f"
                         : cell->IsText()                     ? "'"
                                                              : "") +
                        "]";
    }
    return text;
}

}  // namespace

TEST(CsvReader, ReadsRowsOfTypedCells) {
    for (auto [content, rows] : {
             std::pair{"id,name\n1,abc", "[1][abc']"},
             {"id,name", ""},
             {"", ""},
             {"\xEF\xBB\xBFid,name\r\n1,a\r2,b\n\r3,c\n\n4,d\n", "[1][a']|[2][b']|[3][c']|[4][d']"},
             {"id,name\n,lost\n5,kept", "[5][kept']"},
             {"id,name\n1.5,-3\n3e9,2147483648\n+7, 12 ", "[1.5f][-3]|[3000000000f][2147483648f]|[7][12]"},
             {"id,name\n1,1e3\n2,nan\n3,1-2", "[1][1000f]|[2][nan']|[3][1-2']"},
             {"id,name\n1,\"x, y\"\n2,\"1,000\"", "[1][x, y']|[2][1000f]"},
             {"id,name\n1,a\\nb\n2,c\\d\\", "[1][a\nb']|[2][cd']"},
             {"id,name\n1\n2,b,surplus", "[1]|[2][b']"},
             {"id,name,name\n1,first,last", "[1][last']"},
             {"id,name\n1,", "[1][']"},
         })
        EXPECT_EQ(Shown(CsvReader::Read(content, "T"), {"id", "name"}), rows) << content;
}

TEST(CsvReader, RowsReadLenientlyOrNameTheFaultyCell) {
    std::vector<Row> rows = CsvReader::Read(
        "id,rate,goods,on,when\n7,0.5,600001;5;10,TRUE,\nx,y,600001;,maybe,today", "PetTable");
    const Row &good = rows[0], &bad = rows[1];
    EXPECT_EQ(good.NeedInt("id"), 7);
    EXPECT_TRUE(good.NeedBool("on"));
    EXPECT_EQ(good.Date("when"), std::nullopt);
    EXPECT_EQ(good.GetReward("none").id, 0);
    EXPECT_EQ(good.Int("none", 3), 3);
    EXPECT_EQ(bad.Int("id"), 0);
    EXPECT_EQ(bad.Enum<EDataType>("id"), EDataType::None);

    auto fault = [](auto read) -> std::string {
        try {
            read();
        } catch (const TableError& error) {
            return error.what();
        }
        return "nothing";
    };
    EXPECT_THAT(fault([&] { bad.NeedInt("id"); }), HasSubstr("PetTable line 3, id"));
    EXPECT_THAT(fault([&] { good.NeedInt("rate"); }), HasSubstr("rate"));
    EXPECT_THAT(fault([&] { bad.NeedBool("on"); }), HasSubstr("maybe"));
    EXPECT_THAT(fault([&] { bad.Date("when"); }), HasSubstr("today"));
    EXPECT_THAT(fault([&] { bad.GetReward("goods"); }), HasSubstr("600001;"));
    EXPECT_THAT(fault([&] { good.Need({"id", "none"}); }), HasSubstr("none"));
}

TEST(CsvReader, AMissingTableFailsItsLoader) {
    World w;
    w.ExpectErrors();
    w.Table("Here", "id\n1");
    auto here = CsvReader::LoadTable("Here"), missing = CsvReader::LoadTable("Missing");
    here.Start();
    missing.Start();
    w.Run(0.1);
    EXPECT_EQ(here.Result().size(), 1u);
    EXPECT_THROW(missing.Result(), TableError);
}

TEST(Assets, OfALabelComeWholeOrNotAtAll) {
    World w;
    w.ExpectErrors();
    engine::AppOptions options = w.app->Options();
    options.content = w.Folder / "content";
    engine::WriteFileSafely(options.content / "a.json", "a");
    engine::WriteFileSafely(options.content / "manifest.json", R"({"assets": {
        "One": {"file": "a.json", "label": "wave"},
        "Two": {"file": "a.json", "label": "wave"},
        "Three": {"file": "a.json", "label": "event"},
        "Lost": {"file": "lost.json", "label": "event"}}})");
    w.app.reset();
    w.app = std::make_unique<engine::App>(options);
    for (auto [label, count] : {std::pair{"wave", 2u}, {"event", 0u}, {"none", 0u}}) {
        auto assets = AssetCatalogManager::GetAssetsWithLabelAsync(label);
        assets.Start();
        w.Run(0.1);
        EXPECT_EQ(assets.Result().size(), count) << label;
    }
}

TEST(Assets, NothingIsMadeForAParentThatIsGone) {
    World w;
    engine::Templates::Parse("Card", "{}");
    engine::SceneObject& screen = engine::CreateObject("Screen");
    auto card = AssetCatalogManager::InstantiateAsync("Card", screen);
    auto late = AssetCatalogManager::InstantiateAsync("Card", screen);
    card.Start();
    w.Frame();
    EXPECT_TRUE(card.Result());
    late.Start();
    engine::Destroy(screen);
    w.Frame();
    EXPECT_FALSE(late.Result());
}

TEST(Reward, ReadsCells) {
    struct Case {
        const char* cell;
        int id;
        double count, min, max;
        ERewardMinMaxType type;
    };
    for (const Case& c : {Case{"600001;100", 600001, 100, 0, 0, ERewardMinMaxType::NONE},
                          Case{"600003;5;10;7", 600003, 5, 5, 10, ERewardMinMaxType::USE_MIN_MAX},
                          Case{"", 0, 0, 0, 0, ERewardMinMaxType::NONE}}) {
        Reward reward{std::string_view(c.cell)};
        EXPECT_EQ(
            std::tuple(reward.id, reward.count, reward.min_count, reward.max_count, reward.min_max_type),
            std::tuple(c.id, c.count, c.min, c.max, c.type))
            << c.cell;
    }
    for (const char* cell : {"600001", "600001;", ";5", "gold;5", "600001;5;", "600001;nan"})
        EXPECT_THROW(Reward{std::string_view(cell)}, std::invalid_argument) << cell;
    EXPECT_EQ(Reward(Reward("600003;5;10").ToDictionary()), Reward(600003, 5));
}

namespace {

struct Note final : BaseServerData {
    Note(std::string uid, int text = 0, EDataType type = EDataType::Item)
        : uid(std::move(uid)), text(text), type(type) {}
    std::string UID() const override { return uid; }
    EDataType DataType() const override { return type; }

    std::string uid;
    int text;
    EDataType type;

protected:
    void ToDictionary_Child(engine::ValueMap& dic) const override { dic.Set("text", text); }
    void Parse_Child(const engine::ValueMap& dic) override { text = dic.At("text").AsInt(); }
};

class NotesData : public KazvenData<NotesData> {
public:
    engine::Task<> InitializeAsync() override { co_return; }
    void LoadDataFromServer(EDataType, const std::string&, const engine::Value&) override {}

    // What a save would send, in order.
    std::string Sent() const {
        std::string sent;
        for (const auto& [type, records] : Modifiyer_Dic)
            for (const auto& record : records)
                sent +=
                    "+" + record->UID() + std::to_string(std::static_pointer_cast<Note>(record)->text) + " ";
        for (const auto& [type, records] : Remove_Dic)
            for (const auto& record : records) sent += "-" + record->UID() + " ";
        return sent;
    }
};

}  // namespace

TEST(KazvenData, AKeyIsMarkedOneWayAtATime) {
    auto a1 = std::make_shared<Note>("a", 1), a2 = std::make_shared<Note>("a", 2),
         b = std::make_shared<Note>("b");
    auto unsaved = std::make_shared<Note>("c", 0, EDataType::None);
    using Calls = std::function<void(NotesData&)>;
    for (auto [calls, sent] : std::vector<std::pair<Calls, std::string>>{
             {[&](auto& d) { d.SaveData(a1), d.SaveData(b), d.SaveData(a1); }, "+b0 +a1 "},
             {[&](auto& d) { d.SaveData(a1), d.SaveData(a2); }, "+a1 +a2 "},
             {[&](auto& d) { d.SaveData(a1), d.SaveData(a2), d.SaveData(a1); }, "+a2 +a1 "},
             {[&](auto& d) { d.SaveData(a1), d.SaveData(b), d.RemoveData(a2); }, "+b0 -a "},
             {[&](auto& d) { d.RemoveData(a1), d.SaveData(a2); }, "+a2 "},
             {[&](auto& d) { d.SaveData(unsaved), d.RemoveData(unsaved); }, ""},
             {[&](auto& d) { d.SaveData(a1), d.RemoveData(b), d.ClearFresh(); }, ""},
         }) {
        World w;
        NotesData& data = *NotesData::Instance();
        calls(data);
        EXPECT_EQ(data.Sent(), sent);
    }
}

TEST(KazvenData, CopiedMarksAreTheirOwn) {
    auto a = std::make_shared<Note>("a"), b = std::make_shared<Note>("b");
    RecordSet marks;
    marks.Add(a), marks.Add(b);
    RecordSet copy = marks;
    marks = {};
    copy.RemoveKey("a"), copy.Add(b);
    EXPECT_EQ(copy.Size(), 1u);
}

TEST(KazvenData, AKeyPassesOnWhenItsManagerHasEnded) {
    World w;
    auto& managers = *InstanceDataManager::Instance();
    NotesData* first = NotesData::Instance();
    managers.TryAddManager(*first, "Notes");
    engine::Destroy(first->Owner());
    w.Frame();
    managers.TryAddManager(*NotesData::Instance(), "Notes");
    EXPECT_EQ(managers.Find("Notes"), NotesData::Instance());
}

TEST(KazvenData, MarksOfAFailedSaveComeBackUnlessMarkedAnew) {
    World w;
    NotesData& data = *NotesData::Instance();
    auto a = std::make_shared<Note>("a", 1), b = std::make_shared<Note>("b"), c = std::make_shared<Note>("c"),
         d = std::make_shared<Note>("d");
    data.SaveData(a), data.SaveData(b), data.RemoveData(c), data.RemoveData(d);
    RecordMarks unwritten = data.Modifiyer_Dic, undeleted = data.Remove_Dic;
    data.ClearFresh();

    data.RemoveData(b), data.SaveData(std::make_shared<Note>("c", 9));
    data.ReturnMarks(unwritten, undeleted);
    EXPECT_EQ(data.Sent(), "+c9 +a1 -b -d ");
}

TEST(InstanceDataManager, ForgetsManagersThatAreGone) {
    World w;
    auto& first = engine::CreateObject("1").AddComponent<NotesData>();
    InstanceDataManager registry;
    registry.TryAddManager(first, "notes");
    EXPECT_EQ(registry.Find("notes"), &first);
    engine::Destroy(first);
    EXPECT_EQ(registry.Find("notes"), nullptr);
    EXPECT_TRUE(registry.Managers().empty());
}
