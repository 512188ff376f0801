#include "engine/authored/Record.h"

#include <gmock/gmock.h>

using engine::Json;

namespace {

enum class Shape { Round, Square };

struct Ad {
    int ad_id = 7;
    std::string key;
    void Fields(engine::FieldVisitor& field) {
        field("ad_id", ad_id);
        field("key", key);
    }
};

struct Config {
    std::vector<Ad> ads;
    std::optional<std::vector<int>> countries;
    std::optional<Ad> info;
    std::vector<std::pair<std::string, std::string>> texts;
    std::int64_t time = 0;
    float cap = 5;
    Shape shape = Shape::Square;
    bool enabled = true;
    void Fields(engine::FieldVisitor& field) {
        field("ads", ads);
        field("countries", countries);
        field("info", info);
        field("texts", texts);
        field("time", time);
        field("cap", cap);
        field("shape", shape);
        field("enabled", enabled);
    }
};

}

TEST(Record, ReadsAndWritesEveryKindOfField) {
    const std::string text =
        R"({"ads":[{"ad_id":1,"key":"a"},{"ad_id":7,"key":""}],"countries":[],"info":{"ad_id":3,"key":""},)"
        R"("texts":{"b":"2","a":"1"},"time":9007199254740993,"cap":0.1,"shape":"Round","enabled":false})";
    EXPECT_EQ(engine::WriteRecord(engine::ReadRecord<Config>(text)).Write(), text);
}

TEST(Record, WhatIsMissingKeepsItsDefaultAndCanBeTold) {
    const auto config = engine::ReadRecord<Config>(R"({"Cap":1,"unknown":{},"ads":[{}],"countries":null})");
    EXPECT_EQ(config.cap, 5);
    EXPECT_EQ(config.ads.at(0).ad_id, 7);
    EXPECT_FALSE(config.countries);
    EXPECT_FALSE(config.info);
}

TEST(Record, AWrongValueIsToldWithItsField) {
    const std::pair<const char*, const char*> cases[] = {
        {"{\"ads\":[{\n\"ad_id\":\"1\"}]}",
         "\"ads\": \"ad_id\": a whole number is expected, not a text (line 2)"},
        {R"({"ads":[{"ad_id":3000000000}]})",
         "\"ads\": \"ad_id\": the number 3000000000 does not fit into 32 bits (line 1)"},
        {R"({"texts":[]})", "\"texts\": an object is expected, not a list (line 1)"},
        {R"([])", "an object is expected, not a list (line 1)"},
    };
    for (const auto& [text, message] : cases)
        EXPECT_THAT([&] { engine::ReadRecord<Config>(text); },
                    testing::ThrowsMessage<engine::JsonError>(message));
    EXPECT_THAT([] { engine::ReadRecord<Config>(R"({"shape":"Oval"})"); },
                testing::ThrowsMessage<engine::JsonError>(testing::HasSubstr("\"Oval\" is no")));
}
