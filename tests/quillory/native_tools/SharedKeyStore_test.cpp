#include "quillory/native_tools/ToolsStage.h"

using namespace Quillory;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

class SharedKeyStore : public ToolsStage {
protected:
    /// Reads and adds "name: value" to `heard`.
    void Read(const std::string& key) {
        Tools().GetValueAsync(
            key,
            {engine::Forever, [this, key](const std::string& value) { heard.push_back(key + ": " + value); }},
            "nobody");
    }
    int CountCalls(const std::string& call) {
        const std::string all = Calls();
        int count = 0;
        for (std::size_t at = all.find(call); at != all.npos; at = all.find(call, at + 1)) ++count;
        return count;
    }

    std::vector<std::string> heard;
};

}

TEST_F(SharedKeyStore, AnswersInTheOrderOfAskingAlsoForWhatItDoesNotHold) {
    Read("parent");
    Tools().SetValueAsync("parent", "Ada", {engine::Forever, [this](bool isStored) {
                                                heard.push_back(isStored ? "stored" : "failed");
                                            }});
    Read("parent");
    Tools().SetValueAsync("parent", "Ben");
    Read("parent");
    EXPECT_THAT(heard, ElementsAre());
    RunUntilQuiet();
    EXPECT_THAT(heard, ElementsAre("parent: nobody", "stored", "parent: Ada", "parent: Ben"));
}

TEST_F(SharedKeyStore, OneKeyWaitsForItselfAndNotForOthers) {
    AES aes;
    const std::string callForFirst = "getValueAsync(\"" + aes.Encrypt("first");
    const std::string callForSecond = "getValueAsync(\"" + aes.Encrypt("second");
    std::vector<int> calls;
    Tools().GetValueAsync("first",
                          {engine::Forever,
                           [&](const std::string&) {
                               calls = {CountCalls(callForFirst), CountCalls(callForSecond)};
                               throw std::runtime_error("a reader that fails");
                           }},
                          "");
    Read("first");
    Read("second");
    RunUntilQuiet();
    EXPECT_THAT(calls, ElementsAre(1, 1));
    EXPECT_THAT(heard, testing::UnorderedElementsAre("first: nobody", "second: nobody"));
}

TEST_F(SharedKeyStore, OutlivesTheSavedGameAndHoldsNothingInTheClear) {
    Tools().SetValue("account", "Ada");
    EXPECT_EQ(Tools().GetValue("account", "nobody"), "Ada");
    EXPECT_EQ(Tools().GetValue("other", "nobody"), "nobody");

    SavedData::Clear();
    const std::string text = engine::Files::Read(storage).value_or("");
    EXPECT_THAT(text, HasSubstr(AES().Encrypt("account")));
    for (const std::string& seen : {text, Calls()})
        EXPECT_THAT(seen, testing::AllOf(Not(HasSubstr("account")), Not(HasSubstr("Ada"))));

    Tools().RemoveValue("account");
    EXPECT_EQ(Tools().GetValue("account", "nobody"), "nobody");
}

TEST_F(SharedKeyStore, IsReadAgainAtTheNextStart) {
    AES aes;
    std::filesystem::create_directories(storage.parent_path());
    engine::Files::Write(storage,
                         "{\"values\":{\"" + aes.Encrypt("account") + "\":\"" + aes.Encrypt("Ada") + "\"}}");
    EXPECT_EQ(Tools().GetValue("account", "nobody"), "Ada");
}

TEST_F(SharedKeyStore, AnUnreadableFileIsPutAside) {
    std::filesystem::create_directories(storage.parent_path());
    engine::Files::Write(storage, "{\"values\":");
    EXPECT_EQ(Tools().GetValue("account", "nobody"), "nobody");
    Tools().SetValue("account", "Ada");
    EXPECT_EQ(engine::Files::Read(storage.native() + ".unreadable"), "{\"values\":");
}
