#include "quillory/club/accounts/AuthenticationData.h"

#include "quillory/club/accounts/server/JSONBuilder.h"
#include "quillory/native_tools/ToolsStage.h"

namespace Quillory::Subscription {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

class RememberedAccount : public ToolsStage {
protected:
    RememberedAccount() {
        SavedData::Init(false);
        AuthenticationData::OnSignedInStateChanged.Add(
            engine::Forever, [this](bool isSignedIn) { heard.push_back(isSignedIn ? "in" : "out"); });
        AuthenticationData::OnPseudoIdChanged.Add(
            engine::Forever, [this](const std::string& id) { heard.push_back("\"" + id + "\""); });
    }
    std::vector<std::string> heard;
};

}

TEST_F(RememberedAccount, TheSharedStoreWinsOverTheAppsOwnCopy) {
    SavedData::SetString("subscription_signed_in", "1");
    AuthenticationData::Init();
    EXPECT_TRUE(AuthenticationData::signed_in);
    RunFrames(5);
    EXPECT_TRUE(AuthenticationData::signed_in.IsAnyValueLoading()) << "the phone's tools are not there yet";
    Tools();
    RunUntilQuiet();
    EXPECT_FALSE(AuthenticationData::signed_in.IsAnyValueLoading() || AuthenticationData::signed_in);
    EXPECT_EQ(SavedData::GetString("subscription_signed_in", "?"), "0");
    EXPECT_THAT(heard, UnorderedElementsAre("out", "\"\"")) << "each as soon as it is known";
}

TEST_F(RememberedAccount, IsTheSameInThePublishersOtherApps) {
    Tools().SetValue("subscription_signed_in", "1");
    Tools().SetValue("subscription_pseudo_id", "qc-1");
    AuthenticationData::Init();
    RunUntilQuiet();
    EXPECT_THAT(heard, UnorderedElementsAre("in", "\"qc-1\""));
    heard.clear();
    AuthenticationData::Clear();
    AuthenticationData::Clear();
    RunUntilQuiet();
    EXPECT_THAT(heard, ElementsAre("out", "\"\""));
    EXPECT_EQ(Tools().GetValue("subscription_signed_in", "?"), "0");
}

TEST_F(RememberedAccount, WhatIsWrittenWhileItLoadsStays) {
    Tools().SetValue("subscription_pseudo_id", "qc-old");
    AuthenticationData::Init();
    AuthenticationData::pseudo_id = "qc-new";
    RunUntilQuiet();
    EXPECT_EQ(AuthenticationData::pseudo_id.Value(), "qc-new");
    EXPECT_EQ(Tools().GetValue("subscription_pseudo_id", "?"), "qc-new");
    EXPECT_THAT(heard, ElementsAre("\"qc-new\"", "out"));
}

TEST_F(RememberedAccount, AnOddAddressHarmsNothingElseThatIsSaved) {
    const std::string odd = R"("ada, \"b\""@example.com)";
    AuthenticationData::display_email = odd;
    SavedData::SetString("zoo", "bear");
    SavedData::SaveAtOnce();
    SavedData::Init(true);
    EXPECT_EQ((AuthenticationDataStringValue("subscription_display_email", "").Value()), odd);
    EXPECT_EQ(SavedData::GetString("zoo", ""), "bear");
}

TEST_F(RememberedAccount, NumbersAndEnumerationsFallBackToTheirDefault) {
    enum class Fruit { Apple, Pear = 4 };
    AuthenticationDataValue<int> number{"number", 3};
    AuthenticationDataValue<Fruit> fruit{"fruit", Fruit::Pear};
    EXPECT_EQ(fruit.Value(), Fruit::Pear);
    number = 12;
    fruit = Fruit::Apple;
    EXPECT_EQ(SavedData::GetString("number", "") + SavedData::GetString("fruit", ""), "120");
    SavedData::SetString("text", "12 apples");
    EXPECT_EQ((AuthenticationDataValue<int>{"text", 3}.Value()), 3);
}

TEST(JSONBuilder, KeepsItsOrderAndEscapesWhatPeopleType) {
    EXPECT_EQ(JSONBuilder().Build(), "{}");
    EXPECT_EQ(JSONBuilder()
                  .AddKeyValue("Password", "a\"b\\\n\x01")
                  .AddKeyValue("Username", "x")
                  .AddKeyObject("More", {{"Yes", true}, {"None", nullptr}, {"Ten", 10}})
                  .AddKeyList("List", {})
                  .AddKeyValue("Username", "y")
                  .Build(),
              R"({"Password": "a\"b\\\n\u0001", "Username": "y", )"
              R"("More": {"Yes": true, "None": null, "Ten": 10}, "List": []})");
}

}
