#include "quillory/base/devtools/logs/LogRow.h"

#include "engine/drawing/Screen.h"
#include "engine/settings/Platform.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/devtools/logs/LogEntry.h"

namespace Quillory {

namespace {

const engine::Registered<LogRow> registered{
    engine::Registered<LogRow>("LogRow").Calls("CopyToClipboard", &LogRow::CopyToClipboard)};

constexpr float RoomAroundText = 10;

}

void LogRow::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("button", button);
    field("text", text);
    field("counter_text", counter_text);
    field("copy_button_text", copy_button_text);
    field("mark", mark);
}

void LogRow::OnWake() {
    Listen(button->OnClick, [this] { OnToggle(number); });
}

void LogRow::Show(const LogEntry& entry) {
    if (std::exchange(number, entry.number) != entry.number) {
        engine::Tween::CancelAll(*this);
        copy_button_text->SetText("Copy");
    }
    full_text = entry.full_text;
    SetStyle(entry.show_full);
    const std::size_t end = full_text.find_last_not_of('\n') + 1;
    text->SetText(entry.show_full ? full_text.substr(0, end) : entry.short_text);
    text->SetColor(entry.color);
    if (mark) mark->SetColor(entry.color);
    if (!counter_text) return;
    counter_text->Object().SetActive(entry.counter > 1);
    counter_text->SetText(std::to_string(entry.counter));
}

/// Short texts are cut off at the edge, and an upright screen needs smaller letters.
void LogRow::SetStyle(bool isOpen) {
    constexpr float UprightFontSize = 12;
    if (fontSize == 0) fontSize = text->Style().size;
    engine::TextStyle style = text->Style();
    style.wraps = isOpen;
    style.verticalAlign = isOpen ? engine::VerticalAlign::Top : engine::VerticalAlign::Middle;
    style.size = engine::Screen::Aspect() < 1 ? UprightFontSize : fontSize;
    if (style.wraps != text->Style().wraps || style.size != text->Style().size)
        text->SetStyle(std::move(style));
}

float LogRow::PreferredHeight() const {
    return text->PreferredSize(text->Object().LocalRect().size.x).y + RoomAroundText;
}

void LogRow::CopyToClipboard() {
    constexpr float SecondsOfThanks = 3;
    engine::Platform::CopyToClipboard(full_text);
    copy_button_text->SetText("Coppied!");
    engine::After(this, SecondsOfThanks, [this] { copy_button_text->SetText("Copy"); });
}

}
