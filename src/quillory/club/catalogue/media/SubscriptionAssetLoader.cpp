#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"

#include <array>
#include <cerrno>
#include <fstream>
#include <sstream>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/log/Log.h"
#include "engine/net/Http.h"
#include "quillory/base/files/ZipUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/catalogue/media/MediaFileName.h"
#include "quillory/club/catalogue/media/MediaTroubles.h"

namespace fs = std::filesystem;

namespace Quillory::Subscription {

namespace {

constexpr std::array<std::string_view, 2> IMAGE_BEGINNINGS{"\x89PNG\r\n\x1a\n", "\xff\xd8\xff"};
constexpr std::array<std::string_view, 1> ARCHIVE_BEGINNING{"PK"};
/// An archive may come over a slow line, as long as it comes.
constexpr double PATIENCE = 24 * 3600;
/// Of an archive or a film, in bytes.
constexpr std::uint64_t MAXIMUM_FILE = 64 << 20;
/// In bytes.
constexpr std::uintmax_t LARGEST_PICTURE = 32 << 20;
/// Bytes of a picture, nearly always the first. A photograph may begin with a long description of itself.
constexpr std::size_t SIZE_STANDS_WITHIN[] = {128 << 10, 2 << 20};
/// Pictures at a time: each can take 30 MB until it is small, and a save must not wait for hundreds of them.
constexpr int MOST_READ_AT_ONCE = 4;

bool BeginsLike(std::span<const std::string_view> beginnings, const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::array<char, 8> start{};
    file.read(start.data(), start.size());
    const std::string_view found(start.data(), static_cast<std::size_t>(file.gcount()));
    return std::ranges::any_of(beginnings, [&](auto beginning) { return found.starts_with(beginning); });
}

struct ReadResult {
    bool isThere = false;
    /// Nothing, with a word in the log, for a damaged one.
    std::optional<engine::Picture> picture;
};

/// From any thread.
ReadResult ReadPicture(const std::string& path, int mostPixels) {
    ReadResult result;
    try {
        result.isThere = fs::exists(path);
        if (!result.isThere) return result;
        if (fs::file_size(path) > LARGEST_PICTURE)
            throw std::runtime_error(path + " is longer than any picture of ours");
        const auto file = engine::ReadFileUrl("file://" + path);
        if (!file) return result;
        std::string error;
        result.picture = engine::DecodePicture(std::as_bytes(std::span(*file)), error, mostPixels);
        if (!result.picture) throw std::runtime_error(path + ": " + error);
        engine::Premultiply(result.picture->rgba);
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("[SUBSCRIPTION ASSETS] Could not read texture: ") + error.what());
    }
    return result;
}

engine::Texture* MakeTexture(const fs::path& path, ReadResult& read) {
    if (read.picture)
        return &engine::Texture::FromPixels(path.filename(), read.picture->size,
                                            std::move(read.picture->rgba));
    if (read.isThere) SubscriptionAssetLoader::OnUnreadable(path);
    return nullptr;
}

/// Pictures and films hardly shrink in an archive. One that holds much more would fill the disk.
void Unpack(const fs::path& file, const fs::path& place) {
    const auto archive = engine::ZipArchive::FromFile(file);
    std::uint64_t size = 0;
    for (const auto& entry : archive.Entries()) size += entry.size;
    if (size == 0) throw std::runtime_error(file.native() + " holds nothing");
    if (size > 2 * MAXIMUM_FILE) throw std::runtime_error(file.native() + " would fill the disk");
    archive.ExtractAll(place);
}

bool IsFull(const std::error_code& refusal) {
    return refusal == std::errc::no_space_on_device || refusal == std::errc::file_too_large ||
           refusal.value() == EDQUOT;
}

/// Beside the folder, where nobody looks for versions.
fs::path UnfinishedBeside(const fs::path& folder) {
    return fs::path(folder) += ".part";
}

/// Whatever goes wrong leaves the place as it was.
SubscriptionAssetLoader::Extraction MakeFolder(const fs::path& place,
                                               const std::function<bool(const fs::path&)>& fill) {
    const fs::path fresh = UnfinishedBeside(place.parent_path()) / place.filename();
    const fs::path old = fs::path(fresh) += ".old";
    SubscriptionAssetLoader::Extraction result{.path = place};
    try {
        for (const fs::path& leftover : {fresh, old}) engine::Files::Delete(leftover);
        fs::create_directories(fresh);
        if (fill(fresh)) {
            fs::create_directories(place.parent_path());
            // To delete it here would take so long that a game may be killed meanwhile.
            if (fs::exists(place)) fs::rename(place, old);
            fs::rename(fresh, place);
            result.success = true;
        }
    } catch (const fs::filesystem_error& error) {
        QuilLogger::LogError(error.what());
        result.lacksRoom = IsFull(error.code());
    } catch (const std::exception& error) {
        QuilLogger::LogError(error.what());
    }
    engine::Guarded("unfinished and old folders", [&] {
        for (const fs::path& leftover : {fresh, old}) engine::Files::Delete(leftover);
    });
    return result;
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
    const engine::HttpRequest answer =
        co_await engine::Http::Get(link, {.file = path, .maximumSize = MAXIMUM_FILE});
    if (!answer.HasSucceeded()) QuilLogger::LogError(answer.Error());
    loadingAssets.erase(link);
}

bool SubscriptionAssetLoader::IsOnItsWay(const std::string& fileName) {
    return std::ranges::any_of(loadingAssets, [&](const std::string& link) {
        const std::string name = GetFileNameFromLink(link);
        return !name.empty() && fileName.starts_with(name + ".part");
    });
}

// --- pictures ----------------------------------------------------------------------------------------------

bool SubscriptionAssetLoader::IsValidImage(const fs::path& path) {
    return BeginsLike(IMAGE_BEGINNINGS, path);
}

std::optional<engine::ivec2> SubscriptionAssetLoader::SizeOf(const fs::path& path) {
    // Whoever reads the whole picture hears what is wrong with it.
    std::ifstream file(path, std::ios::binary);
    std::string beginning;
    std::optional<engine::ivec2> size;
    for (const std::size_t length : SIZE_STANDS_WITHIN) {
        const std::size_t known = beginning.size();
        beginning.resize(length);
        file.read(beginning.data() + known, static_cast<std::streamsize>(length - known));
        beginning.resize(known + static_cast<std::size_t>(file.gcount()));
        size = engine::MeasurePicture(std::as_bytes(std::span(beginning)));
        if (size || !file) break;
    }
    return size;
}

int SubscriptionAssetLoader::PixelsOfScreen() {
    const engine::ivec2 size = engine::Screen::Size();
    return size.x * size.y;
}

Task<engine::Texture*> SubscriptionAssetLoader::LoadTextureAsync(std::string path, int mostPixels) {
    static int readCount = 0;
    if (!loadingAssets.insert(path).second) co_return nullptr;
    while (readCount >= MOST_READ_AT_ONCE) co_await NextFrame;
    ++readCount;
    const auto read = co_await engine::Background(
        [=] { return std::make_shared<ReadResult>(ReadPicture(path, mostPixels)); });
    --readCount;
    engine::Texture* const texture = MakeTexture(path, *read);
    while (texture && !engine::GraphicsDevice::Has(*texture)) co_await NextFrame;
    loadingAssets.erase(path);
    co_return texture;
}

// --- archives ----------------------------------------------------------------------------------------------

Task<bool> SubscriptionAssetLoader::FetchArchive(std::string name, std::string url, fs::path folder,
                                                 std::string messageOfFailure, Check check) {
    if (MediaTroubles::Know(name)) {
        QuilLogger::Log("[SUBSCRIPTION ASSETS] '" + name + "' could not be used today. Aborting download...");
        co_return false;
    }
    const fs::path archive = UnfinishedBeside(folder) / (name + ".archive");
    std::error_code isRefused;  // then the download fails, too, and says why
    fs::create_directories(archive.parent_path(), isRefused);
    const engine::HttpRequest answer =
        co_await engine::Http::Get(url, {.file = archive, .timeout = PATIENCE, .maximumSize = MAXIMUM_FILE});
    Extraction extraction;
    // Neither a full disk nor the page of a hotel's network in its place says anything about the archive.
    bool isDamaged = false;
    if (answer.HasSucceeded()) {
        extraction = co_await ExtractMediaFromArchivePath(name, folder, archive, check);
        isDamaged = !extraction.success && !extraction.lacksRoom && BeginsLike(ARCHIVE_BEGINNING, archive);
    } else {
        QuilLogger::LogWarning(messageOfFailure);
        QuilLogger::LogError(answer.Error());
        isDamaged = answer.Outcome() == engine::HttpOutcome::DataError;
    }
    if (isDamaged) MediaTroubles::Remember(name);
    fs::remove(archive, isRefused);
    co_return extraction.success;
}

Task<SubscriptionAssetLoader::Extraction> SubscriptionAssetLoader::ExtractMediaFromMemoryStream(
    std::string name, fs::path folder, std::string bytes) {
    const auto archive = std::make_shared<std::istringstream>(std::move(bytes));
    co_return co_await Extract(std::move(name), std::move(folder), [archive](const fs::path& place) {
        return ZipUtils::Extract(*archive, place);
    });
}

Task<SubscriptionAssetLoader::Extraction> SubscriptionAssetLoader::ExtractMediaFromArchivePath(
    std::string name, fs::path folder, fs::path archivePath, Check check) {
    co_return co_await Extract(std::move(name), std::move(folder),
                               [archivePath, check](const fs::path& place) {
                                   Unpack(archivePath, place);
                                   if (check) check(place);
                                   return true;
                               });
}

Task<SubscriptionAssetLoader::Extraction> SubscriptionAssetLoader::Extract(
    std::string name, fs::path folder, std::function<bool(const fs::path&)> unpackInto) {
    const std::string stem = fs::path(name).stem();
    Extraction result{.path = folder / stem};
    // The stem of "..zip" would be the folder itself. Two at once would write into each other's files.
    if (IsPlainName(name) && IsPlainName(stem) && loadingAssets.insert(result.path).second) {
        result = co_await engine::Background(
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
