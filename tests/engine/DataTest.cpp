#include "engine/data/Enum.h"
#include "engine/data/Value.h"

#include <gmock/gmock.h>

using namespace engine;

ENGINE_ENUM(EPlace, None = 0, First, Tenth = 10, Next, Gone = -1)

TEST(Enums, KnowTheirNames) {
    EXPECT_EQ(EnumName(EPlace::Next), "Next");
    EXPECT_EQ(EnumValue<EPlace>("Next"), EPlace(11));
    EXPECT_EQ(EnumValue<EPlace>("next"), std::nullopt);
    EXPECT_EQ(EnumValue<EPlace>("Gone"), EPlace(-1));
    EXPECT_EQ(EnumMembers<EPlace>().size(), 5u);
}

TEST(Values, KeepTheirKindThroughJson) {
    const char* text = R"({"ticks":639028224000000000,"level":12,"half":0.5,"name":"마녀","on":true,"none":null,"list":[1,"1"]})";
    auto value = ParseJson(text);
    ASSERT_TRUE(value);
    EXPECT_EQ((*value)["ticks"].GetKind(), Value::Kind::Long);
    EXPECT_EQ((*value)["level"].GetKind(), Value::Kind::Int);
    EXPECT_EQ(WriteJson(*value), text);
    EXPECT_FALSE(ParseJson("{"));
}

TEST(Values, ReadLeniently) {
    struct Case {
        Value value;
        int whole;
        double number;
        const char* text;
    };
    for (const Case& c : {
             Case{12, 12, 12, "12"},
             Case{" 12 ", 12, 12, " 12 "},
             Case{"1.9", 1, 1.9, "1.9"},
             Case{0.1f, 0, 0.1, "0.1"},
             Case{"many", -5, -5, "many"},
             Case{Value(), -5, -5, ""},
             Case{int64_t(1) << 40, -5, 1099511627776.0, "1099511627776"},
             Case{1e18, -5, 1e18, "1e+18"},
         }) {
        EXPECT_EQ(c.value.AsInt(-5), c.whole);
        EXPECT_EQ(c.value.AsDouble(-5), c.number);
        EXPECT_EQ(c.value.AsText(), c.text);
    }
}

TEST(OrderedMaps, KeepTheOrder) {
    OrderedMap<std::string, int> map{{"b", 1}, {"a", 2}, {"c", 3}};
    map["b"] = 4;
    map.Remove("a");
    map["a"] = 5;
    EXPECT_THAT(map, testing::ElementsAre(testing::Pair("b", 4), testing::Pair("c", 3), testing::Pair("a", 5)));
    EXPECT_EQ(*map.Find("c"), 3);
}
