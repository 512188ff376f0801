#include <gmock/gmock.h>

#include <set>

#include "app/StartUp.h"
#include "engine/files/Json.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "quillory/base/devtools/integration_tests/IntegrationTestController.h"

using namespace Quillory;
using Result = IntegrationTestResult::Result;

namespace {
class SelfTests : public engine::Stage {};
}

/// What the console shows a developer, with the tests of every package that is part of the game.
TEST_F(SelfTests, OnlyThoseOfServicesThatNeedThePublisherFailWithoutHim) {
    engine::Settings::Replace("config_urls", engine::Json::Items());
    app::StartUp::Run();
    RunFor(5);

    std::set<std::string> failed;
    IntegrationTest::Report symbols;
    for (const auto& test : IntegrationTestController::LoadTests("Quillory/integration_tests.json"))
        for (const IntegrationTestResult& line : IntegrationTestController::Run(*test, symbols))
            if (line.result == Result::Failed) failed.insert(test->name);
    EXPECT_THAT(failed, testing::ElementsAre("Ad Quality", "Attribution", "QuilPulse"));
    for (const IntegrationTestResult& symbol : symbols)
        EXPECT_NE(symbol.result, Result::Failed) << symbol.text;
}
