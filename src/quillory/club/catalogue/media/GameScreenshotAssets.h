#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "quillory/Quillory.h"

namespace Quillory::Subscription {

struct GamesTabGame;

/// The answer of the service that knows where archives are.
struct GameZipGETResponse {
    bool success = false;
    std::string url;
    int duration = 0;

    void Fields(engine::FieldVisitor& field);
    std::string ToString() const;
};

/// Pictures of the catalogue's games: an archive for each game, fetched when somebody looks at that game.
/// Names of archives are "214_3" for the third one of game 214, and so are the folders that they are unpacked
/// into.
class GameScreenshotAssets {
public:
    GameScreenshotAssets() = default;
    GameScreenshotAssets(std::filesystem::path screenshotsPath, std::string urlGeneratorLink,
                         const std::vector<std::string>& gameScreenshotData);

    /// The archive that the server has for a game.
    std::optional<std::string> GetDownloadedZipData(int gameId) const;
    /// The latest one on this device.
    std::optional<std::string> GetSavedZipData(int gameId) const;
    std::filesystem::path ScreenshotsZipPath(const std::string& name) const { return screenshotsPath / name; }
    /// The pictures on this device.
    std::vector<std::filesystem::path> GetScreenshotAssetPaths(const GamesTabGame& game) const;

    /// Fetches the server's archive unless it is here already or on its way.
    void LoadScreenshotZipFile(std::shared_ptr<GamesTabGame> game) const;
    /// The same, although it is here: its files are damaged.
    void ReplaceScreenshotZipFile(std::shared_ptr<GamesTabGame> game) const;
    std::string FormZipFileGetRequestURL(const std::string& name) const;
    /// -1 for a name that is none of an archive.
    static int GetZipDataVersion(const std::optional<std::string>& name);

private:
    static Task<> Load(GameScreenshotAssets assets, std::shared_ptr<GamesTabGame> game, std::string name);
    /// In the order of their names.
    std::vector<std::string> SavedVersions(int gameId) const;
    void DeleteOldZipVersions(int gameId) const;

    std::filesystem::path screenshotsPath;
    std::string urlGeneratorLink;
    std::vector<std::string> gameScreenshotData;
};

}
