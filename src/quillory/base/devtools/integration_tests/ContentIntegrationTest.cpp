#include "quillory/base/devtools/integration_tests/ContentIntegrationTest.h"

#include "engine/text/Numbers.h"
#include "engine/ui/Label.h"
#include "quillory/base/devtools/console/Console.h"
#include "quillory/base/devtools/console/ConsoleButton.h"
#include "quillory/base/devtools/logs/LogList.h"

using engine::Color;

namespace Quillory {

namespace {

const engine::Registered<ContentIntegrationTest> registered{
    engine::Registered<ContentIntegrationTest>("ContentIntegrationTest")
        .Calls("TogglePause", &ContentIntegrationTest::TogglePause)
        .Calls("ClearWarningIndicator", &ContentIntegrationTest::ClearWarningIndicator)};

using Result = IntegrationTestResult::Result;

constexpr Color COLOR_FAILED{1, 0, 0, 1};
constexpr Color COLOR_SUCCESS{0, 1, 0, 1};
constexpr Color COLOR_WARNING{1, 0.92f, 0.016f, 1};

/// Succeeded, warning, failed.
struct ResultColor {
    const char* hex;
    Color color;
};
constexpr ResultColor logColors[] = {
    {"00FF00FF", COLOR_SUCCESS},
    {"FFEB04FF", COLOR_WARNING},
    {"FF0000FF", COLOR_FAILED},
};
const ResultColor& ColorOf(Result result) {
    return logColors[static_cast<std::size_t>(result)];
}

}

void ContentIntegrationTest::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("status", status);
    field("pause_text", pause_text);
    field("list", list);
}

ConsoleButton* ContentIntegrationTest::Button() const {
    const Console* console = Object().FindInAncestors<Console>();
    return console ? console->GetButtonForTab("Integration tests") : nullptr;
}

void ContentIntegrationTest::TogglePause() {
    UpdateTestResult_State = !UpdateTestResult_State;
    pause_text->SetText(UpdateTestResult_State ? "Pause" : "Continue");
}

void ContentIntegrationTest::ClearWarningIndicator() {
    if (ConsoleButton* button = Button()) button->SetWarningEnabled(false);
}

void ContentIntegrationTest::UpdateTimer(float timer) {
    if (!UpdateTestResult_State) return;
    if (timer > -1) {
        // Nobody reads it while the tab is away.
        if (IsRunning())
            status->SetText("Time till next attempt: " + engine::NumberText(engine::RoundToEven(timer, 2)));
        return;
    }
    status->SetText("All integration tests passed");
    if (ConsoleButton* button = Button()) {
        button->HasError = false;
        button->SetWarningEnabled(false);
    }
}

void ContentIntegrationTest::UpdateTestResult(const IntegrationTest::Report& results) {
    if (!UpdateTestResult_State || results.empty()) return;
    const IntegrationTestResult& header = results.front();
    ConsoleButton* button = Button();
    if (button &&
        (header.result == Result::Failed || (header.result == Result::Warning && !button->HasError))) {
        button->HasError |= header.result == Result::Failed;
        button->SetWarningColor(header.result == Result::Failed ? COLOR_FAILED : COLOR_WARNING);
        button->SetWarningEnabled(true);
    }

    std::string text;
    for (const IntegrationTestResult& result : results)
        text += std::string("<color=#") + ColorOf(result.result).hex + ">" + result.text + "</color>\n";
    const auto known = integration_test_entries.find(header.text);
    LogEntry* entry = known == integration_test_entries.end() ? nullptr : list->Find(known->second);
    if (!entry) entry = &list->Add("");
    integration_test_entries[header.text] = entry->number;
    entry->full_text = text;
    entry->short_text = LogEntry::FirstLine(header.text, 100);
    entry->color = ColorOf(header.result).color;
    list->Refresh(*entry);
}

}
