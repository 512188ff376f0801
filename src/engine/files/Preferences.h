#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Texts by key that survive restarts and a reset of the saved game. Main thread.
class Preferences {
public:
    static bool Has(std::string_view key);
    static std::string Get(std::string_view key, std::string_view fallback = {});
    /// In the order of their texts.
    static std::vector<std::string> Keys();
    static void Set(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
    static void DeleteAll();
    /// Changes are on disk when this returns; without it they are written when the game ends in good order.
    static void Flush();
    /// The same on another thread: this returns at once, and the end of the game waits for it.
    static void FlushInBackground();
};

}
