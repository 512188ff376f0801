#include "quillory/base/devtools/integration_tests/IntegrationTest.h"

#include "engine/files/Files.h"
#include "engine/time/Time.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/devtools/console/ConsoleButton.h"
#include "quillory/base/devtools/integration_tests/BaseIntegrationTests.h"
#include "quillory/base/devtools/integration_tests/ContentIntegrationTest.h"
#include "quillory/base/devtools/integration_tests/IntegrationTestController.h"
#include "quillory/config/ConfigHands.h"
#include "quillory/devtools/ConsoleStage.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace Quillory {
namespace {

using Result = IntegrationTestResult::Result;
using Report = IntegrationTest::Report;
using enum IntegrationTestResult::Result;

/// Answers as it is told.
class ToldTest : public IntegrationTest {
public:
    ToldTest(Result packages, Result symbols, Result configs, Result started)
        : packages(packages), symbols(symbols), configs(configs), started(started) {
        name = "Told";
    }

protected:
    Result CheckIfPackagesWereAdded() override { return packages; }
    Result CheckIfScriptingSymbolsWereAdded() override { return symbols; }
    Result CheckIfConfigsWereLoaded() override {
        network_ids = {"a", "b"};
        return configs;
    }
    Result CheckIfPackagesInitialised() override { return started; }

private:
    Result packages, symbols, configs, started;
};

TEST(IntegrationTestTest, AReportHasALineForEachCheckAndTheResultOfAllFirst) {
    EXPECT_THAT(ToldTest(Succeeded, Succeeded, Succeeded, Succeeded).TestIntegration(),
                ElementsAre(IntegrationTestResult{"Told"}, IntegrationTestResult{"Packages were added"},
                            IntegrationTestResult{"Scripting symbols were added"},
                            IntegrationTestResult{"Configs were loaded\nInfo:\na\nb"},
                            IntegrationTestResult{"Packages were initialised"}));
    // A warning about the configuration hides a failure; one about the packages is not even mentioned.
    EXPECT_THAT(ToldTest(Failed, Warning, Warning, Failed).TestIntegration(),
                ElementsAre(IntegrationTestResult{"Told", Warning},
                            IntegrationTestResult{"Packages were not added", Failed},
                            IntegrationTestResult{"Configs were loaded\nInfo:\na\nb", Warning},
                            IntegrationTestResult{"Packages were not initialised", Failed}));
    EXPECT_EQ(ToldTest(Succeeded, Failed, Succeeded, Succeeded).TestIntegration().front().result, Failed);
}

TEST(IntegrationTestTest, BaseTestsKnowWhatSuitsAnAccount) {
    const auto runAll = [](std::initializer_list<const char*> switches) {
        auto root = std::make_shared<IntegrationTestDataRoot>();
        for (const char* argument : switches) root->data.push_back({argument, "", true});
        std::vector<Report> reports;
        for (const auto& test : BaseIntegrationTests()) {
            if (test->name == "Advertising ID Test") continue;  // asks the phone
            test->integration_data = root;
            reports.push_back(test->TestIntegration());
        }
        return reports;
    };
    ConfigHand::own.account = AppConfig::ACCOUNT_QUILLORY;
    AdServices::state = AdServices::STATE_DISABLED;
    auto reports = runAll({"ironsource_mediation_pangle", "singular", "firebase_analytics", "quil_pulse"});
    EXPECT_THAT(reports[0], ElementsAre(IntegrationTestResult{"Compliant test passed"}));
    EXPECT_EQ(reports[1].front(), (IntegrationTestResult{"All default packages are added"}));
    EXPECT_THAT(reports[2], ElementsAre(IntegrationTestResult{"Ad Services Test"},
                                        IntegrationTestResult{"Ad Services Disabled", Warning}));
    EXPECT_THAT(reports[3], ElementsAre(IntegrationTestResult{"Android API Level 34"}));

    reports =
        runAll({"ironsource_mediation", "ironsource_mediation_pangle", "game_analytics", "sfbx_consent"});
    EXPECT_EQ(reports[0].front(), (IntegrationTestResult{"Compliant test failed", Failed}));
    EXPECT_EQ(reports[0].size(), 3u);
    EXPECT_EQ(reports[1].front(), (IntegrationTestResult{"Missing required packages", Failed}));

    ConfigHand::own.account = AppConfig::ACCOUNT_MARROWIND;
    reports =
        runAll({"ironsource_mediation", "ironsource_mediation_pangle", "game_analytics", "sfbx_consent"});
    EXPECT_EQ(reports[0].size(), 1u);
    EXPECT_EQ(reports[1].front(), (IntegrationTestResult{"Missing some default packages", Warning}));

    AdServices::state = AdServices::STATE_ENABLED;
    ConfigHand::own.ads = {{.keyword = "start", .ad = {{.enabled = true}, {.enabled = false}}}};
    const Report ads = runAll({})[2];
    EXPECT_EQ(ads[1], (IntegrationTestResult{"Total: 2 Enabled: 1, Keyword: start"}));
    EXPECT_EQ(ads.front().result, Failed);
}

/// Never passes.
class CountedTest : public IntegrationTest {
public:
    Report TestIntegration() override {
        ++runs;
        return {{"Counted", Failed}};
    }
    static inline int runs = 0;
};
const RegisteredClass<IntegrationTest, CountedTest> counted{"Test.CountedTest"};

class IntegrationTestsTab : public ConsoleStage {
protected:
    void AddRunner(const std::string& list) {
        struct Setter final : engine::FieldVisitor {
            void Visit(const char* name, const engine::FieldType&, void* value) override {
                if (name == std::string_view("test_list")) *static_cast<std::string*>(value) = list;
            }
            std::string list;
        } setter;
        setter.list = list;
        root.Add<IntegrationTestController>().Fields(setter);
    }
    static ContentIntegrationTest& Tab() {
        return *DebugConsole::instance->console->content_integration_tests;
    }
    static ConsoleButton& Button() {
        return *DebugConsole::instance->console->GetButtonForTab("Integration tests");
    }
};

TEST_F(IntegrationTestsTab, ShowsTheWorstInItsLightAndPutsOutWhenAllHavePassed) {
    StartOpen();
    Tab().UpdateTestResult({{"A", Warning}});
    EXPECT_TRUE(Button().WarningEnabled());
    EXPECT_GT(Button().WarningColor().g, 0.5f);
    Tab().UpdateTestResult({{"A", Failed}, {"because", Failed}});
    Tab().UpdateTestResult({{"B", Warning}});
    EXPECT_EQ(Button().WarningColor().g, 0);
    Tap("Button-Integration tests");
    EXPECT_EQ(engine::Scenes::FindObject("Tab-Integration tests")
                  ->Child("List/Viewport/Content")
                  ->Children()
                  .size(),
              2u);
    Tap("Pause");
    Tab().UpdateTimer(-1);
    EXPECT_TRUE(Button().WarningEnabled());
    Tap("Pause");
    Tab().UpdateTimer(-1);
    EXPECT_FALSE(Button().WarningEnabled());
    EXPECT_EQ(TextOf("Status"), "All integration tests passed");
}

TEST_F(IntegrationTestsTab, ADamagedListIsAFailure) {
    Start();
    AddRunner("shaders/Cutoff.glsl");
    RunFor(6);
    EXPECT_TRUE(Button().HasError);
    EXPECT_THROW(IntegrationTestController::LoadTests("settings.json"), std::exception);
    EXPECT_TRUE(IntegrationTestController::LoadTests("nowhere.json").empty());
}

TEST_F(IntegrationTestsTab, WhatFailsRunsAgainAfterLongerAndLongerPauses) {
    const auto list = engine::DataFolder::Get() / "tests.json";
    engine::Files::Write(list, R"({"data":[{"test_class":"Test.CountedTest","enabled":true},
                                           {"test_class":"Test.CountedTest","enabled":false},
                                           {"test_class":"Test.Unknown","enabled":true}]})");
    EXPECT_THAT(IntegrationTestController::LoadTests(list).back()->TestIntegration(),
                ElementsAre(IntegrationTestResult{"Test.Unknown", Failed},
                            IntegrationTestResult{"Could not find test class", Failed}));
    Start();
    AddRunner(list);
    int second = 0;
    for (const int pass : {5, 15, 35}) {
        RunFor(pass - std::exchange(second, pass) - 0.5);
        const int before = CountedTest::runs;
        RunFor(0.5);
        RunFrames(2);
        EXPECT_EQ(CountedTest::runs, before + 1) << pass;
    }
    EXPECT_EQ(CountedTest::runs, 3);
}

TEST_F(IntegrationTestsTab, ATestThatThrowsHasFailed) {
    auto dummy = ClassRegistry<IntegrationTest>::Create("Quillory.DummyTest");
    ASSERT_TRUE(dummy);
    Report symbols;
    EXPECT_THAT(IntegrationTestController::Run(*dummy, symbols),
                ElementsAre(IntegrationTestResult{"Dummy Test", Failed},
                            IntegrationTestResult{"Test exception", Failed}));
    EXPECT_TRUE(symbols.empty());
    RunFor(11);
    EXPECT_EQ(IntegrationTestController::Run(*dummy, symbols).back(),
              (IntegrationTestResult{"Packages were not initialised", Failed}));
    EXPECT_THAT(symbols, ElementsAre(IntegrationTestResult{"GEN_DEBUG"}));
    RunFor(15);
    EXPECT_EQ(IntegrationTestController::Run(*dummy, symbols).front(), (IntegrationTestResult{"Dummy Test"}));
}

}
}
