/*
 * Checks the JSON reader and writer: texts that come back unchanged, the exact message and place
 * of each fault, comments and repeated keys as options, and conversions that name the line of a
 * wrong kind.
 */
#include "engine/files/Json.h"

#include <gmock/gmock.h>

using engine::Json;
using engine::JsonError;

namespace {

// Turns a fault into its message, so that tables can compare it; "none" stands for a text that was
// read without one.
std::string ErrorOf(std::string_view text, const engine::JsonOptions& options = {}) {
    try {
        Json::Parse(text, options);
    } catch (const JsonError& error) {
        return error.what();
    }
    return "none";
}

}

TEST(Json, WhatWasReadIsWrittenBackByteForByte) {
    // Keys keep their order, the smallest 64-bit integer stays whole, 1.0 keeps its fraction and
    // characters beyond ASCII are not escaped.
    for (const std::string text :
         {R"({"z":1,"a":[true,false,null],"9007199254740993":-9223372036854775808})",
          R"([0.1,1.0,1e+300,-0.25,"https://a.b/c?d=连击\n\"\\\u0001"])",
          R"({"nested":"{\"key\":\"{\\\"inner\\\":1}\"}"})", R"("")", "[]", "{}", "[[],{}]"})
        EXPECT_EQ(Json::Parse(text).Write(), text);

    EXPECT_EQ(Json::Parse(R"({"a":[1,{}],"b":2})").Write(2),
              "{\n  \"a\": [\n    1,\n    {}\n  ],\n  \"b\": 2\n}");
    // Widened to a double this would be 0.10000000149..., so the writer has to choose the shortest
    // text for a float.
    EXPECT_EQ(Json(0.1f).Write(), "0.1");
}

TEST(Json, FaultsAreRefusedWithTheirPlace) {
    // Lines and columns count from 1. A fault is placed where reading stopped: in [01] the number
    // ends after the 0, so a bracket is missed at column 3. A text without an end is placed at its
    // opening quote.
    const std::pair<const char*, const char*> cases[] = {
        {"", "a value is expected (line 1, column 1)"},
        {"{\n  \"a\": 1,\n}", "a key in double quotes is expected (line 3, column 1)"},
        {"[1 2]", "']' is expected (line 1, column 4)"},
        {"{\"a\":1", "'}' is expected, not the end (line 1, column 7)"},
        {"{} x", "nothing more is expected after the value (line 1, column 4)"},
        {"[01]", "']' is expected (line 1, column 3)"},
        {"[-]", "a digit is expected (line 1, column 3)"},
        {"[1.]", "a digit is expected (line 1, column 4)"},
        {"[1e999]", "this number is too large (line 1, column 2)"},
        {"[NaN]", "a value is expected (line 1, column 2)"},
        {"\"ab", "this text has no end (line 1, column 1)"},
        {"\"a\nb\"", "line breaks and control characters in a text must be escaped (line 1, column 3)"},
        {R"("\x")", "after a backslash one of \"\\/bfnrtu is expected (line 1, column 3)"},
        {R"("\u12g4")", "four hexadecimal digits are expected (line 1, column 4)"},
        {"\"\xE4\"", "this text is not UTF-8 (line 1, column 1)"},
        {"[1] // no", "nothing more is expected after the value (line 1, column 5)"},
    };
    for (const auto& [text, message] : cases) EXPECT_EQ(ErrorOf(text), message) << text;
    // 200 levels are allowed; the bracket at column 201 is one too many, and the rest is not read.
    EXPECT_EQ(ErrorOf(std::string(100'000, '[')), "this is nested too deeply (line 1, column 201)");
    EXPECT_EQ(ErrorOf("{}" + std::string(100'000, ' ')), "none");
}

TEST(Json, AuthoredTextsHaveCommentsAndEveryKeyItsLine) {
    const Json json =
        Json::Parse("// a panel\n{\n  /* two\n lines */ \"rect\": {\n    \"size\":\n [3, 4] // wide\n  }\n}",
                    {.allowComments = true, .refuseRepeatedKeys = true});
    ASSERT_TRUE(json.Find("rect"));
    EXPECT_EQ(json.Find("rect")->line, 4);
    EXPECT_EQ(json.Find("rect")->Find("size")->line, 5);
    EXPECT_EQ(json.Find("rect")->Find("size")->AsList()[1].line, 6);
    EXPECT_EQ(ErrorOf("[1, /* 2]", {.allowComments = true}), "this comment has no end (line 1, column 5)");
}

TEST(Json, RepeatedKeysAreRefusedOrTheLastOneCounts) {
    // The key keeps its first place and takes the last value.
    EXPECT_EQ(Json::Parse(R"({"a":1,"b":2,"a":3})").Write(), R"({"a":3,"b":2})");
    EXPECT_EQ(ErrorOf("{\"a\":1,\n\"a\":3}", {.refuseRepeatedKeys = true}),
              "the key \"a\" is repeated (line 2)");
}

TEST(Json, EscapedCharactersBeyondTheBasicPlaneAndLoneHalves) {
    // The first two halves make one character. A half that stands alone becomes U+FFFD, and an
    // escape that does not complete it is kept, as the A shows.
    EXPECT_EQ(Json::Parse(R"("\ud83d\ude00 \ud83d! \ud83d\u0041 \ude00")").AsText(),
              "😀 \uFFFD! \uFFFDA \uFFFD");
}

TEST(Json, AWrongKindIsToldWithItsLine) {
    const Json json = Json::Parse("{\n\"price\": 1.5}");
    EXPECT_THAT([&] { json.Find("price")->AsText(); },
                testing::ThrowsMessage<JsonError>("a text is expected, not a number (line 2)"));
    EXPECT_THAT([&] { json.Find("price")->AsInteger(); },
                testing::ThrowsMessage<JsonError>("a whole number is expected (line 2)"));
    // A fraction of zero is accepted as a whole number, while 1.5 is refused above.
    EXPECT_EQ(Json::Parse("3.0").AsInteger(), 3);
}
