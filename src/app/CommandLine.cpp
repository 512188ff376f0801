#include "app/CommandLine.h"

#include <charconv>
#include <stdexcept>

namespace app {

namespace {

template <class Number>
bool ReadNumber(std::string_view text, Number& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

}

engine::ivec2 ReadSize(const std::string& text) {
    const std::size_t cross = text.find('x');
    engine::ivec2 size{0};
    if (cross == text.npos || !ReadNumber(std::string_view(text).substr(0, cross), size.x) ||
        !ReadNumber(std::string_view(text).substr(cross + 1), size.y) || size.x < 1 || size.y < 1 ||
        size.x > 16384 || size.y > 16384)
        throw std::runtime_error("\"" + text + "\" is no size like 1280x720");
    return size;
}

CommandLine CommandLine::Read(std::span<const char* const> arguments) {
    CommandLine read;
    while (!arguments.empty()) {
        const std::string option = arguments.front();
        arguments = arguments.subspan(1);
        if (option == "--headless") {
            read.isHeadless = true;
            continue;
        }
        const auto takesValue = {"--data", "--settings", "--size", "--seed", "--script"};
        if (std::find(takesValue.begin(), takesValue.end(), option) == takesValue.end())
            throw std::runtime_error("\"" + option + "\" is no option. These are:\n" + Usage);
        if (arguments.empty()) throw std::runtime_error(option + " needs a value");
        const std::string value = arguments.front();
        arguments = arguments.subspan(1);

        if (option == "--data") read.data = value;
        if (option == "--settings") read.settings.emplace_back(value);
        if (option == "--size") read.size = ReadSize(value);
        if (option == "--script") read.script = value;
        if (option == "--seed" && !ReadNumber(value, read.seed.emplace()))
            throw std::runtime_error("\"" + value + "\" is no whole number for --seed");
    }
    return read;
}

}
