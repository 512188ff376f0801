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
    const std::string call = "getValueAsync(\"" + AES().Encrypt("first");
    int calls = 0;
    Tools().GetValueAsync("first",
                          {engine::Forever,
                           [&](const std::string&) {
                               calls = CountCalls(call);
                               throw std::runtime_error("a reader that fails");
                           }},
                          "");
    for (int i = 0; i < 8; ++i) Read("first");
    Read("second");
    RunUntilQuiet();
    EXPECT_EQ(calls, 1) << "the others come after the first has called back";
    ASSERT_EQ(heard.size(), 9u);
    EXPECT_EQ(heard.back(), "first: nobody") << "the last to ask was not the last to hear";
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
