#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace Quillory {

/// Writes the store's files on another thread, one save at a time, in order; those that wait for the disk
/// become one. The end of the game waits for it.
///
/// It keeps a copy of the store, which each save brings up to date: so a save costs the main thread no more
/// than what has changed since the one before.
class PendingSaves {
public:
    struct Change {
        std::string key;
        /// Nothing when the key was deleted.
        std::optional<std::string> value;
    };

    static void Add(std::vector<Change> changes, std::filesystem::path folder);
    /// The same with a text of its own, which leaves the copy as it is.
    static void Add(std::string text, std::filesystem::path folder);

    static bool AreUnderWay();
    /// Returns when all have ended.
    static void Finish();
    /// Returns when the one under way has ended; the others never begin. The copy is empty again.
    static void Reset();
};

}
