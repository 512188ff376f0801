#include <sstream>
#include <stdexcept>

#include "engine/authored/Record.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/settings/Settings.h"
#include "engine/text/Culture.h"
#include "engine/text/Uri.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/files/ZipUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/snapshots/GameSnapshotController.h"

// How `GameSnapshotController` speaks with the publisher's snapshot server.

namespace fs = std::filesystem;

using engine::Http;
using engine::HttpRequest;

namespace Quillory::SavedDataManager {

using Data::ResponseCodes;

namespace {

constexpr const char* GET_SESSION_TOKEN_URL = "/saved_data_manager/login";
constexpr const char* GET_SNAPSHOTS_URL = "/saved_data_manager/get";
constexpr const char* CREATE_SNAPSHOT_URL = "/saved_data_manager/upload";
constexpr const char* DELETE_SNAPSHOTS_URL = "/saved_data_manager/delete";
constexpr const char* CONTENT_TYPE_ZIP = "application/zip";
constexpr const char* CONTENT_TYPE_JSON = "application/json";

/// Seconds after which nobody waits for a silent server any longer.
constexpr int LongestSilence = 15;
/// Snapshots are large, and a developer's line may be slow.
constexpr double LongestTransfer = 3600;
constexpr std::uint64_t LargestSnapshot = 256 << 20;

std::string AddressOf(const char* path) {
    return engine::Settings::Text("snapshot_server_url") + path;
}

std::string AddressOf(const char* path, const std::string& token) {
    return AddressOf(path) + "?" + token + "&bundle_id=" + SystemUtils::GetBundleID();
}

/// Nothing for an empty answer. Throws `engine::JsonError` for one that is no record.
template <class T>
std::optional<T> Read(const HttpRequest& answer) {
    if (answer.Text().empty()) return {};
    return engine::ReadRecord<T>(answer.Text());
}

/// Goes with everything in it when the work is done, however it ends.
struct TemporaryFolder {
    fs::path path = GameSnapshotController::WorkFolder() / engine::RandomIdentifier();
    ~TemporaryFolder() {
        engine::Guarded("a temporary folder", [this] { engine::Files::Delete(path); });
    }
};

}

std::vector<GameSnapshot> Data::GetSnapshotsResponse::GetGameSnapshots() const {
    std::vector<GameSnapshot> snapshots;
    for (const File& file : files) {
        const auto date = engine::Culture::Invariant().ParseDate(file.creation_date);
        if (!date)
            throw std::invalid_argument("The snapshot " + file.name + " has no date but \"" +
                                        file.creation_date + "\"");
        snapshots.push_back({SnapshotStorageType::Online, *date, file.name, file.url});
    }
    return snapshots;
}

void GameSnapshotController::TellNotAuthenticated() {
    NotAuthenticatedActionEvent({"Not authenticated", Message::Type::Error});
}

bool GameSnapshotController::IsAuthenticated() {
    if (!HasSessionToken()) TellNotAuthenticated();
    return HasSessionToken();
}

Task<std::optional<Data::LoginResponse>> GameSnapshotController::GetSessionToken(std::string login_username,
                                                                                 std::string login_password) {
    const HttpRequest answer =
        co_await Http::Get(AddressOf(GET_SESSION_TOKEN_URL),
                           {.headers = {{"login-username", engine::EscapeUriData(login_username)},
                                        {"login-password", engine::EscapeUriData(login_password)}},
                            .maximumSilence = LongestSilence});
    if (!answer.HasSucceeded()) {
        QuilLogger::LogError(answer.Error());
        FailedCommunicatingWithServerEvent();
    }
    co_return Read<Data::LoginResponse>(answer);
}

Task<std::optional<Data::LoginResponse>> GameSnapshotController::Authenticate(std::string login_username,
                                                                              std::string login_password) {
    const auto response = co_await GetSessionToken(login_username, login_password);
    if (response) session_token = response->SID;
    co_return response;
}

Task<std::vector<GameSnapshot>> GameSnapshotController::GetOnlineSnapshots() {
    std::vector<GameSnapshot> none;
    if (!IsAuthenticated()) co_return none;
    const HttpRequest answer =
        co_await Http::Get(AddressOf(GET_SNAPSHOTS_URL, session_token), {.maximumSilence = LongestSilence});
    if (!answer.HasSucceeded()) {
        QuilLogger::Log(answer.Error());
        FailedCommunicatingWithServerEvent();
    }
    const auto response = Read<Data::GetSnapshotsResponse>(answer);
    if (!response) co_return none;
    if (response->status == ResponseCodes::STATUS_SUCCESS) co_return response->GetGameSnapshots();
    if (response->status == ResponseCodes::STATUS_UNAUTHENTICATED) TellNotAuthenticated();
    if (response->status == ResponseCodes::STATUS_FAILED)
        Tell(Message::Type::Error, "Failed retrieving snapshots from server");
    co_return none;
}

Task<> GameSnapshotController::CreateSnapshotOnline(std::string name) {
    if (!IsAuthenticated()) co_return;
    Tell(Message::Type::Info, "Creating '" + name + "' snapshot...");
    const std::string identifier = engine::RandomIdentifier();
    CreateSnapshotLocal(identifier);
    const auto local = GetLocalSnapshot(identifier);
    if (!local) co_return Tell(Message::Type::Error, "Couldn't create local temp snapshot");
    try {
        co_await UploadSnapshot(name, *local);
    } catch (const std::exception& error) {
        QuilLogger::LogError("Failed creating online snapshot '" + name + "'. Message: " + error.what());
        Tell(Message::Type::Error, "Failed creating snapshot. Check console for details.");
    }
    RemoveSnapshot(*local);
}

Task<> GameSnapshotController::UploadSnapshot(std::string name, GameSnapshot local) {
    const TemporaryFolder temporary;
    fs::create_directories(temporary.path);
    const fs::path archive = temporary.path / "snapshot.zip";  // the name is for the server alone
    if (!ZipUtils::Zip(local.path, archive, engine::ZipLevel::Optimal, false))
        co_return Tell(Message::Type::Error, "Failed zipping snapshot");

    const HttpRequest answer = co_await Http::PostFile(
        AddressOf(CREATE_SNAPSHOT_URL, session_token),
        {name, name + ".zip", CONTENT_TYPE_ZIP, engine::Files::Read(archive).value_or("")},
        {.timeout = LongestTransfer});
    if (!answer.HasSucceeded()) {
        QuilLogger::LogError("Failed communicating with server, error: " + answer.Error());
        co_return FailedCommunicatingWithServerEvent();
    }
    const auto response = Read<Data::UploadResponse>(answer);
    if (response && response->status == ResponseCodes::STATUS_SUCCESS) {
        Tell(Message::Type::Success, "Successfully uploaded game snapshot to server.");
    } else {
        Tell(Message::Type::Error, "Failed uploading to server");
    }
}

Task<> GameSnapshotController::LoadOnline(GameSnapshot snapshot) {
    if (!IsAuthenticated()) co_return;
    Tell(Message::Type::Info, "Loading '" + snapshot.name + "' snapshot...");
    const HttpRequest answer = co_await Http::Get(
        snapshot.path,
        {.timeout = LongestTransfer, .maximumSilence = LongestSilence, .maximumSize = LargestSnapshot});
    if (!answer.HasSucceeded()) co_return FailedCommunicatingWithServerEvent();

    const std::string_view type = answer.Header("Content-Type");
    if (type == CONTENT_TYPE_ZIP) co_return Unpack(snapshot, answer.Body());
    if (type != CONTENT_TYPE_JSON)
        co_return Tell(Message::Type::Error, "Unknown content-type for received file.");

    const auto response = engine::ReadRecord<Data::BaseResponse>(answer.Text());
    if (response.status == ResponseCodes::STATUS_UNAUTHENTICATED) {
        TellNotAuthenticated();
    } else if (response.status == ResponseCodes::STATUS_FAILED) {
        Tell(Message::Type::Error, "Server failed to return a snapshot.");
    } else {
        Tell(Message::Type::Error, "Unhandled response from server.");
    }
}

/// Nothing changes before the whole archive has proved sound.
void GameSnapshotController::Unpack(const GameSnapshot& snapshot, const std::string& archive) {
    if (archive.empty()) return Tell(Message::Type::Warning, "Server returned an empty file");
    const TemporaryFolder unpacked;
    std::istringstream stream(archive);
    if (ZipUtils::Extract(stream, unpacked.path) && Replace(unpacked.path)) {
        Tell(Message::Type::Success, "Loaded '" + snapshot.name + "' snapshot");
    } else {
        Tell(Message::Type::Error, "Failed to load '" + snapshot.name + "'");
    }
}

Task<> GameSnapshotController::RemoveSnapshotOnline(GameSnapshot snapshot) {
    if (!IsAuthenticated()) co_return;
    Tell(Message::Type::Info, "Removing " + snapshot.name + " snapshot...");
    const HttpRequest answer = co_await Http::Get(
        AddressOf(DELETE_SNAPSHOTS_URL, session_token) + "&file=" + engine::EscapeUriData(snapshot.name),
        {.maximumSilence = LongestSilence});
    if (!answer.HasSucceeded()) {
        QuilLogger::LogError(answer.Error());
        co_return FailedCommunicatingWithServerEvent();
    }
    const auto response = engine::ReadRecord<Data::BaseResponse>(answer.Text());
    if (response.status == ResponseCodes::STATUS_SUCCESS) {
        OnSnapshotDeletedEvent(snapshot);
    } else if (response.status == ResponseCodes::STATUS_UNAUTHENTICATED) {
        TellNotAuthenticated();
    } else if (response.status == ResponseCodes::STATUS_FAILED) {
        Tell(Message::Type::Error, "Failed deleting snapshot");
    } else {
        Tell(Message::Type::Error, "Unhandled response from server");
    }
}

}
