#include "quillory/base/devtools/integration_tests/IntegrationTestController.h"

#include "engine/authored/Record.h"
#include "engine/files/Content.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/devtools/integration_tests/BaseIntegrationTests.h"
#include "quillory/base/devtools/integration_tests/ContentIntegrationTest.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

namespace {

const engine::Registered<IntegrationTestController> registered{"IntegrationTestController"};

using Result = IntegrationTestResult::Result;

}

void IntegrationTestController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("test_list", test_list);
}

IntegrationTestController::Tests IntegrationTestController::LoadTests(const std::string& file) {
    Tests tests;
    const auto text = engine::ReadPackagedText(file);
    if (!text) {
        QuilLogger::Log("No test integration data file found!");
        return tests;
    }
    const auto root =
        std::make_shared<IntegrationTestDataRoot>(engine::ReadRecord<IntegrationTestDataRoot>(*text));
    tests = BaseIntegrationTests();
    for (const IntegrationTestData& entry : root->data) {
        if (!entry.enabled || entry.test_class.empty()) continue;
        auto test = ClassRegistry<IntegrationTest>::Create(entry.test_class);
        if (!test) {
            test = std::make_unique<IntegrationTest>();
            test->name = entry.test_class;
            test->class_not_found = true;
        }
        tests.push_back(std::move(test));
    }
    for (const auto& test : tests) test->integration_data = root;
    return tests;
}

void IntegrationTestController::GetTests() {
    try {
        integration_tests = LoadTests(test_list);
    } catch (const std::exception& error) {
        fault = error.what();
        QuilLogger::LogError("The list of integration tests cannot be read with error: " + fault);
    }
}

void IntegrationTestController::OnUpdate() {
    if (all_tests_passed || !tab || !tab->UpdateTestResult_State) return;
    timer -= TimeUtils::capped_unscaled_delta_time();
    tab->UpdateTimer(timer);
    if (timer < 0) RunAll();
}

IntegrationTest::Report IntegrationTestController::Run(IntegrationTest& test,
                                                       IntegrationTest::Report& symbols) {
    try {
        IntegrationTest::Report report = test.TestIntegration();
        std::ranges::copy(test.GetScriptingSymbolsResults(), std::back_inserter(symbols));
        return report;
    } catch (const std::exception& error) {
        return {{test.name.empty() ? "Failed test" : test.name, Result::Failed},
                {error.what(), Result::Failed}};
    }
}

void IntegrationTestController::RunAll() {
    all_tests_passed = fault.empty();
    timer = next_timer;
    next_timer *= 2;
    if (!fault.empty())
        tab->UpdateTestResult({{"List of integration tests", Result::Failed}, {fault, Result::Failed}});

    IntegrationTest::Report symbols{{"Scripting Define Symbols"}};
    for (const auto& test : integration_tests) {
        const IntegrationTest::Report report = Run(*test, symbols);
        if (report.front().result == Result::Failed) all_tests_passed = false;
        tab->UpdateTestResult(report);
    }
    if (std::ranges::count(symbols, Result::Failed, &IntegrationTestResult::result) > 0)
        symbols.front().result = Result::Failed;
    tab->UpdateTestResult(symbols);
    if (!all_tests_passed) return;
    timer = -1;
    tab->UpdateTimer(timer);
}

}
