#pragma once
#include <filesystem>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/config/VezaRureTabAssets.h"

namespace Quillory::Subscription {

struct SubscriptionData;

/// What the club's server has sent for the tabs, kept on this device. Of everything there is one whole
/// version at any time: an old one goes when the new one is in its place and nobody shows the old one any
/// more.
class SubscriptionAssets {
public:
    // --- nothing before it has come
    static inline std::shared_ptr<GamesTabAssets> GamesTab;
    static inline std::shared_ptr<const VezaRureTabAssets> VezaRureTab;
    /// The archives that the server has now.
    static inline Subscription::GameScreenshotAssets GameScreenshotAssets;

    /// Before the club's configuration is asked for.
    static void Start();
    /// Fetches what the configuration names and this device doesn't have.
    static void Init(const SubscriptionData& document);
    /// Fetches the home tab's banners for the present shape of the screen.
    static void LoadVezarureTabAssets();

    static std::filesystem::path SubscriptionFilesPath();
    /// A folder for each catalogue.
    static std::filesystem::path GamesPath();
    /// The home tab's banners.
    static std::filesystem::path VezarurePath();
    /// A folder for each game's pictures.
    static std::filesystem::path GameScreenshotsPath();

    /// The newest version of the link's file in the folder. Empty without one.
    static std::filesystem::path GetHighestVersionFilePath(const std::string& link,
                                                           const std::filesystem::path& folder);
    static bool IsMediaFileDownloadInProgress(const std::string& name) {
        return downloadingMedia.contains(name);
    }
    /// For the publisher's other games on this device. Nothing happens where they share no folder.
    static void SaveDataToSharedStorage(std::string_view bytes);

private:
    static Task<> LoadCatalogue(std::string url);
    static Task<> FetchCatalogue();
    /// Opens the newest good catalogue on this device, if it is no older than `version`. Deletes damaged
    /// ones.
    static bool OpenCachedCatalogue(int version);
    static bool TryOpen(const std::filesystem::path& folder);
    static Task<> DeleteOldCatalogues();
    static Task<> TryLoadVezarureTabAssets();
    static void DeleteOldBanners();
    /// Fetches anew what has brought a file that cannot be shown, once a day: it may come as it is.
    static void Replace(const std::filesystem::path& unreadable);

    /// The archive that the server has now.
    static inline std::string catalogueUrl;
    /// Names of archives.
    static inline std::set<std::string> downloadingMedia;
    /// Pages may still show older ones than `GamesTab`.
    static inline std::vector<std::weak_ptr<const GamesTabAssets>> openCatalogues;
};

}
