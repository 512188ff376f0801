#include "quillory/club/catalogue/SubscriptionAssets.h"

#include <algorithm>
#include <limits>

#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/club/catalogue/media/MediaFileName.h"
#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

namespace fs = std::filesystem;

namespace Quillory::Subscription {

namespace {

constexpr const char* CATALOGUE_FILE = "config.json";
constexpr int ANY_VERSION = std::numeric_limits<int>::min();
/// Seconds between two looks whether a page still shows an old catalogue.
constexpr double CHECK_INTERVAL = 0.5;
/// A catalogue may come over a slow line, as long as it comes.
const engine::HttpOptions PATIENTLY{.timeout = 24 * 3600, .maximumSize = 512 << 20};

void Log(const std::string& message) {
    QuilLogger::Log("[SUBSCRIPTION ASSETS] " + message);
}

std::vector<fs::path> ListIfThere(const fs::path& folder) {
    if (!fs::is_directory(folder)) return {};
    return engine::Files::List(folder, engine::Files::Depth::Direct);
}

int VersionOf(const fs::path& path) {
    return GetFileVersion(path.filename().native());
}

/// The newest first.
std::vector<fs::path> Catalogues() {
    auto folders = ListIfThere(SubscriptionAssets::GamesPath());
    std::erase_if(folders,
                  [](const fs::path& path) { return !fs::is_directory(path) || fs::is_empty(path); });
    std::ranges::stable_sort(folders, std::greater(), &VersionOf);
    return folders;
}

struct Banner {
    std::string link;
    std::string fileName;
    bool isImage;

    fs::path Path() const { return SubscriptionAssets::VezarurePath() / fileName; }
    bool IsThere() const { return !SubscriptionAssetLoader::IsLoading(link) && fs::exists(Path()); }
    /// Its own file, or what stands in for it until that is whole.
    bool Needs(const std::string& name) const {
        if (name == fileName) return true;
        const bool isOnItsWay = name.starts_with(fileName + ".part");
        return !IsThere() && (isOnItsWay || GetVersionlessName(name) == GetVersionlessName(fileName));
    }
};

std::vector<Banner> BannersForScreen() {
    std::vector<Banner> banners;
    if (!SubscriptionAssets::VezaRureTab) return banners;
    for (const VezaRureTabVisualAsset* asset : SubscriptionAssets::VezaRureTab->Banners()) {
        banners.push_back({asset->default_asset, "", asset->IsImage(false)});
        banners.push_back({asset->subscribed_asset, "", asset->IsImage(true)});
    }
    for (Banner& banner : banners) banner.fileName = GetFileNameFromLink(banner.link);
    std::erase_if(banners, [](const Banner& banner) { return banner.fileName.empty(); });
    return banners;
}

}

fs::path SubscriptionAssets::SubscriptionFilesPath() {
    return engine::DataFolder::Persistent() / "subscription";
}
fs::path SubscriptionAssets::GamesPath() {
    return SubscriptionFilesPath() / "games";
}
fs::path SubscriptionAssets::VezarurePath() {
    return SubscriptionFilesPath() / "vezarure";
}
fs::path SubscriptionAssets::GameScreenshotsPath() {
    return SubscriptionFilesPath() / "screenshots";
}

void SubscriptionAssets::Start() {
    engine::Guarded("the club's media", [] {
        for (const fs::path& folder : {GamesPath(), VezarurePath(), GameScreenshotsPath()}) {
            fs::create_directories(folder);
            SubscriptionAssetLoader::DeleteLeftovers(folder);
        }
    });
    SubscriptionDataConfig::onDownload.Add(engine::Forever, &SubscriptionAssets::Init);
}

void SubscriptionAssets::Init(const SubscriptionData& document) {
    if (SubscriptionDataConfig::appInfo && SubscriptionDataConfig::appInfo->asset_loading_disabled)
        return Log("Asset loading disabled. Aborting...");
    GameScreenshotAssets = {GameScreenshotsPath(), document.R2_url_endpoint, document.screenshot_files};
    LoadCatalogue(document.media_files.app_assets);
    VezaRureTab = std::make_shared<VezaRureTabAssets>(document.vezarure_main_page);
    LoadVezarureTabAssets();
}

void SubscriptionAssets::SaveDataToSharedStorage(std::string_view bytes) {
    const auto folder = QuilTools::instance ? QuilTools::instance->GetSharedStoragePath() : std::nullopt;
    if (folder) engine::Files::Write(fs::path(*folder) / "subscription_assets.zip", bytes);
}

// --- the catalogue -----------------------------------------------------------------------------------------

Task<> SubscriptionAssets::LoadCatalogue(std::string url) {
    const std::string name = GetFileNameFromLink(url);
    if (name.empty()) {
        Log("Provided media file url is invalid. Aborting...");
        if (!OpenCachedCatalogue(ANY_VERSION))
            Log("No cached subscription assets exist. Cached config was not loaded...");
        co_return;
    }
    const int version = GetFileVersion(name);
    if (OpenCachedCatalogue(version)) {
        Log("Local media file is up to date. Local version: " +
            std::to_string(VersionOf(GamesTab->DataRootPath())) +
            ", server version: " + std::to_string(version) + ". Aborting download...");
        co_return;
    }
    if (!downloadingMedia.insert(name).second) co_return;

    const engine::HttpRequest answer = co_await engine::Http::Get(url, PATIENTLY);
    if (answer.HasSucceeded()) {
        const auto extraction =
            co_await SubscriptionAssetLoader::ExtractMediaFromMemoryStream(name, GamesPath(), answer.Body());
        // A still newer one may have come meanwhile.
        if (extraction.success) OpenCachedCatalogue(version);
    } else {
        QuilLogger::LogWarning("[SUBSCRIPTION ASSETS] Failed downloading media file from url: '" + url +
                               "'...");
        if (!answer.Error().empty()) QuilLogger::LogError(answer.Error());
    }
    downloadingMedia.erase(name);
}

bool SubscriptionAssets::OpenCachedCatalogue(int version) {
    for (const fs::path& folder : Catalogues()) {
        if (VersionOf(folder) < version) break;
        if (TryOpen(folder)) {
            DeleteOldCatalogues();
            return true;
        }
        engine::Guarded("a damaged catalogue", [&] { engine::Files::Delete(folder); });
    }
    return false;
}

bool SubscriptionAssets::TryOpen(const fs::path& folder) {
    try {
        const auto text = engine::Files::ReadText(folder / CATALOGUE_FILE);
        if (!text) throw std::runtime_error("there is no " + std::string(CATALOGUE_FILE));
        GamesTab = GamesTabAssets::ManualConstructor(folder, *text, GameScreenshotAssets);
        openCatalogues.push_back(GamesTab);
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError("[SUBSCRIPTION ASSETS] The catalogue " + folder.native() +
                             " cannot be used: " + error.what());
        return false;
    }
}

Task<> SubscriptionAssets::DeleteOldCatalogues() {
    const auto forget = [] {
        std::erase_if(openCatalogues, [](const auto& catalogue) { return catalogue.expired(); });
    };
    for (forget(); openCatalogues.size() > 1; forget()) co_await Delay(CHECK_INTERVAL);
    if (!GamesTab) co_return;
    const fs::path current = GamesTab->DataRootPath();
    std::vector<fs::path> old = ListIfThere(GamesPath());
    std::erase_if(old, [&](const fs::path& folder) {
        // A newer one has just come and is about to be opened.
        return folder == current || VersionOf(folder) > VersionOf(current);
    });
    if (!old.empty())
        co_await engine::Background([old] { std::ranges::for_each(old, &engine::Files::Delete); });
}

// --- the home tab's banners --------------------------------------------------------------------------------

void SubscriptionAssets::LoadVezarureTabAssets() {
    TryLoadVezarureTabAssets();
}

Task<> SubscriptionAssets::TryLoadVezarureTabAssets() {
    std::vector<Task<>> downloads;
    for (const Banner& banner : BannersForScreen())
        if (banner.isImage || !banner.IsThere())
            downloads.push_back(SubscriptionAssetLoader::PreloadAsset(banner.link, VezarurePath()));
    DeleteOldBanners();
    if (downloads.empty()) co_return;
    for (const Task<>& download : downloads) co_await download;
    DeleteOldBanners();
}

void SubscriptionAssets::DeleteOldBanners() {
    if (!VezaRureTab) return;
    const std::vector<Banner> banners = BannersForScreen();
    for (const fs::path& path : ListIfThere(VezarurePath())) {
        const std::string name = path.filename();
        if (std::ranges::none_of(banners, [&](const Banner& banner) { return banner.Needs(name); }))
            engine::Files::Delete(path);
    }
}

fs::path SubscriptionAssets::GetHighestVersionFilePath(const std::string& link, const fs::path& folder) {
    const std::string name = GetFileNameFromLink(link);
    if (name.empty()) return {};
    fs::path newest;
    for (const fs::path& path : ListIfThere(folder)) {
        const bool isSameFile = GetVersionlessName(path.filename().native()) == GetVersionlessName(name);
        if (isSameFile && (newest.empty() || VersionOf(path) > VersionOf(newest))) newest = path;
    }
    return newest;
}

}
