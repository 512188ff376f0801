#include "quillory/base/devtools/logs/LogList.h"

#include "engine/ui/widgets/ListView.h"
#include "quillory/base/devtools/logs/LogRow.h"

namespace Quillory {

namespace {

const engine::Registered<LogList> registered{"LogList"};

std::uint64_t latestNumber = 0;

}

std::vector<Ref<LogList>> LogList::logs;

void LogList::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("list", list);
    field("rows_limit", rows_limit);
    field("is_log", is_log);
    field("row_height", row_height);
}

void LogList::OnWake() {
    Listen(list->OnShow, &LogList::ShowEntry);
}

void LogList::OnEnable() {
    list->ScrollToEnd();
}

void LogList::OnUpdate() {
    if (std::exchange(follows, false)) list->ScrollToEnd();
}

/// Whoever reads further up is left there. However many lines come in, a frame scrolls once.
void LogList::FollowEnd() {
    constexpr float NearEnd = 40;
    follows = follows || (IsRunning() && list->IsAtEnd(NearEnd));
}

LogEntry& LogList::Add(std::string text, const engine::Color& color, int filter) {
    if (entries.empty() && is_log) {
        std::erase_if(logs, [this](const auto& known) { return !known || known == this; });
        logs.emplace_back(this);
    }
    FollowEnd();
    LogEntry& entry = entries.emplace_back();
    entry.number = ++latestNumber;
    entry.color = color;
    entry.filter = filter;
    entry.SetText(std::move(text));
    list->Add(row_height);
    KeepToLimit();
    return entry;
}

void LogList::Open(LogEntry& entry) {
    FollowEnd();
    entry.show_full = true;
    Refresh(entry);
}

void LogList::KeepToLimit() {
    while (Count() > std::max(rows_limit, 1)) {
        entries.pop_front();
        list->RemoveFirst();
    }
}

void LogList::Clear() {
    entries.clear();
    list->Clear();
}

int LogList::IndexOf(const LogEntry& entry) const {
    return static_cast<int>(std::ranges::lower_bound(entries, entry.number, {}, &LogEntry::number) -
                            entries.begin());
}

LogEntry* LogList::Find(std::uint64_t number) {
    const auto found = std::ranges::lower_bound(entries, number, {}, &LogEntry::number);
    return found != entries.end() && found->number == number ? &*found : nullptr;
}

void LogList::Refresh(const LogEntry& entry) {
    list->Refresh(IndexOf(entry));
}

void LogList::SetHidden(LogEntry& entry, bool hidden) {
    if (std::exchange(entry.is_hidden, hidden) != hidden)
        list->SetHeight(IndexOf(entry), hidden ? 0 : row_height);
}

void LogList::ShowOnly(const std::function<bool(const LogEntry&)>& isShown) {
    for (LogEntry& entry : entries) SetHidden(entry, !isShown(entry));
}

void LogList::ShowEntry(engine::SceneObject& object, int item) {
    auto& row = object.Get<LogRow>();
    const LogEntry& entry = entries[static_cast<std::size_t>(item)];
    if (row.OnToggle.IsEmpty()) row.OnToggle.Add(this, &LogList::Toggle);
    row.Show(entry);
    list->SetHeight(item, entry.show_full ? row.PreferredHeight() : row_height);
}

void LogList::Toggle(std::uint64_t number) {
    LogEntry* entry = Find(number);
    if (!entry) return;
    entry->show_full = !entry->show_full;
    Refresh(*entry);
}

std::string LogList::AllTexts(bool debug) {
    std::vector<const LogEntry*> all;
    for (const auto& log : logs)
        if (log)
            for (const LogEntry& entry : log->entries)
                if (entry.is_debug_log == debug) all.push_back(&entry);
    std::ranges::sort(all, {}, &LogEntry::number);
    std::string text;
    for (const LogEntry* entry : all) text += entry->full_text + "\n";
    return text;
}

}
