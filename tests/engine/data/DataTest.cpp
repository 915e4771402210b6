#include <gmock/gmock.h>

#include "engine/data/Enum.h"
#include "engine/data/Format.h"
#include "engine/data/Value.h"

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
    const char* text =
        R"({"ticks":639028224000000000,"level":12,"half":0.5,"name":"마녀","on":true,"none":null,"list":[1,"1"]})";
    auto value = ParseJson(text);
    ASSERT_TRUE(value);
    EXPECT_EQ((*value)["ticks"].GetKind(), Value::Kind::Long);
    EXPECT_EQ((*value)["level"].GetKind(), Value::Kind::Int);
    EXPECT_EQ(WriteJson(*value), text);
    EXPECT_FALSE(ParseJson("{"));
    std::string deep(100'000, '['), error;
    EXPECT_FALSE(ParseJson(deep + std::string(deep.size(), ']'), &error));
    EXPECT_EQ(error, "nested too deeply");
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
             Case{1e18, -5, 1e18, "1E+18"},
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
    EXPECT_THAT(map,
                testing::ElementsAre(testing::Pair("b", 4), testing::Pair("c", 3), testing::Pair("a", 5)));
    EXPECT_EQ(*map.Find("c"), 3);
}

TEST(Formats, WriteNumbersTheKoreanWay) {
    struct Case {
        const char* format;
        FormatArgument argument;
        const char* text;
    };
    for (const Case& c : {
             Case{"{0}개", 3, "3개"},
             Case{"{0}", 0.1f, "0.1"},
             Case{"{0:F2}", 2.005, "2.00"},  // just below the half
             Case{"{0:F0}", 2.5, "3"},
             Case{"{0:F1}", 9.96, "10.0"},
             Case{"{0:N0}", 1234567, "1,234,567"},
             Case{"{0:N2}", -1234.5, "-1,234.50"},
             Case{"{0:P0}", 0.125f, "13%"},
             Case{"{0:P2}", 0.125, "12.50%"},
             Case{"{0:D4}", 7, "0007"},
             Case{"{0:x}", int64_t(-2), "fffffffffffffffe"},
             Case{"{0:#,#0}", 1000.4, "1,000"},
             Case{"{0:#,#0}", 5, "5"},
             Case{"{0:#,##0.##}", 0.5, "0.5"},
             Case{"{0:0.####%}", 0.00125f, "0.125%"},
             Case{"{0:%d}일 {0:hh}:{0:mm}", TimeSpan::Of(3, 4, 5, 6), "3일 04:05"},
             Case{"{0:yyyy-MM-dd}", *DateTime::Of(2026, 12, 22), "2026-12-22"},
             Case{"{0:tt h:mm}", *DateTime::Of(2026, 12, 22, 12, 5), "오후 12:05"},
             Case{"{{0}} {0} {1}", "a", "{0} a {1}"},
             Case{"{0}", true, "True"},
         })
        EXPECT_EQ(FormatText(c.format, {&c.argument, 1}), c.text) << c.format;
}

TEST(Dates, CalendarArithmetic) {
    EXPECT_EQ(DateTime::Of(2026, 1, 1)->ticks, 639028224000000000 - 0);
    EXPECT_EQ(DateTime::FromUnixSeconds(0), *DateTime::Of(1970, 1, 1));
    EXPECT_EQ(DateTime::Parse("2026-1-31")->AddMonths(1).ToText(), "2026-02-28 00:00:00");
    EXPECT_EQ(DateTime::Parse("2024-02-29 23:59:59")->AddDays(1).ToText(), "2024-03-01 23:59:59");
    EXPECT_EQ(DateTime::Of(2026, 12, 22)->DayOfWeek(), 2);
    for (const char* wrong :
         {"", "2026-13-01", "2026-02-30", "2026-01-01 24:00:00", "2026-01-01 12", "2026/01/01"})
        EXPECT_FALSE(DateTime::Parse(wrong)) << wrong;
}
