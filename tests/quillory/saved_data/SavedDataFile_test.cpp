#include "quillory/base/saved_data/SavedDataFile.h"

#include <gmock/gmock.h>

#include "engine/files/Files.h"
#include "engine/log/Log.h"

using engine::DataFolder;
using engine::Files;
using namespace Quillory;

namespace {

std::string TextOf(std::initializer_list<std::pair<std::string, std::string>> values) {
    SavedPairs dictionary;
    for (const auto& [key, value] : values) dictionary.Set(key, value);
    std::string text = SavedDataFile::GenerateJSON(dictionary);
    SavedDataFile::AddPadding(text);
    return text;
}

class SavedDataFiles : public testing::Test {
protected:
    SavedDataFiles() {
        for (const auto& file : Files::List(folder)) Files::Delete(file);
    }

    const std::filesystem::path folder = DataFolder::Persistent();
    const std::filesystem::path main = folder / "saved_data.json";
    const std::filesystem::path temporary = folder / "saved_data_temp.json";
    const std::filesystem::path backup = folder / "saved_data_backup.json";
};

}

TEST(SavedDataText, HasExactlyTheseBytes) {
    const std::string expected =
        "{\n\t\"pairs\":["
        "\n\t\t{\n\t\t\t\"k\":\"b\",\n\t\t\t\"v\":\"连击\"\n\t\t},"
        "\n\t\t{\n\t\t\t\"k\":\"a\",\n\t\t\t\"v\":\"{\\\"a\\\":\\\"b\\\"}\"\n\t\t}"
        "\n\t]\n}\n";
    for (const char* json : {R"({"a":"b"})", R"({\"a\":\"b\"})"}) {
        const std::string text = TextOf({{"b", "连击"}, {"a", json}});
        EXPECT_EQ(text.substr(0, expected.size()), expected);
        EXPECT_EQ(text.find_first_not_of(' ', expected.size()), text.npos);
        EXPECT_EQ(text.size(), 100000 + 4) << "100000 characters, two of which take three bytes";
    }
    EXPECT_EQ(TextOf({}).substr(0, 20), "{\n\t\"pairs\":[\n\t]\n}\n  ");
    EXPECT_EQ(TextOf({}).size(), 100000u);
}

TEST(SavedDataText, IsFilledOnlyWhileItIsShort) {
    const std::size_t frame = SavedDataFile::GenerateJSON([] {
                                  SavedPairs one;
                                  one.Set("k", "");
                                  return one;
                              }())
                                  .size();
    const auto textOfLength = [&](std::size_t length) {
        return TextOf({{"k", std::string(length - frame, 'x')}});
    };
    EXPECT_TRUE(textOfLength(99998).ends_with("}\n "));
    EXPECT_TRUE(textOfLength(99999).ends_with("}\n"));
    EXPECT_TRUE(textOfLength(100000).ends_with("}"));
    EXPECT_EQ(textOfLength(100001).size(), 100001u);
}

TEST_F(SavedDataFiles, ReplaceEachOtherSoThatOneIsAlwaysWhole) {
    SavedDataFile::Write("{\"pairs\":[]}", folder);
    EXPECT_TRUE(Files::Read(main) == Files::Read(temporary));
    EXPECT_FALSE(Files::Read(backup));
    const auto first = Files::Read(main);

    SavedDataFile::Write("{\"pairs\":[{\"k\":\"a\",\"v\":\"1\"}]}", folder);
    EXPECT_TRUE(Files::Read(backup) == first);
    EXPECT_FALSE(Files::Read(temporary));
    const auto second = Files::Read(main);

    engine::Log::KeepLines();
    SavedDataFile::Write("{\"pairs\":[", folder);
    EXPECT_TRUE(Files::Read(main) == second);
    EXPECT_TRUE(Files::Read(backup) == first);
    EXPECT_TRUE(Files::Read(temporary)->starts_with("{\"pairs\":[\n"));
    EXPECT_THAT(engine::Log::TakeLines(),
                testing::Contains(testing::StartsWith("SavedData::IsJsonFileValid: ")));
}

TEST_F(SavedDataFiles, ADamagedOneGivesWayToTheNext) {
    Files::Write(main, "{\"pairs\":[{\"k\":\"a\",");
    Files::Write(backup, TextOf({{"a", "backup"}}));
    EXPECT_EQ(*SavedDataFile::GetSavedData(folder).ToDictionary().Find("a"), "backup");
    Files::Write(temporary, TextOf({{"a", "temporary"}}));
    EXPECT_EQ(*SavedDataFile::GetSavedData(folder).ToDictionary().Find("a"), "temporary");
}
