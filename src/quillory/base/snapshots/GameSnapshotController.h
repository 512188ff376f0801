#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "quillory/base/snapshots/GameSnapshot.h"
#include "quillory/base/snapshots/SnapshotServerData.h"
#include "quillory/Quillory.h"

namespace Quillory::SavedDataManager {

/// Keeps what the app has on the device under a name, on the device or on the publisher's server, and puts it
/// back later. Putting back is all or nothing: where it fails, everything is as it was. For developers; main
/// thread.
class GameSnapshotController {
public:
    static inline Event<> FailedCommunicatingWithServerEvent;
    /// Somebody has to log in first.
    static inline Event<const Message&> NotAuthenticatedActionEvent;
    static inline Event<const Message&> MessageEvent;
    static inline Event<const GameSnapshot&> OnSnapshotDeletedEvent;

    /// One of the same name gives way.
    static void CreateSnapshot(const std::string& name, SnapshotStorageType type);
    static void Load(const GameSnapshot& snapshot);
    static void RemoveSnapshot(const GameSnapshot& snapshot);
    static Task<std::vector<GameSnapshot>> GetSnapshots(SnapshotStorageType type);
    static std::vector<GameSnapshot> GetLocalSnapshots();
    static std::optional<GameSnapshot> GetLocalSnapshot(const std::string& name);
    /// Before anything is read: a game that was killed while it put a snapshot in place finds the old or the
    /// new state whole.
    static void CleanUp();
    /// What lies here is of no use to the next run but for `CleanUp`.
    static std::filesystem::path WorkFolder();
    /// The app forgets its player.
    static void ResetSavedData();

    static bool HasSessionToken() { return !session_token.empty(); }
    /// Gives the server's answer, nothing when there was none.
    static Task<std::optional<Data::LoginResponse>> Authenticate(std::string login_username,
                                                                 std::string login_password);

private:
    // On the device
    static std::filesystem::path snapshots_folder_path();
    static std::vector<std::filesystem::path> GetCachedFiles();
    static void CreateSnapshotLocal(const std::string& name);
    static void LoadLocal(const GameSnapshot& snapshot);
    static void RemoveSnapshotLocal(const GameSnapshot& snapshot);
    static void ClearCachedFiles();
    /// Takes the files of a folder in place of the app's own. False when everything is as it was.
    static bool Replace(const std::filesystem::path& folder);

    // On the server
    static Task<std::optional<Data::LoginResponse>> GetSessionToken(std::string login_username,
                                                                    std::string login_password);
    static Task<std::vector<GameSnapshot>> GetOnlineSnapshots();
    static Task<> CreateSnapshotOnline(std::string name);
    static Task<> UploadSnapshot(std::string name, GameSnapshot local);
    static Task<> LoadOnline(GameSnapshot snapshot);
    static void Unpack(const GameSnapshot& snapshot, const std::string& archive);
    static Task<> RemoveSnapshotOnline(GameSnapshot snapshot);
    static bool IsAuthenticated();
    static void TellNotAuthenticated();

    static void Tell(Message::Type type, const std::string& text) { MessageEvent({text, type}); }

    static inline std::string session_token;
};

}
