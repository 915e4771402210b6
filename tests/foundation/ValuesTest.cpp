#include <gmock/gmock.h>

#include "engine/data/Texts.h"
#include "foundation/Combination.h"
#include "foundation/ContainerExtension.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZMath.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "foundation/PriorityQueue.h"
#include "foundation/SlangFilter.h"
#include "foundation/enums/EContents.h"
#include "support/World.h"

using namespace Kazven;
using engine::DateTime;
using engine::Random;
using engine::TimeSpan;
using engine::Value;
using testing::ElementsAre;

TEST(KZUtils, ReadsWhatIsHeldByTargetType) {
    struct Case {
        Value held;
        int32_t toInt;
        int64_t toLong;
        double toDouble;
    };
    constexpr int Default = -7;
    for (const Case& c : {
             Case{{}, Default, Default, Default},
             Case{"12a", 0, 0, 0},
             Case{" 1,234.5 ", 0, 0, 1234.5},
             Case{2.5, 2, 2, 2.5},
             Case{3.5f, 4, 4, 3.5},
             Case{3e9, Default, 3000000000, 3e9},
             Case{int64_t(1) << 62, Default, int64_t(1) << 62, 4611686018427387904.0},
             Case{1e19, Default, Default, 1e19},
             Case{"Infinity", 0, 0, HUGE_VAL},  // a count that grew that far comes back
             Case{"nan", 0, 0, 0},
             Case{"+-5", 0, 0, 0},
             Case{true, Default, Default, Default},
         }) {
        EXPECT_EQ(KZUtils::GetIntFromObject(c.held, Default), c.toInt) << c.held.AsText();
        EXPECT_EQ(KZUtils::GetLongFromObject(c.held, Default), c.toLong) << c.held.AsText();
        EXPECT_EQ(KZUtils::GetDoubleFromObject(c.held, Default), c.toDouble) << c.held.AsText();
    }
}

TEST(KZUtils, DrawsByWeight) {
    const float weights[] = {0.5f, 0.4f, 0.08f, 0.02f};
    for (auto [draw, index] : {std::pair{0.2, 0}, {0.95, 2}, {0.99, 3}, {1.0, 0}}) {
        Random::Script({draw});
        EXPECT_EQ(KZUtils::GetRandomIdx(weights), index) << draw;
    }
}

TEST(KZUtils, ShowsNumbersInThreeDigits) {
    struct Case {
        BigReal value;
        const char* text;
    };
    for (const Case& c : {
             Case{0, "0"},
             Case{0.5, "0.50"},
             Case{12.5, "12.5"},
             Case{999, "999"},
             Case{1000, "1a"},
             Case{999999, "1000a"},
             Case{1234567, "1.23b"},
             Case{12345678, "12.3b"},
             Case{123456789, "123b"},
             Case{-1500, "-1.5a"},
             Case{{1, 78}, "1z"},
             Case{{1, 81}, "1aa"},
             Case{{1, 400}, "10ec"},
         })
        EXPECT_EQ(KZUtils::ConvertDoubleToDisplay(c.value), c.text);
    for (auto [text, value] : {std::pair{"1.5b", 1.5e6}, {"250", 250.0}, {"", 0.0}, {"12aa", 12e81}})
        EXPECT_DOUBLE_EQ(KZUtils::ConvertStringToDouble(text), value);
    EXPECT_THROW(KZUtils::ConvertStringToDouble("?"), std::invalid_argument);

    EXPECT_EQ(KZUtils::ConvertStatToDisplay(EStatType::Cri, 0.25), "25%");
    EXPECT_EQ(KZUtils::ConvertStatToDisplay(EStatType::AtkMulty, 1.5), "x1.5");
    EXPECT_EQ(KZUtils::ConvertItemCountToDisplay(600003, 12345), "12345");
    EXPECT_EQ(KZUtils::ConvertItemCountToDisplay(600001, 12345), "12.3a");
    EXPECT_EQ(BigNumber::KMBMaker(1500.0, true), "1.5K");
    EXPECT_EQ(BigNumber::KMBMaker(999.0, true), "999.0");
}

TEST(KZUtils, ReadsTimesAndDates) {
    EXPECT_EQ(KZUtils::StringTimeToTicks("1:30"), 54'000'000'000);
    EXPECT_EQ(KZUtils::StringTimeToTicks("1:30:00"), 0);
    EXPECT_EQ(KZUtils::StringDateToTicks("2024-1-1"), DateTime::Of(2024, 1, 1)->ticks);
    EXPECT_EQ(KZUtils::StringDateToTicks("2024-01"), 0);
    EXPECT_THROW(KZUtils::StringDateToTicks("2024-2-30"), std::invalid_argument);
}

TEST(KZLocalization, MissingTextsShowTheirTerm) {
    World world;
    engine::Texts::Set("Script/HELLO", "{0} 안녕");
    engine::Texts::Set("Item/Gold", "골드");
    EXPECT_EQ(KZLocalization::GetConstString("HELLO"), "{0} 안녕");
    EXPECT_EQ(KZLocalization::GetConstString("BYE"), "Script/BYE");
    EXPECT_EQ(KZLocalization::GetConstString(""), "");
    EXPECT_EQ(KZLocalization::Get("Item/Gold"), "골드");
    EXPECT_EQ(KZLocalization::Get("Item/Silver"), "Item/Silver");
    EXPECT_EQ(KZLocalization::Get("HELLO"), "HELLO");
    engine::Texts::Set("Item/Blank", "");
    EXPECT_EQ(KZLocalization::Get("Item/Blank"), "Item/Blank");
    engine::Texts::Set("BARE", "a text without a category");
    EXPECT_EQ(KZLocalization::Get("BARE"), "BARE");
    EXPECT_EQ(KZLocalization::ConstFormat("HELLO", "마녀"), "마녀 안녕");
    EXPECT_EQ(KZLocalization::ConstFormat("HELLO"), "{0} 안녕");
}

TEST(EnumHelper, UnknownTextsBecomeTheirFallback) {
    EXPECT_EQ(EnumHelper::ConvertStringToAttr("FIRE"), EAttr::Fire);
    EXPECT_EQ(EnumHelper::ConvertStringToAttr(""), EAttr::None);
    EXPECT_EQ(EnumHelper::ConvertStringToRace("robot"), ERace::Spirit);
    EXPECT_EQ(EnumHelper::ConvertStringToEnum<ERank>("L"), ERank::L);
    EXPECT_EQ(EnumHelper::ConvertStringToEnum<ERank>("l"), ERank::R);
    EXPECT_EQ(EnumHelper::ConvertStringToEnum<ERank>("3"), ERank::L);
    EXPECT_THROW(EnumHelper::ConvertStringToSkillType("magic"), std::invalid_argument);
    EXPECT_EQ(EnumHelper::ToStatType(EStat::CriDmg), EStatType::CriDmg);
}

TEST(Spans, UseTheLargestUnits) {
    World world;
    for (auto [key, text] : {std::pair{"Day_Loc_n", "{0:%d}일"},
                             {"Hour_Loc_n", "{0:%h}시간"},
                             {"Minute_Loc_n", "{0:%m}분"},
                             {"Second_Loc_n", "{0:%s}초"}})
        engine::Texts::Set(std::string("Script/") + key, text);
    EXPECT_EQ(OtherExtension::ToLocalString(TimeSpan::Of(1, 0, 0, 5)), "1일 0시간 0분 5초");
    EXPECT_EQ(OtherExtension::ToLocalString(TimeSpan::Of(0, 0, 3, 0)), "3분 0초");
    EXPECT_EQ(OtherExtension::ToLocalStringShort(TimeSpan::Of(2, 5, 30, 0)), "2일 5시간");
    EXPECT_EQ(OtherExtension::ToLocalStringTime(TimeSpan::Of(0, 1, 2, 3)), "01:02:03");
    EXPECT_EQ(OtherExtension::ToLocalStringTime(TimeSpan::Of(0, 0, 0, 59)), "59");
}

TEST(Dates, ThingsStartAgain) {
    auto at = [](const char* text) { return *DateTime::Parse(text); };
    EXPECT_EQ(OtherExtension::StartOfNextWeek(at("2026-12-27 23:59:00")), at("2026-12-28"));  // a Sunday
    EXPECT_EQ(OtherExtension::StartOfNextWeek(at("2026-12-28")), at("2027-01-04"));
    EXPECT_EQ(OtherExtension::StartOfNextMonth(at("2026-01-31")), at("2026-02-01"));
    EXPECT_EQ(OtherExtension::StartOfNextMonth(at("2026-12-15 10:00:00")), at("2027-01-01"));
}

TEST(SlangFilter, TheLongestWordWins) {
    ChatFilter::SlangFilter filter;
    for (const char* word : {"AB", "ABC", "AA", "바보", ""}) filter.AddSlang(word);
    struct Case {
        const char *text, *masked;
    };
    for (const Case& c : {Case{"xabcx", "x♡♡♡x"}, Case{"xabx", "x♡♡x"}, Case{"aaa", "♡♡a"},
                          Case{"이 바보야", "이 ♡♡야"}, Case{"hello", "hello"}, Case{"", ""}}) {
        std::string masked;
        EXPECT_EQ(filter.Filter(c.text, masked), std::string(c.text) != c.masked);
        EXPECT_EQ(masked, c.masked);
    }
}

TEST(Utilities, CountAndChoose) {
    Utils::Combination<char> pairs({'a', 'b', 'c', 'd'}, 2);
    std::vector<std::string> all;
    while (auto pair = pairs.Successor()) all.emplace_back(pair->begin(), pair->end());
    EXPECT_THAT(all, ElementsAre("ab", "ac", "bc", "ad", "bd", "cd"));
    EXPECT_FALSE(Utils::Combination<int>({1}, 2).Successor());

    engine::OrderedMap<int, int32_t> totals{{1, 100}, {2, INT32_MAX}};
    ContainerExtension::TryAppend(totals, 1, 5);
    ContainerExtension::TryAppend(totals, 2, -5);
    ContainerExtension::TryAppend(totals, 3, 7);
    EXPECT_THAT(totals, ElementsAre(testing::Pair(1, 105), testing::Pair(2, INT32_MAX), testing::Pair(3, 7)));
}

TEST(PriorityQueue, EqualItemsLeaveInAFixedOrder) {
    struct Item {
        float key;
        char name;
        int CompareTo(const Item& other) const { return Kazven::CompareTo(key, other.key); }
    };
    constexpr float NoNumber = std::numeric_limits<float>::quiet_NaN();
    struct Case {
        std::vector<float> keys;
        const char* order;
    };
    for (const Case& c : {Case{{5, 3, 8, 1}, "DBAC"}, Case{{1, 1, 0}, "CBA"}, Case{{1, 1, 1, 1}, "ACBD"},
                          Case{{1, 1, 1, 1, 1}, "ACEBD"}, Case{{0, -1, NoNumber}, "CBA"}}) {
        Utils::PriorityQueue<Item> queue;
        char name = 'A';
        for (float key : c.keys) queue.Push({key, name++});
        std::string order;
        while (!queue.Empty()) order += queue.Pop().name;
        EXPECT_EQ(order, c.order);
        EXPECT_THROW(queue.Pop(), std::out_of_range);
    }
}

TEST(KZMath, AnglesCurvesAndDigits) {
    EXPECT_FLOAT_EQ(KZMath::CalculateAngle({}, {0, 5}), 0);
    EXPECT_FLOAT_EQ(KZMath::CalculateAngle({}, {-1, 0}), 90);
    EXPECT_FLOAT_EQ(KZMath::CalculateAngle({}, {1, 0}), 270);
    EXPECT_EQ(KZMath::Bezier2({0, 0}, {1, 1}, {2, 0}, 1.5f), (engine::Vec2{2, 0}));
    EXPECT_EQ(KZMath::GetIntegerGap(2.9f, 1.1f), 1);
    EXPECT_EQ(KZMath::GetIntegerGap(2.1f, 1.9f), 1);
    EXPECT_EQ(KZMath::GetDigitCount(99'999'999), 8);
    EXPECT_THAT(KZMath::GetDigit(405), ElementsAre(5, 0, 400));
}
