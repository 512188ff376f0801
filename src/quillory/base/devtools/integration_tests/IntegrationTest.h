#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "quillory/base/versions/ClassRegistry.h"

namespace engine {
class FieldVisitor;
}

namespace Quillory {

/// One line of a test's report. The first one names the test and has its overall result.
struct IntegrationTestResult {
    enum class Result { Succeeded, Warning, Failed };

    std::string text;
    Result result = Result::Succeeded;

    bool operator==(const IntegrationTestResult&) const = default;
};

/// What was built into this app: switches that tests read, and test classes to run.
struct IntegrationTestData {
    std::string argument;
    std::string test_class;
    bool enabled = false;

    void Fields(engine::FieldVisitor& field);
};
struct IntegrationTestDataRoot {
    std::vector<IntegrationTestData> data;

    void Fields(engine::FieldVisitor& field);
    /// An enabled entry has this argument.
    bool IsAnyEnabled(std::string_view argument) const;
    /// The first entry with this argument is enabled.
    bool IsFirstEnabled(std::string_view argument) const;
};

/// A package's own test of whether it was built in, configured and started as it should be. It runs inside
/// the app and shows in the console. A concrete one sets `name` in its constructor and registers itself:
/// `const RegisteredClass<IntegrationTest, QuilAdsTest> registered{"Quillory.QuilAdsTest"};`
class IntegrationTest {
public:
    using Result = IntegrationTestResult::Result;
    using Report = std::vector<IntegrationTestResult>;

    virtual ~IntegrationTest() = default;

    /// Runs the four checks. What it throws is a failure.
    virtual Report TestIntegration();
    /// Whether each of `needed_scripting_symbols` is defined.
    Report GetScriptingSymbolsResults() const;

    std::string name;
    /// Stands in for a class that this build does not have.
    bool class_not_found = false;
    std::vector<std::string> scripting_define_symbols;
    std::vector<std::string> needed_scripting_symbols;
    /// Shown below the line about the configuration, such as the keys of a network.
    std::vector<std::string> network_ids;
    std::shared_ptr<const IntegrationTestDataRoot> integration_data;

protected:
    // A warning is a state that can be tolerated. Of the first two checks it is not even mentioned.
    virtual Result CheckIfPackagesWereAdded() { return Result::Succeeded; }
    virtual Result CheckIfScriptingSymbolsWereAdded() { return Result::Succeeded; }
    virtual Result CheckIfConfigsWereLoaded() { return Result::Succeeded; }
    virtual Result CheckIfPackagesInitialised() { return Result::Succeeded; }
};

}
