#pragma once
#include <deque>
#include <functional>

#include "quillory/base/devtools/logs/LogEntry.h"
#include "quillory/Quillory.h"

namespace engine {
class ListView;
}

namespace Quillory {

/// A list of texts, each of one line until it is tapped. Tabs of every package can have one: the template
/// "quillory/console/log-list". It takes texts also while nobody sees it, and follows the newest unless
/// somebody has scrolled up.
class LogList : public engine::Component {
public:
    /// The entry lives until it is beyond the limit or the list is cleared.
    LogEntry& Add(std::string text, const engine::Color& color = {}, int filter = LogEntry::NO_FILTER);
    /// Shows all of its text, as a tap would.
    void Open(LogEntry& entry);
    /// To be called when an entry was changed.
    void Refresh(const LogEntry& entry);
    /// Nothing once it has gone.
    LogEntry* Find(std::uint64_t number);
    void Clear();

    void SetHidden(LogEntry& entry, bool hidden);
    /// Hides those for which the test fails.
    void ShowOnly(const std::function<bool(const LogEntry&)>& isShown);
    int Count() const { return static_cast<int>(entries.size()); }

    /// The full texts of all lists that are logs, in the order in which they came.
    static std::string AllTexts(bool debug);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    void FollowEnd();
    int IndexOf(const LogEntry& entry) const;
    void ShowEntry(engine::SceneObject& row, int item);
    void Toggle(std::uint64_t number);
    void KeepToLimit();

    Ref<engine::ListView> list;
    /// The oldest go first.
    int rows_limit = 10000;
    /// Its texts are copied and saved together with those of other logs.
    bool is_log = true;
    /// Of a text with one line.
    float row_height = 30;

    std::deque<LogEntry> entries;
    /// Something came in while the end was in sight.
    bool follows = false;
    static std::vector<Ref<LogList>> logs;
};

}
