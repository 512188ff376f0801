#include <algorithm>

#include "engine/files/Files.h"
#include "quillory/base/club/SubscriptionFacade.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/snapshots/GameSnapshotController.h"

// How `GameSnapshotController` keeps snapshots on the device, and how it puts one in place of the app's
// files.

namespace fs = std::filesystem;

using engine::DataFolder;
using engine::Files;

namespace Quillory::SavedDataManager {

namespace {

constexpr const char* FOLDER_NAME_GAME_SNAPSHOTS = "game_snapshots";

/// What is found again without the player, or belongs to others. Matched anywhere in a path below the
/// persistent folder.
const std::vector<std::string>& ExcludedPaths() {
    static const std::vector<std::string> files_exclude_paths = [] {
        std::vector<std::string> paths{FOLDER_NAME_GAME_SNAPSHOTS, "app_config"};
        if (const std::string file = SubscriptionFacade::ConfigFileName(); !file.empty())
            paths.push_back(file);
        paths.insert(paths.end(),
                     {"cache/", "GoogleService-Info", "vungle_cache/", "no_backup/", ".DS_Store"});
        return paths;
    }();
    return files_exclude_paths;
}

/// A snapshot is one folder below that of all snapshots.
bool IsFolderName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." && name.find('/') == name.npos &&
           name.find('\\') == name.npos && name.find('\0') == name.npos;
}

void RemoveEmptyDirectories(const fs::path& root_directory) {
    for (const fs::path& path : Files::List(root_directory, Files::Depth::Direct)) {
        if (!fs::is_directory(path) || fs::is_symlink(path)) continue;
        RemoveEmptyDirectories(path);
        if (fs::is_empty(path)) fs::remove(path);
    }
}

void Copy(const std::vector<fs::path>& entries, const fs::path& from, const fs::path& to) {
    for (const fs::path& entry : entries) {
        const fs::path target = to / entry.lexically_relative(from);
        if (fs::is_directory(entry)) {
            fs::create_directories(target);
        } else {
            fs::create_directories(target.parent_path());
            Files::Copy(entry, target, Files::IfThere::Overwrite);
        }
    }
}

/// Needs no room on the disk.
void Move(const std::vector<fs::path>& entries, const fs::path& from, const fs::path& to) {
    for (const fs::path& entry : entries) {
        if (fs::is_directory(entry)) continue;
        const fs::path target = to / entry.lexically_relative(from);
        fs::create_directories(target.parent_path());
        fs::rename(entry, target);
    }
}

/// Where one state of the app's files takes the place of another. What lies here tells after a sudden end how
/// far that had come.
struct Replacement {
    static fs::path Folder() { return GameSnapshotController::WorkFolder() / "replacement"; }
    /// What was there before, as long as it may have to come back.
    static fs::path Old() { return Folder() / "old"; }
    static fs::path New() { return Folder() / "new"; }
    /// Names the new files, as long as some of them may stand among the app's.
    static fs::path Arriving() { return Folder() / "arriving"; }

    /// From here on the new state counts.
    static void Conclude() { fs::rename(Old(), Folder() / "gone"); }
    /// Whole again after a second sudden end, too.
    static void GoBack() {
        if (!fs::exists(Old())) return;
        if (const auto names = Files::Read(Arriving())) {
            for (std::size_t from = 0, end; (end = names->find('\0', from)) != names->npos; from = end + 1) {
                const fs::path file = DataFolder::Persistent() / names->substr(from, end - from);
                if (!fs::is_directory(file)) Files::Delete(file);
            }
            Files::Delete(Arriving());
        }
        Move(Files::List(Old()), Old(), DataFolder::Persistent());
    }
};

std::string NamesOfFiles(const fs::path& folder) {
    std::string names;
    for (const fs::path& entry : Files::List(folder))
        if (!fs::is_directory(entry)) names += entry.lexically_relative(folder).native() + '\0';
    return names;
}

GameSnapshot Describe(const fs::path& folder) {
    return {SnapshotStorageType::Local, Files::CreationTime(folder), folder.filename(), folder};
}

}

fs::path GameSnapshotController::WorkFolder() {
    return DataFolder::Get() / "snapshots-under-way";
}

fs::path GameSnapshotController::snapshots_folder_path() {
    return DataFolder::Persistent() / FOLDER_NAME_GAME_SNAPSHOTS;
}

std::vector<fs::path> GameSnapshotController::GetCachedFiles() {
    const fs::path& persistent = DataFolder::Persistent();
    std::vector<fs::path> files = Files::List(persistent);
    std::erase_if(files, [&](const fs::path& file) {
        return std::ranges::any_of(ExcludedPaths(), [&](const std::string& excluded) {
            return file.native().find(excluded, persistent.native().size()) != std::string::npos;
        });
    });
    return files;
}

void GameSnapshotController::CreateSnapshotLocal(const std::string& name) {
    if (name.empty())
        return QuilLogger::LogWarning(
            "GameSnapshotController::CreateSnapshotLocal Empty game snapshot name provided");
    if (!IsFolderName(name))
        return QuilLogger::LogWarning("GameSnapshotController::CreateSnapshotLocal \"" + name +
                                      "\" is no name for a game snapshot");
    SavedData::SaveAtOnce();
    const fs::path folder = snapshots_folder_path() / name;
    const fs::path fresh = WorkFolder() / "fresh";
    Files::Delete(fresh);
    fs::create_directories(fresh);
    Copy(GetCachedFiles(), DataFolder::Persistent(), fresh);
    RemoveEmptyDirectories(fresh);
    fs::create_directories(folder.parent_path());
    Files::Delete(folder);
    fs::rename(fresh, folder);
}

void GameSnapshotController::LoadLocal(const GameSnapshot& snapshot) {
    if (!fs::is_directory(snapshot.path)) {
        const std::string warning = "Failed loading '" + snapshot.name + "' snapshot. Path doesn't exist.";
        QuilLogger::LogWarning(warning);
        return Tell(Message::Type::Warning, warning);
    }
    if (Replace(snapshot.path)) {
        Tell(Message::Type::Success, "Loaded '" + snapshot.name + "'");
    } else {
        Tell(Message::Type::Error, "Failed to load '" + snapshot.name + "'");
    }
}

bool GameSnapshotController::Replace(const fs::path& folder) {
    SavedData::SaveAtOnce();
    const fs::path& persistent = DataFolder::Persistent();
    bool isReplaced = false;
    engine::Guarded("loading a snapshot", [&] {
        Replacement::GoBack();  // in case an earlier one could not be undone
        Files::Delete(Replacement::Folder());
        Copy(Files::List(folder), folder, Replacement::New());
        const std::string names = NamesOfFiles(Replacement::New());
        fs::create_directories(Replacement::Old());
        Move(GetCachedFiles(), persistent, Replacement::Old());
        Files::Write(Replacement::Arriving(), names);
        SavedData::Clear();
        Move(Files::List(Replacement::New()), Replacement::New(), persistent);
        Replacement::Conclude();
        isReplaced = true;
    });
    if (!isReplaced) Replacement::GoBack();
    SavedData::Init(true);
    Files::Delete(Replacement::Folder());
    if (isReplaced) Tell(Message::Type::Success, "Saved data resetted");
    return isReplaced;
}

void GameSnapshotController::CleanUp() {
    if (!fs::exists(WorkFolder())) return;
    engine::Guarded("putting back what a snapshot was to replace", [] {
        Replacement::GoBack();
        Files::Delete(WorkFolder());
    });
}

void GameSnapshotController::ResetSavedData() {
    SavedData::Clear();
    ClearCachedFiles();
    Tell(Message::Type::Success, "Saved data resetted");
}

void GameSnapshotController::ClearCachedFiles() {
    for (const fs::path& file : GetCachedFiles())
        if (!fs::is_directory(file)) Files::Delete(file);
}

void GameSnapshotController::RemoveSnapshotLocal(const GameSnapshot& snapshot) {
    try {
        Files::Delete(snapshot.path);
    } catch (const fs::filesystem_error& error) {
        QuilLogger::Log(
            std::string(
                "GameSnapshotController:RemoveSnapshot, Failed removing snapshot directory. Reason: ") +
            error.what());
        return Tell(Message::Type::Error, "Failed removing snapshot directory. Check console for details.");
    }
    OnSnapshotDeletedEvent(snapshot);
}

std::vector<GameSnapshot> GameSnapshotController::GetLocalSnapshots() {
    if (!fs::exists(snapshots_folder_path())) return {};
    std::vector<GameSnapshot> snapshots;
    try {
        for (const fs::path& folder : Files::List(snapshots_folder_path(), Files::Depth::Direct))
            if (fs::is_directory(folder)) snapshots.push_back(Describe(folder));
    } catch (const fs::filesystem_error& error) {
        QuilLogger::LogError(std::string("The snapshots cannot be listed: ") + error.what());
        return {};
    }
    return snapshots;
}

std::optional<GameSnapshot> GameSnapshotController::GetLocalSnapshot(const std::string& name) {
    const fs::path folder = snapshots_folder_path() / name;
    if (!IsFolderName(name) || !fs::is_directory(folder)) return {};
    std::optional<GameSnapshot> snapshot;
    engine::Guarded("reading a snapshot", [&] { snapshot = Describe(folder); });
    return snapshot;
}

}
