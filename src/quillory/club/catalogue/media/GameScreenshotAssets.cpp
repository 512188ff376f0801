#include "quillory/club/catalogue/media/GameScreenshotAssets.h"

#include "engine/authored/Record.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/catalogue/GamesTabGame.h"
#include "quillory/club/catalogue/media/MediaFileName.h"
#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"

namespace fs = std::filesystem;

namespace Quillory::Subscription {

namespace {

/// Nothing when the service has refused, or was not the one that answered.
std::string LinkIn(std::string_view text) {
    try {
        const auto response = engine::ReadRecord<GameZipGETResponse>(text);
        if (response.success && !response.url.empty()) return response.url;
        QuilLogger::LogWarning("[SCREENSHOT ASSETS] There is no archive to fetch. " + response.ToString());
    } catch (const engine::JsonError& error) {
        QuilLogger::LogError(std::string("[SCREENSHOT ASSETS] ") + error.what());
    }
    return {};
}

}

void GameZipGETResponse::Fields(engine::FieldVisitor& field) {
    field("success", success);
    field("url", url);
    field("duration", duration);
}

std::string GameZipGETResponse::ToString() const {
    return std::string("Success: ") + (success ? "True" : "False") + ", URL: " + url +
           ", Duration: " + std::to_string(duration);
}

GameScreenshotAssets::GameScreenshotAssets(fs::path screenshotsPath, std::string urlGeneratorLink,
                                           const std::vector<std::string>& gameScreenshotData)
    : screenshotsPath(std::move(screenshotsPath)), urlGeneratorLink(std::move(urlGeneratorLink)) {
    std::ranges::copy_if(gameScreenshotData, std::back_inserter(this->gameScreenshotData), &IsPlainName);
}

std::optional<std::string> GameScreenshotAssets::GetDownloadedZipData(int gameId) const {
    const std::string beginning = std::to_string(gameId) + "_";
    for (const std::string& name : gameScreenshotData)
        if (name.starts_with(beginning)) return name;
    return {};
}

std::vector<std::string> GameScreenshotAssets::SavedVersions(int gameId) const {
    std::vector<std::string> names;
    if (!fs::is_directory(screenshotsPath)) return names;
    for (const fs::path& path : engine::Files::List(screenshotsPath, engine::Files::Depth::Direct))
        if (path.filename().native().starts_with(std::to_string(gameId) + "_") && fs::is_directory(path))
            names.push_back(path.filename());
    return names;
}

std::optional<std::string> GameScreenshotAssets::GetSavedZipData(int gameId) const {
    const std::vector<std::string> names = SavedVersions(gameId);
    const auto newest =
        std::ranges::max_element(names, {}, [](const std::string& name) { return GetZipDataVersion(name); });
    if (newest == names.end()) return {};
    return *newest;
}

std::vector<fs::path> GameScreenshotAssets::GetScreenshotAssetPaths(const GamesTabGame& game) const {
    const auto saved = GetSavedZipData(game.id);
    if (!saved) return {};
    auto paths = engine::Files::List(ScreenshotsZipPath(*saved));
    std::erase_if(paths, [](const fs::path& path) { return fs::is_directory(path); });
    return paths;
}

std::string GameScreenshotAssets::FormZipFileGetRequestURL(const std::string& name) const {
    return urlGeneratorLink + "?method=screenshots&file=" + name;
}

int GameScreenshotAssets::GetZipDataVersion(const std::optional<std::string>& name) {
    const bool hasTwoParts = name && std::ranges::count(*name, '_') == 1;
    return hasTwoParts ? GetFileVersion(name->substr(name->find('_') + 1)) : -1;
}

void GameScreenshotAssets::LoadScreenshotZipFile(std::shared_ptr<GamesTabGame> game) const {
    const auto name = GetDownloadedZipData(game->id);
    if (GetZipDataVersion(GetSavedZipData(game->id)) < GetZipDataVersion(name))
        ReplaceScreenshotZipFile(std::move(game));
}

void GameScreenshotAssets::ReplaceScreenshotZipFile(std::shared_ptr<GamesTabGame> game) const {
    const auto name = GetDownloadedZipData(game->id);
    if (name && !game->ScreenshotZipLoading()) Load(*this, std::move(game), *name);
}

Task<> GameScreenshotAssets::Load(GameScreenshotAssets assets, std::shared_ptr<GamesTabGame> game,
                                  std::string name) {
    game->SetScreenshotZipLoading(true);
    const std::string service = assets.FormZipFileGetRequestURL(name);
    const engine::HttpRequest place = co_await engine::Http::Get(service);
    if (!place.HasSucceeded()) {
        QuilLogger::LogWarning("[SCREENSHOT ASSETS] Game screenshot GET method failed from url: '" + service +
                               "'...");
        QuilLogger::LogError(place.Error());
    }

    const std::string url = place.HasSucceeded() ? LinkIn(place.Text()) : std::string();
    const bool isNew =
        !url.empty() &&
        co_await SubscriptionAssetLoader::FetchArchive(
            name, url, assets.screenshotsPath,
            "[SCREENSHOT ASSETS] Failed downloading games screenshot zip file from '" + url + "'...");
    if (isNew) engine::Guarded("old screenshots", [&] { assets.DeleteOldZipVersions(game->id); });
    game->SetScreenshotZipLoading(false);
}

void GameScreenshotAssets::DeleteOldZipVersions(int gameId) const {
    const auto newest = GetSavedZipData(gameId);
    for (const std::string& name : SavedVersions(gameId))
        if (name != newest) engine::Files::Delete(ScreenshotsZipPath(name));
}

}
