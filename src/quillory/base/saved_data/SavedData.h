#pragma once
#include <string>
#include <string_view>

#include "quillory/base/saved_data/SavedPairs.h"

namespace Quillory {

/// What the app remembers from start to start: texts by key, each change mirrored into the preference store,
/// all of them written to one file a second after the first change. Main thread.
///
/// README.md draws what lies where, and says what must always hold. Until `Init` has run, setters store
/// nothing and getters know only the mirror.
class SavedData {
public:
    /// `force` reads the files again, however old, for instance after others were put in their place.
    static void Init(bool force);

    /// Runs `Init` if nobody has yet.
    static bool HasKey(std::string_view key);
    // A stored text that is no such number gives the fallback, too, and a line in the log: one damaged
    // character must not keep a child from playing.
    static int GetInt(std::string_view key, int fallback);
    static double GetDouble(std::string_view key, double fallback);
    static std::string GetString(std::string_view key, std::string_view fallback);
    static std::string GetJSON(std::string_view key, std::string_view fallback);

    static void SetInt(std::string_view key, int value);
    static void SetString(std::string_view key, std::string_view value);
    static void SetDouble(std::string_view key, double value);
    /// For texts with quotes in them. Read them with `GetJSON`.
    static void SetJSON(std::string_view key, std::string_view value);
    static void DeleteKey(std::string_view key);

    /// Hands everything over to be written and returns at once. False when nothing will be.
    static bool Save();
    /// All that was handed over is on the disk, or could not be written.
    static bool IsWritten();
    /// Returns when everything is written: nobody knows whether a paused game goes on.
    static void SaveAtOnce();
    /// Writes these pairs instead, whose player becomes the store's own.
    static bool Save(const SavedPairs& dictionary);
    /// Deletes the files and the whole preference store. The player's id and counters return with the next
    /// save, unless `Init(true)` comes first and makes a new player.
    static void Clear();
    /// Writes the store's three files into a folder below the persistent one.
    static void Export(const std::string& subfolder);

    static void SetAutosaveTimeout(double seconds);
    static void SetAutosaveState(bool enabled);
    /// Once a frame: counts the play time and saves when it is time.
    static void Update();

    /// Three digits and 13 characters of 0-9 and A-Z.
    static const std::string& player_id;
    /// Nothing had been saved when this run began.
    static const bool& first_run;
    /// 1 in the first run.
    static const int& session_num;
    /// Seconds in all runs.
    static const double& total_play_time;
    /// Seconds since 1970, with fraction.
    static const double& first_launch_timestamp;
    static const int& first_launch_version_code;
    /// Of the run before this one.
    static const int& last_launch_version_code;
    static const bool& initialized;
};

}
