#include "quillory/base/devtools/integration_tests/IntegrationTest.h"

#include <algorithm>

#include "engine/authored/Fields.h"

namespace Quillory {

void IntegrationTestData::Fields(engine::FieldVisitor& field) {
    field("argument", argument);
    field("test_class", test_class);
    field("enabled", enabled);
}

void IntegrationTestDataRoot::Fields(engine::FieldVisitor& field) {
    field("data", data);
}

bool IntegrationTestDataRoot::IsAnyEnabled(std::string_view argument) const {
    return std::ranges::any_of(
        data, [&](const IntegrationTestData& entry) { return entry.enabled && entry.argument == argument; });
}

bool IntegrationTestDataRoot::IsFirstEnabled(std::string_view argument) const {
    const auto first = std::ranges::find(data, argument, &IntegrationTestData::argument);
    return first != data.end() && first->enabled;
}

IntegrationTest::Report IntegrationTest::TestIntegration() {
    network_ids.clear();
    Report report{{name}};
    if (class_not_found) {
        report.front().result = Result::Failed;
        report.push_back({"Could not find test class", Result::Failed});
        return report;
    }

    bool hasFailed = false;
    bool hasWarned = false;
    const auto add = [&](Result result, const std::string& text) {
        hasFailed |= result == Result::Failed;
        hasWarned |= result == Result::Warning;
        report.push_back({text, result});
    };

    if (const Result added = CheckIfPackagesWereAdded(); added != Result::Warning)
        add(added, added == Result::Failed ? "Packages were not added" : "Packages were added");
    if (const Result added = CheckIfScriptingSymbolsWereAdded(); added != Result::Warning)
        add(added,
            added == Result::Failed ? "Scripting symbols were not added" : "Scripting symbols were added");

    const Result loaded = CheckIfConfigsWereLoaded();
    std::string information = network_ids.empty() ? "" : "\nInfo:";
    for (const std::string& id : network_ids) information += "\n" + id;
    add(loaded, (loaded == Result::Failed ? "Configs were not loaded" : "Configs were loaded") + information);

    const Result started = CheckIfPackagesInitialised();
    add(started, started == Result::Failed    ? "Packages were not initialised"
                 : started == Result::Warning ? "Ad services disabled"
                                              : "Packages were initialised");

    report.front().result = hasWarned ? Result::Warning : hasFailed ? Result::Failed : Result::Succeeded;
    return report;
}

IntegrationTest::Report IntegrationTest::GetScriptingSymbolsResults() const {
    Report report;
    for (const std::string& symbol : needed_scripting_symbols) {
        const bool isDefined = std::ranges::count(scripting_define_symbols, symbol) > 0;
        report.push_back({symbol, isDefined ? Result::Succeeded : Result::Failed});
    }
    return report;
}

}
