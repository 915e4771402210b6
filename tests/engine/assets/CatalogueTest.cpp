#include <gmock/gmock.h>

#include "engine/assets/Catalogue.h"
#include "engine/core/Files.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Templates.h"
#include "support/World.h"

using namespace engine;

namespace {

// A world with three assets, one of them without its file.
class CatalogueTest : public testing::Test {
protected:
    CatalogueTest() {
        Write("a.csv", "id,type\n1,x");
        Write("Hero.json", R"({"name": "Hero"})");
        Write("manifest.json", R"({"assets": {
            "TableA": {"file": "a.csv", "kind": "table", "label": "csv", "size": 700000},
            "Lost": {"file": "lost.csv", "kind": "table", "label": "wave", "size": 5},
            "Hero": {"file": "Hero.json", "kind": "template", "label": "csv", "size": 300000}}})");
        Restart();
    }
    void Write(const std::string& name, const std::string& text) {
        WriteFileSafely(world.Folder / "content" / name, text);
    }
    void Restart() {
        AppOptions options = world.app->Options();
        options.content = world.Folder / "content";
        world.app.reset();
        world.app = std::make_unique<App>(options);
    }
    template <class T>
    T Finish(Task<T> task) {
        task.Start();
        for (int frame = 0; frame < 100 && !task.IsDone(); ++frame) world.Frame();
        return task.Result();
    }

    World world;
};

}  // namespace

TEST_F(CatalogueTest, MissesGiveNothingAndOneLine) {
    auto& catalogue = Get<Catalogue>();
    EXPECT_EQ(*Finish(catalogue.Load("TableA")), "id,type\n1,x");
    world.ExpectErrors();
    for (const char* address : {"", "Lost", "a.csv", "../content/a.csv"}) {
        world.Errors.clear();
        EXPECT_EQ(Finish(catalogue.Load(address)), nullptr) << address;
        EXPECT_EQ(world.Errors.size(), 1u) << address;
    }
}

TEST_F(CatalogueTest, TemplatesAreFoundByAddress) {
    ASSERT_TRUE(Templates::Find("Hero"));
    EXPECT_EQ(Templates::Find("Hero")->Name, "Hero");
}

TEST_F(CatalogueTest, MissingFilesAreDelivered) {
    std::vector<float> shares;
    auto note = [&](float share) { shares.push_back(share); };
    auto& catalogue = Get<Catalogue>();
    EXPECT_EQ(catalogue.MissingSize("csv"), 0);
    EXPECT_EQ(catalogue.MissingSize("wave"), 5);

    world.ExpectErrors();
    EXPECT_FALSE(Finish(catalogue.Fetch("wave", note)));

    catalogue.Deliver = [](AssetInfo, std::filesystem::path file) -> Task<bool> {
        co_await NextFrame();
        co_return WriteFileSafely(file, "found");
    };
    shares.clear();
    EXPECT_TRUE(Finish(catalogue.Fetch("wave", note)));
    EXPECT_THAT(shares, testing::ElementsAre(1, 1));
    EXPECT_EQ(catalogue.MissingSize("wave"), 0);
    EXPECT_EQ(*Finish(catalogue.Load("Lost")), "found");
}
