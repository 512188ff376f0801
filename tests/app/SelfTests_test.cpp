#include <gmock/gmock.h>

#include "engine/files/Json.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/devtools/integration_tests/IntegrationTestController.h"

using namespace Quillory;
using Result = IntegrationTestResult::Result;

namespace {
class SelfTests : public engine::Stage {};
}

/// What the console shows a developer, with the tests of every package that is part of the game.
TEST_F(SelfTests, NoPackageFailsItsOwnTest) {
    engine::Settings::Replace("config_urls", engine::Json::Items());
    engine::Instantiate(engine::Templates::Load("quillory/services"));
    RunFor(2);
    // The game shows ads in few of the places that the publisher's apps can have.
    AdServices::state = AdServices::STATE_DISABLED;

    const auto tests = IntegrationTestController::LoadTests("Quillory/integration_tests.json");
    EXPECT_GE(tests.size(), 7u);
    IntegrationTest::Report symbols;
    for (const auto& test : tests)
        for (const IntegrationTestResult& line : IntegrationTestController::Run(*test, symbols))
            EXPECT_NE(line.result, Result::Failed) << test->name << ": " << line.text;
    for (const IntegrationTestResult& symbol : symbols)
        EXPECT_NE(symbol.result, Result::Failed) << symbol.text;
}
