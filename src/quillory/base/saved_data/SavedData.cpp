#include "quillory/base/saved_data/SavedData.h"

#include <charconv>
#include <limits>
#include <stdexcept>

#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/log/Log.h"
#include "engine/text/Numbers.h"
#include "engine/time/Random.h"
#include "quillory/base/analytics/MobileAnalytics.h"
#include "quillory/base/device/MathUtils.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/ErrorReports.h"
#include "quillory/base/saved_data/PendingSaves.h"
#include "quillory/base/saved_data/SavedDataFile.h"

using engine::DataFolder;
using engine::DateTime;
using engine::Preferences;

namespace Quillory {

namespace {

// In the preference store only.
constexpr std::string_view persistentPathKey = "android_persistentDataPath";
/// "1" once the preference store mirrors every pair.
constexpr std::string_view hasBackupKey = "PlayerPref_has_backup";

/// Grows with the saves, and so tells of which moment the file and the mirror are.
constexpr std::string_view revisionKey = "saved_data_revision";

/// What the store knows of its player and runs.
struct Figures {
    std::string player_id;
    bool first_run = false;
    int session_num = 1;
    double total_play_time = 0;
    double first_launch_timestamp = 0;
    int first_launch_version_code = 0;
    int last_launch_version_code = 0;
};

Figures figures;

/// Nothing before `Init`.
std::optional<SavedPairs> pairs;
/// Since the last save.
std::vector<PendingSaves::Change> changes;
bool isInitialized = false;
int revision = 0;

bool autosave_enabled = true;
double autosave_timeout = 1;
bool has_modifications = false;
double time_since_first_modification = 0;

void MarkModified() {
    if (std::exchange(has_modifications, true)) return;
    time_since_first_modification = 0;
    SavedData::SetInt(revisionKey, ++revision);
}

/// The preference store serves keys that the file has lost.
std::optional<std::string> Find(std::string_view key) {
    if (const std::string* value = pairs ? pairs->Find(key) : nullptr) return *value;
    if (Preferences::Has(key)) return Preferences::Get(key);
    return {};
}

bool HasFile(const std::filesystem::path& folder) {
    std::error_code cannotBeEntered;
    return std::filesystem::exists(folder / SavedDataFile::SAVED_DATA_FILE, cannotBeEntered);
}

int ReadRevision(std::string_view text) {
    constexpr int Most = std::numeric_limits<int>::max() / 2;
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::clamp(number, 0, Most);
}

/// The store holds what the file had, the mirror what it has. Afterwards both hold the newer one whole.
void AgreeWithMirror(bool isFileWanted) {
    const std::string* found = pairs->Find(revisionKey);
    const int ofFile = found ? ReadRevision(*found) : 0;
    const int ofMirror = ReadRevision(Preferences::Get(revisionKey));
    revision = std::max(ofFile, ofMirror);
    if (ofMirror > ofFile && !isFileWanted) pairs.emplace();

    for (const std::string& key : Preferences::Keys()) {
        if (key == persistentPathKey || key == hasBackupKey || pairs->Find(key)) continue;
        if (ofFile > ofMirror) {
            Preferences::Delete(key);
        } else {
            pairs->Set(key, Preferences::Get(key));
        }
    }
    for (const auto& [key, value] : *pairs) Preferences::Set(key, value);
}

/// Tells the analytics that the mirror had to help, and why.
void ReportRecovery(std::string_view error_cause) {
    engine::Guarded("reporting a recovery of saved data", [&] {
        MobileAnalytics::LogEvent("saved_data_recovered", {{"error_cause", error_cause}});
    });
}

/// Seconds, 0 for a number that cannot be so many.
double ReadSeconds(std::string_view key, double most) {
    const double seconds = SavedData::GetDouble(key, 0);
    return seconds >= 0 && seconds <= most ? seconds : 0;
}

std::string NewPlayerId() {
    std::string id = DateTime::UtcNow().Format("fff");
    for (int i = 0; i < 13; ++i) id += "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ"[engine::Random::Int(0, 36)];
    return id;
}

void CreatePlayer() {
    figures.first_run = true;
    figures.first_launch_timestamp = DateTime::UtcNow().ToUnix();
    figures.first_launch_version_code = SystemUtils::GetVersionCode();
    figures.last_launch_version_code = figures.first_launch_version_code;
    QuilLogger::Log("SavedData doesn't exist, creating new.");
    figures.player_id = NewPlayerId();
    Preferences::Set(persistentPathKey, DataFolder::Persistent().native());
}

void RestorePlayer() {
    constexpr int MostSessions = std::numeric_limits<int>::max();
    constexpr double ThirtyYears = 1e9;
    constexpr double EndOfCalendar = 253402300800;  // the year 10000
    figures.player_id = SavedData::GetString("player_id", {});
    figures.session_num = std::min(SavedData::GetInt("session_num", 0), MostSessions - 1) + 1;
    figures.total_play_time = ReadSeconds("total_play_time", ThirtyYears);
    figures.first_launch_timestamp = ReadSeconds("first_launch_timestamp", EndOfCalendar);
    figures.first_launch_version_code = SavedData::GetInt("first_launch_version_code", 0);
    figures.last_launch_version_code = SavedData::GetInt("last_launch_version_code", 0);
}

/// Takes the figures of another store as the own ones. Throws when one of them is missing or no number.
void TakeFigures(const SavedPairs& dictionary) {
    const auto value = [&](std::string_view key) -> const std::string& {
        if (const std::string* found = dictionary.Find(key)) return *found;
        throw std::invalid_argument("There is no " + std::string(key));
    };
    const auto number = [&](std::string_view key) {
        if (const auto whole = engine::ReadInteger<int>(value(key))) return *whole;
        throw std::invalid_argument(std::string(key) + " is no whole number");
    };
    const auto timestamp = engine::Culture::Current().ParseNumber(value("first_launch_timestamp"));
    if (!timestamp) throw std::invalid_argument("first_launch_timestamp is no number");
    Figures taken = figures;
    taken.player_id = value("player_id");
    taken.session_num = number("session_num");
    taken.total_play_time = number("total_play_time");
    taken.first_launch_timestamp = *timestamp;
    taken.first_launch_version_code = number("first_launch_version_code");
    figures = taken;
}

void StoreFigures() {
    SavedData::SetString("player_id", figures.player_id);
    SavedData::SetInt("session_num", figures.session_num);
    SavedData::SetInt("total_play_time", static_cast<int>(engine::RoundToEven(figures.total_play_time, 0)));
    SavedData::SetDouble("first_launch_timestamp", figures.first_launch_timestamp);
    SavedData::SetInt("first_launch_version_code", figures.first_launch_version_code);
    SavedData::SetInt(revisionKey, revision);
}

void EndSave() {
    Preferences::FlushInBackground();
    has_modifications = false;
}

}

const std::string& SavedData::player_id = figures.player_id;
const bool& SavedData::first_run = figures.first_run;
const int& SavedData::session_num = figures.session_num;
const double& SavedData::total_play_time = figures.total_play_time;
const double& SavedData::first_launch_timestamp = figures.first_launch_timestamp;
const int& SavedData::first_launch_version_code = figures.first_launch_version_code;
const int& SavedData::last_launch_version_code = figures.last_launch_version_code;
const bool& SavedData::initialized = isInitialized;

void SavedData::Init(bool force) {
    if (isInitialized && !force) return;
    PendingSaves::Reset();  // they are older than the files that are read now
    figures = {};
    pairs.emplace();
    changes.clear();
    has_modifications = false;
    ErrorReports::Reset();

    const std::filesystem::path& folder = DataFolder::Persistent();
    const std::filesystem::path rememberedFolder = Preferences::Get(persistentPathKey, folder.native());
    if (rememberedFolder != folder) {
        ReportRecovery("data_path_changed");
        Preferences::Set(persistentPathKey, folder.native());
    }
    const bool hasFile = HasFile(rememberedFolder) || HasFile(folder);
    if (hasFile) pairs = SavedDataFile::GetSavedData(folder).ToDictionary();

    const bool hasMirror = Preferences::Get(hasBackupKey, "0") != "0";
    if (pairs->IsEmpty() && !hasMirror) {
        CreatePlayer();
    } else {
        if (pairs->IsEmpty()) ReportRecovery(hasFile ? "file_parse_failed" : "file_does_not_exist");
        AgreeWithMirror(force);
        RestorePlayer();
    }
    for (const auto& [key, value] : *pairs) changes.push_back({key, value});
    SetInt("last_launch_version_code", SystemUtils::GetVersionCode());
    Preferences::Set(hasBackupKey, "1");
    Save();
    isInitialized = true;
}

bool SavedData::HasKey(std::string_view key) {
    Init(false);
    return Find(key).has_value();
}

int SavedData::GetInt(std::string_view key, int fallback) {
    const auto value = Find(key);
    if (!value) return fallback;
    if (const auto number = engine::ReadInteger<int>(*value)) return *number;
    QuilLogger::LogError("The saved value of " + std::string(key) + " counts as missing, for \"" + *value +
                         "\" is no whole number");
    return fallback;
}

std::string SavedData::GetString(std::string_view key, std::string_view fallback) {
    return Find(key).value_or(std::string(fallback));
}

double SavedData::GetDouble(std::string_view key, double fallback) {
    const auto value = Find(key);
    return value ? MathUtils::ParseDouble(*value, fallback) : fallback;
}

std::string SavedData::GetJSON(std::string_view key, std::string_view fallback) {
    return WithoutQuoteEscapes(GetString(key, fallback));
}

void SavedData::SetInt(std::string_view key, int value) {
    SetString(key, std::to_string(value));
}

void SavedData::SetDouble(std::string_view key, double value) {
    SetString(key, engine::NumberText(value, engine::Culture::Current()));
}

void SavedData::SetString(std::string_view key, std::string_view value) {
    if (!pairs) return;
    pairs->Set(key, value);
    changes.push_back({std::string(key), std::string(value)});
    Preferences::Set(key, value);
    MarkModified();
}

void SavedData::SetJSON(std::string_view key, std::string_view value) {
    std::string escaped;
    for (const char c : value) {
        if (c == '"') escaped += '\\';
        escaped += c;
    }
    SetString(key, escaped);
}

void SavedData::DeleteKey(std::string_view key) {
    if (!pairs) return;
    pairs->Remove(key);
    changes.push_back({std::string(key), std::nullopt});
    Preferences::Delete(key);
    MarkModified();
}

bool SavedData::Save() {
    if (!pairs) {
        QuilLogger::LogError("Failed saving data.");
        return false;
    }
    StoreFigures();
    PendingSaves::Add(std::exchange(changes, {}), DataFolder::Persistent());
    EndSave();
    return true;
}

bool SavedData::IsWritten() {
    return !PendingSaves::AreUnderWay();
}

void SavedData::SaveAtOnce() {
    Save();
    PendingSaves::Finish();
    Preferences::Flush();
}

bool SavedData::Save(const SavedPairs& dictionary) {
    try {
        TakeFigures(dictionary);
    } catch (const std::invalid_argument&) {
        QuilLogger::LogError("Failed parsing save parameters");
        QuilLogger::LogError("Failed saving data.");
        return false;
    }
    StoreFigures();
    SavedPairs newest;
    for (const auto& [key, value] : dictionary) newest.Set(key, value);
    newest.Set(revisionKey, std::to_string(++revision));  // the mirror keeps what the store holds
    PendingSaves::Add(SavedDataFile::GenerateJSON(newest), DataFolder::Persistent());
    EndSave();
    return true;
}

void SavedData::Clear() {
    PendingSaves::Finish();
    for (const auto name : {SavedDataFile::SAVED_DATA_FILE, SavedDataFile::SAVED_DATA_FILE_TEMP,
                            SavedDataFile::SAVED_DATA_FILE_BACKUP}) {
        const auto path = DataFolder::Persistent() / name;
        if (!std::filesystem::exists(std::filesystem::symlink_status(path))) continue;
        QuilLogger::Log("Data cleared from " + std::string(name));
        engine::Files::Delete(path);
    }
    Preferences::DeleteAll();
    Preferences::Flush();
    if (pairs) pairs.emplace();
    PendingSaves::Reset();
    changes.clear();
}

void SavedData::Export(const std::string& subfolder) {
    PendingSaves::Add(std::exchange(changes, {}), DataFolder::Persistent() / subfolder);
}

void SavedData::SetAutosaveTimeout(double seconds) {
    autosave_timeout = seconds;
}

void SavedData::SetAutosaveState(bool enabled) {
    autosave_enabled = enabled;
}

void SavedData::Update() {
    const double frameTime = TimeUtils::capped_unscaled_delta_time();
    figures.total_play_time += frameTime;
    if (!has_modifications) return;
    time_since_first_modification += frameTime;
    if (autosave_enabled && time_since_first_modification >= autosave_timeout) Save();
}

}
