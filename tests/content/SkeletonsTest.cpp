#include <gtest/gtest.h>

#include "content/ShippedTable.h"
#include "engine/assets/Catalogue.h"
#include "engine/skeleton/SkeletonData.h"
#include "support/World.h"

using namespace engine;

namespace {

class Skeletons : public testing::Test {
protected:
    SkeletonAsset Find(const std::string& code) { return SkeletonData::Find(code + "_SkeletonData"); }

    // "Idle Skill:CastSkill": animations, with the moment that they must tell.
    void ExpectAnimations(const std::string& code, const std::string& names) {
        SkeletonAsset skeleton = Find(code);
        ASSERT_TRUE(skeleton) << code;
        std::istringstream words(names);
        for (std::string word; words >> word;) {
            size_t colon = word.find(':');
            const SkeletonAnimation* animation = skeleton->FindAnimation(word.substr(0, colon));
            ASSERT_TRUE(animation) << code << " has no animation " << word;
            if (colon == std::string::npos) continue;
            const SkeletonEvent* event = skeleton->FindEvent(word.substr(colon + 1));
            EXPECT_TRUE(std::ranges::count(animation->moments, event, &SkeletonAnimation::Moment::event))
                << code << " tells no " << word;
        }
    }

    World world{"build/content"};
};

}  // namespace

// What is wrong inside a skeleton, a missing picture included, is an error in the log and so fails the test.
TEST_F(Skeletons, AllLoad) {
    for (const std::string& address : Get<Catalogue>().Addresses("skeleton"))
        EXPECT_TRUE(SkeletonData::Find(address)) << address;
}

// Skills and shots leave with a moment of an animation: without it a unit never fights.
TEST_F(Skeletons, CanDoWhatTheFightAsksOfThem) {
    for (const auto& row : Rows("PetTable")) ExpectAnimations(row.Text("code"), "Idle Skill:CastSkill Pose");
    for (const auto& row : Rows("MonsterTable")) {
        std::string code = row.Text("skeleton");
        ExpectAnimations(code, row.IsOne("boss")
                                   ? "Idle Skill Dying Attack:Fire Loop_Start Loop_Idle Loop_Finish"
                                   : "Idle Move Attack:Fire");
        bool isDressed = !row.IsOne("skin") || Find(code)->HasSkin(row.Text("attr"));
        EXPECT_TRUE(isDressed) << code << " has no skin " << row.Text("attr");
    }
    for (const auto& row : Rows("GoldDungeonTable")) ExpectAnimations(row.Text("pot_skeleton_name"), "Idle");
    ExpectAnimations("witch", "Idle Move Skill:CastSkill Die Pose");
}

TEST_F(Skeletons, TheWitchHasAllThatSheWears) {
    SkeletonAsset witch = Find("witch");
    for (const char* slot : {"broom", "Book", "Book_page"}) EXPECT_TRUE(witch->HasSlot(slot)) << slot;
    for (const char* table : {"WitchStepInfoTable", "WitchSkinTable"})
        for (const auto& row : Rows(table)) {
            std::string skin = row.Text("skin_name");
            EXPECT_TRUE(skin.empty() || witch->HasSkin(skin)) << skin;
        }
    // A picture that does not exist is an error in the log.
    auto findPictures = [](const std::string& table, const std::string& atlas,
                           std::initializer_list<const char*> columns) {
        for (const auto& row : Rows(table))
            for (const char* column : columns)
                if (std::string picture = row.Text(column); !picture.empty()) Sprite::Find(atlas + picture);
    };
    findPictures("EquipmentTable", "AtlasWitch/", {"skeleton_img_name", "skeleton_img_sub_name"});
    findPictures("WitchSkinTable", "AtlasWitch/", {"spine_weapon", "spine_book", "spine_book_page"});
    findPictures("WitchSkinTable", "", {"illust_name"});
    findPictures("WitchStepInfoTable", "AtlasCharacterCard/", {"icon_name"});
    for (const auto& row : Rows("WitchSkinTable"))
        Sprite::Find((row.Text("atlas_type") == "Character" ? "AtlasCharacterCard/" : "AtlasItem/") +
                     row.Text("icon_name"));
}
