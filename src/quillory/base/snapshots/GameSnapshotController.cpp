#include "quillory/base/snapshots/GameSnapshotController.h"

namespace Quillory::SavedDataManager {

engine::Color Message::GetTextColor() const {
    switch (type) {
        case Type::Success:
            return {0, 1, 0, 1};
        case Type::Warning:
            return {1, 235 / 255.0f, 4 / 255.0f, 1};
        case Type::Error:
            return {1, 0, 0, 1};
        default:
            return {1, 1, 1, 1};
    }
}

void GameSnapshotController::CreateSnapshot(const std::string& name, SnapshotStorageType type) {
    if (type == SnapshotStorageType::Local) CreateSnapshotLocal(name);
    if (type == SnapshotStorageType::Online) CreateSnapshotOnline(name);
}

void GameSnapshotController::Load(const GameSnapshot& snapshot) {
    if (snapshot.storage_type == SnapshotStorageType::Local) LoadLocal(snapshot);
    if (snapshot.storage_type == SnapshotStorageType::Online) LoadOnline(snapshot);
}

void GameSnapshotController::RemoveSnapshot(const GameSnapshot& snapshot) {
    if (snapshot.storage_type == SnapshotStorageType::Local) RemoveSnapshotLocal(snapshot);
    if (snapshot.storage_type == SnapshotStorageType::Online) RemoveSnapshotOnline(snapshot);
}

Task<std::vector<GameSnapshot>> GameSnapshotController::GetSnapshots(SnapshotStorageType type) {
    if (type == SnapshotStorageType::Local) co_return GetLocalSnapshots();
    if (type == SnapshotStorageType::Online) co_return co_await GetOnlineSnapshots();
    co_return std::vector<GameSnapshot>();
}

}
