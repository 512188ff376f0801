#include "engine/text/DateTime.h"

#include <gmock/gmock.h>

#include <cmath>
#include <cstdlib>
#include <limits>

#include "engine/text/Culture.h"

using engine::Culture;
using engine::DateTime;

namespace {

class DateTimes : public testing::Test {
protected:
    void SetUp() override {
        setenv("TZ", "Europe/Berlin", 1);
        tzset();
    }
};

}

TEST_F(DateTimes, RoundTripTextKeepsTheInstantAndTheKind) {
    for (const char* text : {"2025-04-29T08:05:03.1234567Z", "2025-07-01T00:00:00.0000001+02:00",
                             "2024-02-29T23:59:59.9999999+01:00", "0001-01-01T00:00:00.0000000"}) {
        const auto time = DateTime::FromRoundTrip(text);
        ASSERT_TRUE(time) << text;
        EXPECT_EQ(time->RoundTripText(), text);
    }
    EXPECT_EQ(DateTime::FromRoundTrip("2025-04-29T08:05:03.0000000-03:30")->RoundTripText(),
              "2025-04-29T13:35:03.0000000+02:00");
    EXPECT_EQ(DateTime().RoundTripText(), "0001-01-01T00:00:00.0000000");
}

TEST_F(DateTimes, OnlyTheExactFormIsRoundTripText) {
    for (const char* text :
         {"", "2025-04-29", "2025-04-29T08:05:03Z", "2025-02-29T08:05:03.0000000Z",
          "2025-04-29T24:05:03.0000000Z", "2025-04-29T08:05:03.0000000 Z", "29/04/2025 08:05:03.00000000"})
        EXPECT_FALSE(DateTime::FromRoundTrip(text)) << text;
}

TEST_F(DateTimes, DifferentClocksTellTheSameInstant) {
    const auto utc = *DateTime::From({2025, 7, 1, 10, 30, 0}, DateTime::Kind::Utc);
    EXPECT_EQ(utc.ToLocal().Split().hour, 12);
    EXPECT_EQ(utc.ToLocal(), utc);
    EXPECT_EQ(utc.ToLocal().AddSeconds(0.5).SecondsSince(utc), 0.5);
    EXPECT_EQ(DateTime::FromUnix(1751365800).RoundTripText(), utc.RoundTripText());
    EXPECT_EQ(utc.ToLocal().ToUnix(), 1751365800);
}

TEST_F(DateTimes, WhatIsOutsideTheCalendarIsItsFirstOrLastMoment) {
    constexpr double Infinite = std::numeric_limits<double>::infinity();
    EXPECT_EQ(DateTime::FromUnix(-1e300).RoundTripText(), "0001-01-01T00:00:00.0000000Z");
    EXPECT_EQ(DateTime::FromUnix(Infinite).RoundTripText(), "9999-12-31T23:59:59.9999999Z");
    EXPECT_EQ(DateTime::FromUnix(std::nan("")).ToUnix(), 0);
}

TEST_F(DateTimes, Patterns) {
    const auto time = *DateTime::From({2025, 4, 5, 7, 8, 9, 50'000}, DateTime::Kind::Local);
    EXPECT_EQ(time.Format("yyyy-MM-dd HH:mm:ss.fff"), "2025-04-05 07:08:09.005");
    EXPECT_EQ(time.Format("MMMM dd, yyyy"), "April 05, 2025");
}

TEST_F(DateTimes, DatesThatPeopleWriteAreReadByTheirCulture) {
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"en-GB", "29/04/2025 08:05:03", "2025-04-29T08:05:03.0000000"},
        {"en-US", "4/9/2025 8:05:03 PM", "2025-04-09T20:05:03.0000000"},
        {"en-US", "12/31/99 12:05 AM", "1999-12-31T00:05:00.0000000"},
        {"de-DE", "9.4.2025", "2025-04-09T00:00:00.0000000"},
        {"ja-JP", "25/4/9", "2025-04-09T00:00:00.0000000"},
        {"en-US", "2025-04-29 08:05", "2025-04-29T08:05:00.0000000"},
        {"en-US", "2025-04-29T08:05:03.5Z", "2025-04-29T10:05:03.5000000+02:00"},
        {"en-US", "Tue, 29 Apr 2025 08:05:03 GMT", "2025-04-29T10:05:03.0000000+02:00"},
        {"en-US", "April 29, 2025 08:05 +0530", "2025-04-29T04:35:00.0000000+02:00"},
        {"en-US", "29/04/2025", "none"},
        {"en-GB", "yesterday", "none"},
        {"en-GB", "29/04/2025 8", "none"},
        {"en-GB", "99999999999/1/1", "none"},
        {"en-GB", "29/04/2025 08:", "none"},
        {"en-GB", "08:05", "none"},
        {"en-GB", "29/04/2025 08:05 +99999999", "none"},
        {"en-GB", "29/04/2025 08:05 +01:2147483647", "none"},
        {"en-GB", "257/04/2025", "none"},
        {"en-GB", "", "none"},
    };
    for (const auto& [name, text, expected] : cases) {
        const auto culture = std::ranges::find(Culture::All(), name, &Culture::name);
        const auto time = culture->ParseDate(text);
        EXPECT_EQ(time ? time->RoundTripText() : "none", expected) << name << " " << text;
    }
}
