#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"

#include <array>
#include <fstream>
#include <sstream>

#include "engine/drawing/Picture.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "quillory/base/files/ZipUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/catalogue/media/MediaFileName.h"

namespace fs = std::filesystem;

namespace Quillory::Subscription {

namespace {

constexpr std::array<std::string_view, 2> IMAGE_BEGINNINGS{"\x89PNG\r\n\x1a\n", "\xff\xd8\xff"};

void LogUnreadable(const std::exception& error) {
    QuilLogger::LogError(std::string("[SUBSCRIPTION ASSETS] Could not read texture: ") + error.what());
}

/// From any thread. Nothing, with a word in the log, for a damaged picture.
std::shared_ptr<const engine::Picture> ReadPicture(const std::string& path) {
    try {
        const auto file = engine::ReadFileUrl("file://" + path);
        if (!file) return nullptr;
        std::string error;
        auto picture = engine::DecodePicture(std::as_bytes(std::span(*file)), error);
        if (!picture) throw std::runtime_error(path + ": " + error);
        return std::make_shared<engine::Picture>(*std::move(picture));
    } catch (const std::exception& error) {
        LogUnreadable(error);
        return nullptr;
    }
}

engine::Texture* MakeTexture(const fs::path& path, const engine::Picture* picture) {
    if (!picture) return nullptr;
    return &engine::Texture::FromPixels(path.filename(), picture->size, picture->rgba,
                                        engine::Texture::Filter::Smooth, false);
}

/// Beside the folder, where nobody looks for versions.
fs::path UnfinishedBeside(const fs::path& folder) {
    return fs::path(folder) += ".part";
}

/// Whatever goes wrong leaves the place as it was.
bool MakeFolder(const fs::path& place, const std::function<bool(const fs::path&)>& fill) {
    const fs::path fresh = UnfinishedBeside(place.parent_path()) / place.filename();
    bool isDone = false;
    try {
        engine::Files::Delete(fresh);
        fs::create_directories(fresh);
        if (fill(fresh)) {
            fs::create_directories(place.parent_path());
            engine::Files::Delete(place);
            fs::rename(fresh, place);
            isDone = true;
        }
        engine::Files::Delete(fresh);
    } catch (const std::exception& error) {
        QuilLogger::LogError(error.what());
    }
    return isDone;
}

}

// --- files -------------------------------------------------------------------------------------------------

Task<> SubscriptionAssetLoader::PreloadAsset(std::string link, fs::path folder) {
    const std::string name = GetFileNameFromLink(link);
    if (name.empty() || IsLoading(link) || IsValidImage(folder / name)) co_return;
    co_await DownloadAssetAsync(link, folder / name);
}

Task<> SubscriptionAssetLoader::DownloadAssetAsync(std::string link, fs::path path) {
    if (!loadingAssets.insert(link).second) co_return;
    std::error_code isRefused;  // then the download fails, too, and says why
    fs::create_directories(path.parent_path(), isRefused);
    const engine::HttpRequest answer = co_await engine::Http::Get(link, {.file = path});
    if (!answer.HasSucceeded()) QuilLogger::LogError(answer.Error());
    loadingAssets.erase(link);
}

// --- pictures ----------------------------------------------------------------------------------------------

bool SubscriptionAssetLoader::IsValidImage(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::array<char, 8> start{};
    file.read(start.data(), start.size());
    const std::string_view found(start.data(), static_cast<std::size_t>(file.gcount()));
    return std::ranges::any_of(IMAGE_BEGINNINGS,
                               [&](auto beginning) { return found.starts_with(beginning); });
}

engine::Texture* SubscriptionAssetLoader::LoadTexture(const fs::path& path) {
    return MakeTexture(path, ReadPicture(path).get());
}

Task<engine::Texture*> SubscriptionAssetLoader::LoadTextureAsync(std::string path) {
    if (!loadingAssets.insert(path).second) co_return nullptr;
    const auto picture = co_await engine::Background([path] { return ReadPicture(path); });
    loadingAssets.erase(path);
    co_return MakeTexture(path, picture.get());
}

// --- archives ----------------------------------------------------------------------------------------------

Task<SubscriptionAssetLoader::Extraction> SubscriptionAssetLoader::ExtractMediaFromMemoryStream(
    std::string name, fs::path folder, std::string bytes) {
    const auto archive = std::make_shared<std::istringstream>(std::move(bytes));
    co_return co_await Extract(std::move(name), std::move(folder), [archive](const fs::path& place) {
        return ZipUtils::Extract(*archive, place);
    });
}

Task<SubscriptionAssetLoader::Extraction> SubscriptionAssetLoader::ExtractMediaFromArchivePath(
    std::string name, fs::path folder, fs::path archivePath) {
    co_return co_await Extract(std::move(name), std::move(folder), [archivePath](const fs::path& place) {
        return ZipUtils::Extract(archivePath, place);
    });
}

Task<SubscriptionAssetLoader::Extraction> SubscriptionAssetLoader::Extract(
    std::string name, fs::path folder, std::function<bool(const fs::path&)> unpackInto) {
    const std::string stem = fs::path(name).stem();
    Extraction result{.path = folder / stem};
    // The stem of "..zip" would be the folder itself. Two at once would write into each other's files.
    if (IsPlainName(name) && IsPlainName(stem) && loadingAssets.insert(result.path).second) {
        result.success = co_await engine::Background(
            [place = result.path, unpackInto] { return MakeFolder(place, unpackInto); });
        loadingAssets.erase(result.path);
    }
    const std::string where = name + "' to '" + result.path.native() + "'";
    if (result.success) {
        QuilLogger::Log("[SUBSCRIPTION ASSETS] Successfully extracted downloaded media file '" + where);
    } else {
        QuilLogger::LogError("[SUBSCRIPTION ASSETS] Failed extracting downloaded media file '" + where);
    }
    co_return result;
}

void SubscriptionAssetLoader::DeleteLeftovers(const fs::path& folder) {
    engine::Files::Delete(UnfinishedBeside(folder));
}

}
