#pragma once
#include <string>

#include "engine/maths/Maths.h"
#include "engine/text/DateTime.h"

namespace Quillory::SavedDataManager {

enum class SnapshotStorageType { Local, Online };

/// Everything that the app keeps on the device, as it was at one time.
struct GameSnapshot {
    SnapshotStorageType storage_type = SnapshotStorageType::Local;
    engine::DateTime creation_date;
    std::string name;
    /// Its folder, or the address to get it from.
    std::string path;
};

/// What a developer is told while snapshots are handled.
struct Message {
    enum class Type { Info, Success, Warning, Error };

    std::string text;
    Type type = Type::Info;

    engine::Color GetTextColor() const;
};

}
