#include "quillory/club/catalogue/SubscriptionAssets.h"

#include <algorithm>
#include <limits>

#include "engine/files/Files.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/club/catalogue/media/MediaFileName.h"
#include "quillory/club/catalogue/media/MediaTroubles.h"
#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/layout/ScreenShape.h"

namespace fs = std::filesystem;

namespace Quillory::Subscription {

namespace {

constexpr const char* CATALOGUE_FILE = "config.json";
/// In bytes. A small archive can hold a text that no memory can take.
constexpr std::uintmax_t LARGEST_CATALOGUE = 4 << 20;
constexpr int ANY_VERSION = std::numeric_limits<int>::min();
/// Seconds between two looks whether a page still shows an old catalogue.
constexpr double CHECK_INTERVAL = 0.5;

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

/// Throws when there is none.
std::string TextOfCatalogue(const fs::path& folder) {
    const fs::path file = folder / CATALOGUE_FILE;
    if (fs::file_size(file) > LARGEST_CATALOGUE) throw std::runtime_error("its text is too long");
    auto text = engine::Files::ReadText(file);
    if (!text) throw std::runtime_error("there is no " + std::string(CATALOGUE_FILE));
    return *std::move(text);
}

/// From any thread. Throws when nobody could open it.
void CheckCatalogue(const fs::path& folder) {
    GamesTabAssets().Read(TextOfCatalogue(folder));
}

struct Banner {
    std::string link;
    std::string fileName;
    bool isImage;

    fs::path Path() const { return SubscriptionAssets::VezarurePath() / fileName; }
    /// An empty file is what a loss of power may leave.
    bool IsThere() const {
        return !SubscriptionAssetLoader::IsLoading(link) && fs::exists(Path()) && !fs::is_empty(Path());
    }
    /// Its own file, or what stands in for it until that is whole.
    bool Needs(const std::string& name) const {
        if (name == fileName) return true;
        return !IsThere() && GetVersionlessName(name) == GetVersionlessName(fileName);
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
        MediaTroubles::ForgetOld();
    });
    // The configuration, which names banners for each shape, can come before there is a panel.
    ScreenShape::UpdateOrientationPlacement();
    SubscriptionAssetLoader::OnUnreadable.Add(engine::Forever, &SubscriptionAssets::Replace);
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

void SubscriptionAssets::Replace(const fs::path& unreadable) {
    const fs::path place = unreadable.lexically_relative(SubscriptionFilesPath());
    if (std::distance(place.begin(), place.end()) < 2 || *place.begin() == "..") return;
    const fs::path folder = SubscriptionFilesPath() / *place.begin();
    const std::string name = *std::next(place.begin());
    const std::string trouble = "unreadable " + name;
    if (MediaTroubles::Know(trouble)) return;
    MediaTroubles::Remember(trouble);

    if (folder == VezarurePath()) {
        engine::Files::Delete(unreadable);
        LoadVezarureTabAssets();
    } else if (folder == GamesPath()) {
        if (fs::path(GetFileNameFromLink(catalogueUrl)).stem() == name) FetchCatalogue();
    } else if (GamesTab) {
        for (GamesTabGame& game : GamesTab->apps)
            if (GameScreenshotAssets.GetDownloadedZipData(game.id) == name)
                GameScreenshotAssets.ReplaceScreenshotZipFile({GamesTab, &game});
    }
}

// --- the catalogue -----------------------------------------------------------------------------------------

Task<> SubscriptionAssets::LoadCatalogue(std::string url) {
    catalogueUrl = url;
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
    // An older one is better than none, also when the new one is long in coming.
    if (!GamesTab) OpenCachedCatalogue(ANY_VERSION);
    co_await FetchCatalogue();
}

Task<> SubscriptionAssets::FetchCatalogue() {
    const std::string url = catalogueUrl;
    const std::string name = GetFileNameFromLink(url);
    if (!downloadingMedia.insert(name).second) co_return;
    const bool isNew = co_await SubscriptionAssetLoader::FetchArchive(
        name, url, GamesPath(),
        "[SUBSCRIPTION ASSETS] Failed downloading media file from url: '" + url + "'...", &CheckCatalogue);
    // A still newer one may have come meanwhile.
    if (isNew) OpenCachedCatalogue(GetFileVersion(name));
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
        GamesTab = GamesTabAssets::ManualConstructor(folder, TextOfCatalogue(folder), GameScreenshotAssets);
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
        // What is on its way may be for a screen that was turned meanwhile. Whoever asked for it cleans up.
        if (!SubscriptionAssetLoader::IsOnItsWay(name) &&
            std::ranges::none_of(banners, [&](const Banner& banner) { return banner.Needs(name); }))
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
