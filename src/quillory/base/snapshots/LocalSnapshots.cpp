#include <algorithm>

#include "engine/files/Crypto.h"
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

/// What is found again without the player, or belongs to others. Matched anywhere in a path.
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

GameSnapshot Describe(const fs::path& folder) {
    return {SnapshotStorageType::Local, Files::CreationTime(folder), folder.filename(), folder};
}

}

fs::path GameSnapshotController::snapshots_folder_path() {
    return DataFolder::Persistent() / FOLDER_NAME_GAME_SNAPSHOTS;
}

std::vector<fs::path> GameSnapshotController::GetCachedFiles() {
    std::vector<fs::path> files = Files::List(DataFolder::Persistent());
    std::erase_if(files, [](const fs::path& file) {
        return std::ranges::any_of(ExcludedPaths(), [&](const std::string& excluded) {
            return file.native().find(excluded) != std::string::npos;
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
    Files::Delete(folder);
    fs::create_directories(folder);
    Copy(GetCachedFiles(), DataFolder::Persistent(), folder);
    RemoveEmptyDirectories(folder);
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
    const fs::path before = DataFolder::Get() / ("before-snapshot-" + engine::RandomIdentifier());
    bool isEmpty = false;
    bool isReplaced = false;
    engine::Guarded("loading a snapshot", [&] {
        Move(GetCachedFiles(), persistent, before);
        isEmpty = true;
        SavedData::Clear();
        Copy(Files::List(folder), folder, persistent);
        isReplaced = true;
    });
    if (!isReplaced) {
        if (isEmpty) ClearCachedFiles();
        if (fs::exists(before)) Move(Files::List(before), before, persistent);
    }
    SavedData::Init(true);
    Files::Delete(before);
    if (isReplaced) Tell(Message::Type::Success, "Saved data resetted");
    return isReplaced;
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
