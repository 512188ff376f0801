#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

namespace app {

/// What the program was told when it was started.
struct CommandLine {
    static constexpr const char* Usage =
        "tessary [--data DIR] [--settings FILE]... [--size 1280x720] [--seed N] [--headless] [--script FILE]";

    std::filesystem::path data;
    /// Laid over the game's own in this order.
    std::vector<std::filesystem::path> settings;
    engine::ivec2 size{1280, 720};
    std::optional<std::uint64_t> seed;
    bool isHeadless = false;
    /// "-" for standard input, nothing for a player of flesh and blood.
    std::string script;

    /// Throws `std::runtime_error` with what is wrong.
    static CommandLine Read(std::span<const char* const> arguments);
};

/// "1280x720"; throws `std::runtime_error`.
engine::ivec2 ReadSize(const std::string& text);

}
