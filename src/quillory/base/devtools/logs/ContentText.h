#pragma once
#include <vector>

#include "engine/log/Log.h"
#include "engine/maths/Maths.h"
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory {

class LogList;
struct DebugLog;
struct LogEntry;

/// A log in the console: what the engine logs, what the packages log about their SDKs, or the versions of the
/// packages. It can be paused, copied and saved.
class ContentText : public engine::Component {
public:
    /// One switch for all views.
    static inline bool logsActive = true;
    /// Nobody has to be warned of what is in the log any more.
    static inline Event<> WarningsSeen;
    /// Something that belongs into the log, and that nobody but the console has to hear.
    static inline Event<const DebugLog&> Printed;

    /// A message that comes again counts up the last one.
    void AddLog(const DebugLog& log);
    /// `color` is a place in the view's list of colours; `filter` the service that logged it.
    LogEntry& AddLog(const std::string& text, int color, int filter = -1);
    /// What a command has to say, in the look of an ordinary message.
    void Answer(const std::string& text);

    // --- buttons
    /// Of all views at once. What comes in a pause is lost.
    void ChangePauseState();
    void ClearWarningIndicator();
    /// The packages' lines about their SDKs, or all others.
    void CopyLogs(bool debug_logs);
    void SaveLogs(bool debug_logs);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    static std::string GetLogsText();
    static void PrintLog(const std::string& text);
    void FillLogs();
    void ShowPauseState();

    Ref<LogList> list;
    Ref<engine::Label> stop_button_text;
    std::vector<engine::Color> log_colors;
    bool isSDKLogs = false;

    /// The newest message of the engine's log.
    std::string lastText;
    std::uint64_t lastEntry = 0;
};

}
