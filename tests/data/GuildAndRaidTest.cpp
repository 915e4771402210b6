#include <gtest/gtest.h>

#include "data/profile/Guild.h"
#include "data/profile/Raid.h"
#include "support/World.h"

using namespace Kazven;
using namespace Kazven::Data;

TEST(Guild, LevelFollowsExperience) {
    World w;
    w.Table("TableGuildTemplate",
            "level,exp,membercount,sub_master,a_count,s_count,loc_desc\n1,0,1,1,0,0,x\n2,100,1,1,0,0,x\n3,"
            "300,1,1,0,0,x");
    w.Table("TableGuildEmblem", "index,group,icon\n1,back,frame\n2,mark,symbol");
    w.Table("TableGuildGacha", "id,group,item_id,loc_gachaitem\n1,1,600001,x\n2,1,600003,x");
    w.Table("TableGuildBuff",
            "id,loc_name,position,value,level_value\na,x,2;3,1,0.5\nb,x,0;3,1,0.5\nc,x,,1,0.5");
    w.Table("TableGuildBuffLevelUp", "id,price_id,cost_1\n1,600001,5\n2,705004,5\n3,705010,5");
    GuildInstanceManager& guilds = *GuildInstanceManager::Instance();
    w.Await(guilds.LoadTables());
    for (auto [exp, level, next] : {std::tuple{-1, 0, 1}, {99, 1, 2}, {100, 2, 3}, {1000, 3, 0}}) {
        EXPECT_EQ(guilds.GetGuildLv(exp), level);
        const GuildTemplateData* after = guilds.NextGuildTemplateData(exp);
        EXPECT_EQ(after ? after->GUILD_LEVEL : 0, next);
    }
    EXPECT_EQ(guilds.m_GuildBuffData.At("a").position, (engine::Vec2{1, 2}));
    EXPECT_TRUE(guilds.m_GuildBuffData.At("b").bHide && guilds.m_GuildBuffData.At("c").bHide);
    for (auto [id, cost] : {std::pair{1, 500000}, {2, 500000}, {3, 5}})
        EXPECT_EQ(guilds.m_GuildBuffLevelData.At(id).costList.at(0), cost);

    GuildInstanceData guild;
    guild.ForceAddUser(
        GuildMemberInstanceData::CreateInstanceData(engine::ValueMap{{"ID", "me"}, {"STATUS", 1}}));
    EXPECT_FALSE(guild.m_dicGuildMemberInstanceData.At("me")->HasGuild());
}

TEST(Raid, ReadsBackWhatItWrote) {
    Raid raid;
    raid.RAID_OWNER = "me";
    raid.END_TIME = 639334944000000001;
    raid.LIST_USED_DRAGON = {110208};
    raid.LIST_STAGE_INFO.resize(2);
    raid.LIST_STAGE_INFO[1].LIST_TRY_USER_UUID = {"you"};
    Raid again;
    EXPECT_TRUE(again.Parse(raid.ToDictionary()));
    EXPECT_EQ(engine::WriteJson(again.ToDictionary()), engine::WriteJson(raid.ToDictionary()));
    EXPECT_EQ(again.END_TIME, raid.END_TIME);
}
