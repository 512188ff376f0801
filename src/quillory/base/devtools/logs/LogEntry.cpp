#include "quillory/base/devtools/logs/LogEntry.h"

#include "engine/text/Utf8.h"

namespace Quillory {

std::string LogEntry::FirstLine(const std::string& text, std::size_t longest) {
    const auto end = text.find('\n');
    const bool hasLine = end != text.npos && end > 0;
    return std::string(
        engine::CutUtf16(std::string_view(text).substr(0, hasLine ? end : text.npos), longest));
}

void LogEntry::SetText(std::string text) {
    constexpr std::size_t Longest = 100;
    full_text = std::move(text);
    short_text = FirstLine(full_text, Longest);
    if (engine::Utf16Length(short_text) >= Longest) short_text += "...";
}

}
