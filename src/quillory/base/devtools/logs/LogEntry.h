#pragma once
#include <cstdint>
#include <string>

#include "engine/maths/Maths.h"

namespace Quillory {

/// One text in a list of the console. The list makes it; a row shows it while it is in sight.
struct LogEntry {
    static constexpr int NO_FILTER = -1;

    /// Tells entries apart and grows with each new one, in whatever list.
    std::uint64_t number = 0;
    std::string full_text;
    /// The first line, or its first 100 characters.
    std::string short_text;
    engine::Color color;
    /// The number of the service that logged it.
    int filter = NO_FILTER;
    bool is_debug_log = false;
    bool show_full = false;
    bool is_hidden = false;
    /// How often it was logged in a row.
    int counter = 1;

    void SetText(std::string text);
    /// The first line, cut after so many characters.
    static std::string FirstLine(const std::string& text, std::size_t longest);
};

}
