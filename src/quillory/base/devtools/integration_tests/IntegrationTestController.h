#pragma once
#include <memory>
#include <vector>

#include "quillory/base/devtools/integration_tests/IntegrationTest.h"
#include "quillory/Quillory.h"

namespace Quillory {

class ContentIntegrationTest;

/// Runs the packages' tests again and again, with ever longer pauses, until none of them fails. The console
/// shows what they say, and can pause them.
class IntegrationTestController : public engine::Component {
public:
    using Tests = std::vector<std::unique_ptr<IntegrationTest>>;

    /// Where the results are shown. Without it nothing runs.
    static inline Ref<ContentIntegrationTest> tab;

    /// The tests that a packaged list asks for, the base library's own first. Throws when the list cannot be
    /// read.
    static Tests LoadTests(const std::string& file);
    /// Runs one test and adds the build symbols that it needs. What it throws becomes its report.
    static IntegrationTest::Report Run(IntegrationTest& test, IntegrationTest::Report& symbols);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override { GetTests(); }
    void OnUpdate() override;

private:
    void GetTests();
    void RunAll();

    std::string test_list = "Quillory/integration_tests.json";
    Tests integration_tests;
    /// The list could not be read.
    std::string fault;
    float timer = 5;
    float next_timer = 10;
    bool all_tests_passed = false;
};

}
