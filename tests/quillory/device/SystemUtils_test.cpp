#include "quillory/base/device/SystemUtils.h"

#include <gmock/gmock.h>

#include <cmath>
#include <limits>

#include "engine/text/Culture.h"
#include "quillory/base/device/MathUtils.h"
#include "quillory/base/device/TimeUtils.h"

using engine::DateTime;
using namespace Quillory;

TEST(SystemUtils, ReadsVersions) {
    const std::pair<const char*, int> cases[] = {{"1.2.3", 1002003},   {"2.10.0", 2010000},
                                                 {"3000000", 3000000}, {"1.2", 0},
                                                 {"1.2.3.4", 0},       {"1000000", 0}};
    for (const auto& [text, code] : cases)
        EXPECT_EQ(SystemUtils::ConvertVersionStringToCode(text), code) << text;
    EXPECT_THROW(SystemUtils::ConvertVersionStringToCode("1.x.3"), std::invalid_argument);
    EXPECT_EQ(SystemUtils::ConvertVersionCodeToString(1002003), "1_2_3");
    EXPECT_GT(SystemUtils::GetVersionCode(), 0);
}

TEST(SystemUtils, KnowsTheAppByItsIdentifier) {
    EXPECT_EQ(SystemUtils::GetBundleID("air.com.example"), "com.example");
    EXPECT_TRUE(SystemUtils::IsBundleIdValid());
}

TEST(SystemUtils, ReadsDatesOfAnyDevice) {
    const DateTime fallback = DateTime::FromUnix(0);
    engine::Culture::SetCurrent("en-US");
    EXPECT_EQ(SystemUtils::DateTimeParse("4/29/2025 08:05:03", fallback).Format("yyyy-MM-dd HH:mm"),
              "2025-04-29 08:05");
    EXPECT_EQ(SystemUtils::DateTimeParse("29.4.2025 08:05:03", fallback).Format("yyyy-MM-dd HH:mm"),
              "2025-04-29 08:05");
    EXPECT_EQ(SystemUtils::DateTimeParse("no date", fallback), fallback);
}

TEST(SystemUtils, ADateFarAheadWasWrittenTheOtherWayRound) {
    const DateTime fallback = DateTime::FromUnix(0);
    const auto on = [](int year, int month, int day) {
        return *DateTime::From({year, month, day}, DateTime::Kind::Local);
    };
    const int nextYear = DateTime::Now().Split().year + 1;
    const DateTime soon = DateTime::Now().AddSeconds(3 * 86400);
    EXPECT_EQ(SystemUtils::GetValidatedDate(soon, fallback), soon);
    EXPECT_EQ(SystemUtils::GetValidatedDate(on(nextYear, 11, 12), fallback), fallback);
    EXPECT_EQ(SystemUtils::GetValidatedDate(on(nextYear, 1, 31), fallback), fallback)
        << "there is no month 31";
}

TEST(MathUtils, ReadsNumbersOfAnyDevice) {
    engine::Culture::SetCurrent("en-US");
    const std::pair<const char*, double> cases[] = {
        {"1,5", 1.5},        {"1.5", 1.5},  {" -2 ", -2}, {"1,234.5", 1234.5},
        {"1.234,5", 1234.5}, {"1e3", 1000}, {"", -1},     {"1.2,3,4.5,", -1}};
    for (const auto& [text, number] : cases) {
        EXPECT_EQ(MathUtils::ParseDouble(text, -1), number) << text;
        EXPECT_EQ(MathUtils::ParseFloat(text, -1), static_cast<float>(number)) << text;
    }
    EXPECT_EQ(MathUtils::ParseFloat("NaN", 7), 7);
    EXPECT_TRUE(std::isnan(MathUtils::ParseDouble("NaN", 7)));
    EXPECT_EQ(MathUtils::ParseFloat("Infinity", 7), std::numeric_limits<float>::infinity());
}

TEST(TimeUtils, KnowsTheRateOfAnyFrame) {
    for (const auto& [seconds, rate] : {std::pair{1 / 60.0f, 60}, {0.4f, 2}, {2.0f, 0}, {0.0f, 0}})
        EXPECT_EQ(TimeUtils::FramesPerSecond(seconds), rate) << seconds;
    EXPECT_EQ(TimeUtils::FramesPerSecond(1e-30f), std::numeric_limits<int>::max());
}
