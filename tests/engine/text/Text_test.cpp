#include <gmock/gmock.h>

#include "engine/text/Culture.h"
#include "engine/text/Numbers.h"
#include "engine/text/Placeholders.h"
#include "engine/text/Uri.h"
#include "engine/text/Utf8.h"

using namespace engine;

TEST(Numbers, Formats) {
    EXPECT_EQ(NumberText(2.5, Decimals::UpTo(2)), "2.5");
    EXPECT_EQ(NumberText(2, Decimals::UpTo(2)), "2");
    EXPECT_EQ(NumberText(100, Decimals::UpTo(0)), "100");
    EXPECT_EQ(NumberText(0.125, Decimals::UpTo(2)), "0.12");
    EXPECT_EQ(NumberText(-0.001, Decimals::UpTo(2)), "0");
    EXPECT_EQ(NumberText(0.5, {0, 2, false}), ".5");
    EXPECT_EQ(NumberText(-0.5, {0, 2, false}), "-.5");
    EXPECT_EQ(NumberText(10.5, {0, 2, false}), "10.5");
    EXPECT_EQ(NumberText(3, Decimals::Exactly(2)), "3.00");
    EXPECT_EQ(NumberText(0.1 + 0.2, Decimals::UpTo(10)), "0.3");
    EXPECT_EQ(NumberText(1e300, Decimals::UpTo(10)).size(), 301u);
    EXPECT_EQ(PercentText(0.125, 2), "12.50%");
    EXPECT_EQ(RoundToEven(12.5, 0), 12);
    EXPECT_EQ(RoundToEven(0.375, 2), 0.38);
}

TEST(Numbers, EachCultureReadsAndWritesItsOwn) {
    const auto culture = [](std::string_view name) {
        return *std::ranges::find(Culture::All(), name, &Culture::name);
    };
    EXPECT_EQ(NumberText(1234.5, culture("de-DE")), "1234,5");
    EXPECT_EQ(culture("de-DE").ParseNumber("1.234,5"), 1234.5);
    EXPECT_EQ(culture("en-US").ParseNumber("1.234,5"), std::nullopt);
    EXPECT_EQ(culture("fr-FR").ParseNumber("1\u202F234\u00A0567,5"), 1234567.5);
    EXPECT_EQ(culture("de-CH").ParseNumber("1’234.5"), 1234.5);
}

TEST(Numbers, AnyStyleIsRead) {
    const std::pair<const char*, std::optional<double>> cases[] = {
        {" 1.5 ", 1.5},  {"-1.5e3", -1500}, {"+.5", 0.5}, {"5-", -5},    {"(5)", -5},
        {"1,234", 1234}, {"1.", 1},         {"", {}},     {".", {}},     {"1.2.3", {}},
        {"--1", {}},     {"1e", {}},        {"12a", {}},  {"1e999", {}}, {"-Infinity", -INFINITY}};
    for (const auto& [text, number] : cases)
        EXPECT_EQ(Culture::Invariant().ParseNumber(text), number) << text;
    EXPECT_TRUE(std::isnan(*Culture::Invariant().ParseNumber("NaN")));
}

TEST(Utf8, LengthsAreThoseOfUtf16AndNoCharacterIsCut) {
    EXPECT_EQ(Utf16Length("aä关😀"), 5u);
    EXPECT_EQ(CutUtf16("aä关😀!", 4), "aä关");
    EXPECT_EQ(CutUtf16("aä关😀!", 5), "aä关😀");
    EXPECT_EQ(CutUtf16("ab", 9), "ab");
    for (const char* broken : {"\xC3", "\xC0\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\x80", "\xE2\x82"})
        EXPECT_FALSE(IsUtf8(broken));
}

TEST(Uri, DataIsEscapedAndComesBack) {
    EXPECT_EQ(EscapeUriData("a+b c/ä?-_.~"), "a%2Bb%20c%2F%C3%A4%3F-_.~");
    EXPECT_EQ(UnescapeUriData("a%2Bb+c%20%C3%A4"), "a+b+c ä");
    EXPECT_EQ(UnescapeUriData("100% %zz %E4 %4"), "100% %zz %E4 %4");
}

TEST(Names, AreSortedAsPeopleSortThem) {
    std::vector<std::string> names = {"zoe",    "Émile", "emil",  "Ämter", "Amsel",
                                      "item 2", "Emil",  "émile", "amt"};
    std::ranges::sort(names, [](const auto& a, const auto& b) { return CompareNames(a, b) < 0; });
    EXPECT_THAT(names, testing::ElementsAre("Amsel", "amt", "Ämter", "emil", "Emil", "émile", "Émile",
                                            "item 2", "zoe"));
}

TEST(Placeholders, AreFilledOnceAndOthersStay) {
    EXPECT_EQ(FillIn("关卡 {0}: {1}/{0} {2} {x} {", {"{1}", "3"}), "关卡 {1}: 3/{1} {2} {x} {");
}
