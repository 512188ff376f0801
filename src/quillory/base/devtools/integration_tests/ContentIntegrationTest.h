#pragma once
#include <map>

#include "quillory/base/devtools/integration_tests/IntegrationTest.h"
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory {

class ConsoleButton;
class LogList;

/// The tab "Integration tests": one entry for each test, in the colour of its result. Its button lights up
/// when something is wrong.
class ContentIntegrationTest : public engine::Component {
public:
    /// Tests run and are shown. While it is off they wait.
    bool UpdateTestResult_State = true;

    /// The seconds until the tests run again, -1 when all have passed.
    void UpdateTimer(float timer);
    /// Shows a report, in place of the test's last one.
    void UpdateTestResult(const IntegrationTest::Report& results);

    // --- buttons
    void TogglePause();
    void ClearWarningIndicator();

    void Fields(engine::FieldVisitor& field) override;

private:
    ConsoleButton* Button() const;

    Ref<engine::Label> status;
    Ref<engine::Label> pause_text;
    Ref<LogList> list;
    /// The numbers of the entries by the names of the tests.
    std::map<std::string, std::uint64_t> integration_test_entries;
};

}
