#include <thread>

#include "engine/files/Files.h"
#include "engine/time/BackgroundWork.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ImmediateInterface.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/InputField.h"
#include "publisher/LocalPublisher.h"
#include "quillory/ads/AdHand.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/devtools/console/ConfirmationDialogPopup.h"
#include "quillory/base/devtools/console/DebugErrorText.h"
#include "quillory/base/devtools/console/EventTrigger.h"
#include "quillory/base/devtools/tabs/saved_data/CreateSnapshotPopup.h"
#include "quillory/config/ConfigHands.h"
#include "quillory/devtools/ConsoleStage.h"

using engine::SceneObject;
using engine::Time;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

namespace Quillory {
namespace {

class ConsoleTabs : public ConsoleStage {
protected:
    ConsoleTabs() { StartOpen(); }
    static void Type(std::string_view field, std::string_view text) {
        Tap(field);
        engine::Keyboard::Type(text);
        RunFrames(1);
    }
    static std::string FieldText(std::string_view name) {
        return engine::Scenes::FindObject(name)->Get<engine::InputField>().GetText();
    }
    static std::vector<SceneObject*> RowsOf(std::string_view tab) {
        const auto rows = engine::Scenes::FindObject(tab)->Child("List/Viewport/Content")->Children();
        return {rows.begin(), rows.end()};
    }
};

// --- General

TEST_F(ConsoleTabs, TheSpeedOfTheGameStaysWithinItsRange) {
    Tap("Button-General");
    struct Case {
        const char* typed;
        float speed;
        const char* shown;
    };
    for (const Case& entered : {Case{"10", 5, "5"}, Case{"0.1", 0.25f, "0.25"}, Case{"2", 2, "2"},
                                Case{"fast", 2, "fast"}, Case{"NaN", 2, "NaN"}, Case{"", 2, ""}}) {
        Tap("GameSpeed");
        engine::Keyboard::Press({engine::Key::Backspace});
        RunFrames(1);
        Enter(entered.typed);
        EXPECT_EQ(Time::Scale(), entered.speed) << entered.typed;
        EXPECT_EQ(FieldText("GameSpeed"), entered.shown);
        // Another tab in between must not cost the field its ear.
        Tap("Button-Logs");
        Tap("Button-General");
    }
    Tap("Faster");
    EXPECT_EQ(FieldText("GameSpeed"), "2.25");
    for (int i = 0; i < 9; ++i) Tap("Slower");
    EXPECT_EQ(Time::Scale(), 0.25f);
    Time::SetScale(1);
}

TEST_F(ConsoleTabs, EachButtonOfTheGameGetsOneMark) {
    SceneObject& page = SceneObject::Create("page");
    page.Add<engine::Canvas>();
    SceneObject& button = SceneObject::Create("game button", &page);
    button.Add<engine::Button>();
    Tap("Button-General");
    Tap("MarkButtons");
    Tap("MarkButtons");
    RunFrames(1);
    EXPECT_EQ(button.Children().size(), 1u);
    const auto all = engine::Scenes::FindAll<engine::Button>();
    EXPECT_EQ(
        std::ranges::count_if(all, [](auto* known) { return known->Object().Child("HitBox") != nullptr; }),
        1);
}

TEST_F(ConsoleTabs, ThePerformancePopUpIsRemembered) {
    Tap("Button-General");
    Tap("Lines/PopUp/Switch");
    EXPECT_TRUE(IsShown("PerformancePopUp"));
    EXPECT_EQ(SavedData::GetInt("quil_perfomance_monitor_enabled", 0), 1);
    EXPECT_EQ(TextOf("Lines/PopUp/Switch"), "Disable Pop Up");
    Tap("Lines/PopUp/Switch");
    EXPECT_FALSE(IsShown("PerformancePopUp"));
    EXPECT_EQ(SavedData::GetInt("quil_perfomance_monitor_enabled", 1), 0);
}

// --- A/B, ads, switches

TEST_F(ConsoleTabs, ADeveloperChoosesAnABTestOrTypesOne) {
    ConfigHand::own.settings.emplace();
    ConfigHand::own.settings->ab_tests.tests = {{3, 0.125, "DE;AT", {{1, "a"}, {2, R"({"fast":"yes"})"}}},
                                                {4, 1, "ALL", {}}};
    AppConfig::state = AppConfig::STATE_LOADED;
    Tap("Button-A/B");
    RunFrames(1);
    const auto tests = RowsOf("Tab-A/B");
    ASSERT_EQ(tests.size(), 2u);
    EXPECT_EQ(tests[0]->Child("Head/Text")->Get<engine::Label>().GetText(),
              "Test 3: 12.50% of DE;AT, 2 variants");
    tests[0]->Child("Head/Expand")->name = "Expand3";
    Tap("Expand3");
    tests[0]->Child("Variants")->Children()[1]->Child("Assign")->name = "Assign2";
    Tap("Assign2");
    EXPECT_EQ(ABTesting::test_id, 3);
    EXPECT_EQ(ABTesting::variant_id, 2);
    EXPECT_EQ(SavedData::GetJSON("ab_test_variant_parameters", ""), R"({"fast":"yes"})");
    tests[1]->Child("Head/Assign")->name = "Assign4";
    Tap("Assign4");
    EXPECT_EQ(ABTesting::test_id, 4);
    EXPECT_EQ(ABTesting::variant_id, 0);

    Type("TestField", "12");
    Tap("AssignButton");
    EXPECT_EQ(ABTesting::test_id, 4);
    Type("VariantField", "3");
    Tap("AssignButton");
    EXPECT_EQ(ABTesting::test_id, 12);
    EXPECT_EQ(SavedData::GetInt("ab_test_variant_id", 0), 3);
    EXPECT_EQ(FieldText("TestField"), "");
    EXPECT_EQ(TextOf("Now/Test"), "12");
}

TEST_F(ConsoleTabs, AdsAreListedWithTheirLoadsAndNetworksCanBeSwitchedOff) {
    const auto network = std::make_shared<AdService>();
    network->title = "Owl Ads";
    network->state = AdService::STATE_ENABLED;
    for (const auto& [state, attempts, attempt] : {std::tuple(AdData::STATE_LOADED, -1, 4),
                                                   {AdData::STATE_EMPTY, 3, 1},
                                                   {AdData::STATE_EMPTY, 3, 3}}) {
        const auto ad = std::make_shared<AdData>(17, "k", "k", "video", Ref<AdLocation>());
        ad->state = state;
        ad->max_attempts = attempts;
        ad->attempt = attempt;
        ad->preload_timeout = 2.5;
        ad->ad_service = network.get();
        AdHand::own.unique_ads.push_back(ad);
    }
    Tap("Button-Ads");
    EXPECT_THAT(TextOf("Tab-Ads/State"), HasSubstr("AppConfig"));
    AppConfig::state = AppConfig::STATE_LOADED;
    AdServices::state = AdServices::STATE_ENABLED;
    // Held, so that no service works on the made-up ads.
    RunFrames(2);
    const auto rows = RowsOf("Tab-Ads");
    ASSERT_EQ(rows.size(), 3u);
    const auto title = [&](std::size_t i) { return rows[i]->Child("Title")->Get<engine::Label>().GetText(); };
    EXPECT_EQ(title(0),
              "Owl Ads, type: video, max load attempts: unlimited, loads left: unlimited, next load: 0.00s.");
    EXPECT_THAT(title(1), HasSubstr("max load attempts: 3, loads left: 2, next load: 2."));
    EXPECT_THAT(title(2), EndsWith("loads left: 0, next load: next session."));
    rows[1]->Child("Network")->name = "NetworkOff";
    Tap("NetworkOff");
    RunFrames(1);
    EXPECT_EQ(network->state, AdService::STATE_DISABLED);
    EXPECT_EQ(rows[2]->Child("Network/Text")->Get<engine::Label>().GetText(), "Enable");
}

TEST_F(ConsoleTabs, TheTimersOfAdsAreShownAndShortened) {
    engine::Instantiate(engine::Templates::Load("quillory/test-ads"));
    Tap("Button-Stats");
    EXPECT_EQ(TextOf("Lines/Timeout"), "Forced Ads Timeout: AdServices Not Initialized");
    AppConfig::state = AppConfig::STATE_LOADED;
    AdServices::state = AdServices::STATE_ENABLED;
    AdHand::own.forced_ads_timeout = 0.5 + 1 / 60.0;
    AdHand::own.forced_location_branch_end_timeout = 0;
    AdHand::own.rewarded_videos_shown = 3;
    RunFrames(1);
    EXPECT_EQ(TextOf("Lines/Timeout"), "Forced Ads Timeout: .5");
    EXPECT_EQ(TextOf("Lines/BranchEndTimeout"), "Forced Ads Branch End Timeout: Ready To Show");
    EXPECT_EQ(TextOf("Lines/RewardedVideos"), "Rewarded Videos Shown: 3");

    Tap("Shorten");
    EXPECT_EQ(TextOf("Shorten"), "Restore Timers");
    EXPECT_EQ(AdServices::next_ad_delay, 1);
    EXPECT_NEAR(AdServices::forced_ads_timeout, 5, 0.1);
    EXPECT_EQ(AdServices::ad_services.back()->service_id, AdService::SERVICE_TEST_ADS);
    Tap("Shorten");
    EXPECT_EQ(TextOf("Shorten"), "Shorten Timers");
    EXPECT_EQ(AdServices::next_ad_delay, AppConfig::settings->next_ad_delay);
}

TEST_F(ConsoleTabs, EveryStartedServiceHasASwitch) {
    const std::size_t before = SDKDebug::activated_debug_services.size();
    Tap("Button-SDK Debugging");
    SDKDebug::InitDebugService(SDKDebug::ServiceName::Kidoz);
    RunFrames(1);
    const auto rows = RowsOf("Tab-SDK Debugging");
    ASSERT_EQ(rows.size(), before + 1);
    rows.back()->Child("Switch")->name = "KidozSwitch";
    Tap("KidozSwitch");
    EXPECT_EQ(TextOf("KidozSwitch"), "Enabled");
    EXPECT_EQ(SavedData::GetInt("SDKDebugging_Kidoz_enabled", 0), 1);
}

// --- snapshots

TEST_F(ConsoleTabs, SnapshotsAreMadeLoadedAndDeleted) {
    SavedData::SetInt("coins", 12);
    Tap("Button-Saved Data");
    const auto make = [](std::string_view name) {
        Tap("CreateSnapshot");
        EXPECT_FALSE(engine::Scenes::FindObject("CreateButton")->Get<engine::Button>().IsInteractable() &&
                     FieldText("NameField").empty());
        Type("NameField", name);
        Tap("CreateButton");
        RunFrames(2);
    };
    make(" before ");
    ASSERT_EQ(RowsOf("Tab-Saved Data").size(), 1u);
    EXPECT_THAT(RowsOf("Tab-Saved Data")[0]->Child("Text")->Get<engine::Label>().GetText(),
                EndsWith(" before"));

    SavedData::SetInt("coins", 99);
    Tap("Load");
    RunFrames(2);
    EXPECT_EQ(SavedData::GetInt("coins", 0), 12);
    EXPECT_EQ(TextOf("Info"), "Loaded 'before'");

    Tap("Delete");
    EXPECT_EQ(TextOf("Confirmation/Text"), "Delete 'before' snapshot?");
    Tap("Confirmation/CancelButton");
    EXPECT_EQ(RowsOf("Tab-Saved Data").size(), 1u);
    Tap("Delete");
    Tap("ConfirmButton");
    RunFrames(2);
    EXPECT_EQ(RowsOf("Tab-Saved Data").size(), 0u);
    EXPECT_EQ(TextOf("Info"), "Deleted 'before' snapshot");
}

TEST_F(ConsoleTabs, TheServersSnapshotsWantALoginThatIsKeptNowhere) {
    Tap("Button-Saved Data");
    engine::Scenes::FindObject("Storage")->Get<engine::Dropdown>().SetValue(1);
    RunFrames(1);
    ASSERT_TRUE(IsShown("Login"));
    Type("Login/NameField", "Ada");
    Tap("LoginButton");
    EXPECT_EQ(TextOf("Login/Message"), "Username/password cannot be empty.");
    Type("PasswordField", "secret");
    EXPECT_EQ(TextOf("PasswordField"), "\u2022\u2022\u2022\u2022\u2022\u2022");
    Tap("Button-Logs");
    Tap("Button-Saved Data");
    EXPECT_EQ(FieldText("PasswordField"), "");
    engine::Scenes::FindObject("Storage")->Get<engine::Dropdown>().SetValue(0);
    RunFrames(1);
    EXPECT_FALSE(IsShown("Login"));
}

TEST_F(ConsoleTabs, TheServersSnapshotsComeAfterTheLoginAndNeverAmongThoseOfTheDevice) {
    const LocalPublisher publisher;
    engine::Settings::Replace("snapshot_server_url", *publisher.Settings().Find("snapshot_server_url"));
    const auto runUntil = [](const auto& condition) {
        for (int frame = 0; frame < 5000 && !condition(); ++frame) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return condition();
    };
    Tap("Button-Saved Data");
    auto& storage = engine::Scenes::FindObject("Storage")->Get<engine::Dropdown>();
    storage.SetValue(1);
    RunFrames(1);
    Type("Login/NameField", "Ada");
    Type("PasswordField", "secret");
    Tap("LoginButton");
    ASSERT_TRUE(runUntil([] { return !IsShown("Login"); })) << TextOf("Login/Message");

    Tap("CreateSnapshot");
    Type("NameField", "far away");
    Tap("CreateButton");
    ASSERT_TRUE(runUntil([] { return RowsOf("Tab-Saved Data").size() == 1; })) << TextOf("Info");
    EXPECT_EQ(TextOf("Info"), "Successfully uploaded game snapshot to server.");

    publisher.Plan("/snapshots/saved_data_manager/get", "late", {{"seconds", "0.3"}});
    Tap("Refresh");
    storage.SetValue(0);
    EXPECT_TRUE(runUntil([] { return !engine::IsWorkUnderWay(); }));
    RunFrames(2);
    EXPECT_EQ(RowsOf("Tab-Saved Data").size(), 0u);
}

TEST_F(ConsoleTabs, AWarningOverTheGameIsForThoseWhoHaveTheConsoleOpen) {
    DebugConsole::instance->Close({});
    DebugErrorText::Show("Wrong ads");
    EXPECT_TRUE(engine::ImmediateInterface::OnDraw.IsEmpty());
    DebugConsole::instance->Show();
    DebugErrorText::Show("Wrong ads");
    EXPECT_FALSE(engine::ImmediateInterface::OnDraw.IsEmpty());
    DebugConsole::instance->Close({});
    EXPECT_FALSE(engine::ImmediateInterface::OnDraw.IsEmpty()) << "it stays until it is taken back";
    DebugErrorText::Close();
    EXPECT_TRUE(engine::ImmediateInterface::OnDraw.IsEmpty());
}

TEST(CreateSnapshotPopupTest, OnlyANameForAFolderCanBeConfirmed) {
    const std::pair<std::string_view, bool> cases[] = {
        {"level 5", true}, {" x ", true}, {"..", false},  {" . ", false},  {"...", true},
        {"", false},       {"  ", false}, {"a/b", false}, {"a\\b", false}, {{"a\0b", 3}, false}};
    for (const auto& [name, isValid] : cases)
        EXPECT_EQ(CreateSnapshotPopup::ValidateInput(name), isValid) << name;
}

TEST_F(ConsoleTabs, WhatAppearsAndGoesCanCallOthers) {
    SceneObject& page = SceneObject::Create("page");
    auto& trigger = page.Add<EventTrigger>();
    const Ref<SceneObject> window = engine::Scenes::FindObject("Window");
    trigger.EnabledEvent = trigger.DisabledEvent = {{.target = window, .call = "ShowHideButtons"}};
    page.SetActive(false);
    EXPECT_FALSE(IsShown("Button-Logs"));
    page.SetActive(true);
    EXPECT_TRUE(IsShown("Button-Logs"));
}

TEST_F(ConsoleTabs, ADialogAskedTwiceKnowsOnlyTheSecondQuestion) {
    SceneObject& object = engine::Instantiate(engine::Templates::Load("quillory/console/confirmation"));
    auto& dialog = object.Get<ConfirmationDialogPopup>();
    std::string answers;
    const auto say = [&](const char* what) { return Action(&root, [&answers, what] { answers += what; }); };
    dialog.Present("?", "no", "yes", say("first no "), say("first yes "));
    dialog.Present("?", "no", "yes", {}, say("second yes "));
    dialog.Cancel();
    EXPECT_FALSE(object.IsActive());
    dialog.Confirm();
    dialog.Confirm();
    EXPECT_EQ(answers, "second yes ");
}

}
}
