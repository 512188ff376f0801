#pragma once
#include <filesystem>
#include <functional>
#include <set>
#include <string>

#include "engine/drawing/Texture.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// Fetches the club's files, unpacks its archives and reads its pictures. A file or folder appears whole or
/// not at all, whatever ends the game or the connection.
class SubscriptionAssetLoader {
public:
    /// Fetches the link's file into the folder unless a valid picture of that name is there already.
    static Task<> PreloadAsset(std::string link, std::filesystem::path folder);
    static Task<> DownloadAssetAsync(std::string link, std::filesystem::path path);
    /// A link is being fetched, or the picture at a path is being read.
    static bool IsLoading(const std::string& key) { return loadingAssets.contains(key); }
    /// What a download under way writes into.
    static bool IsOnItsWay(const std::string& fileName);
    /// A file that is here but cannot be shown. Whoever finds out says so.
    static inline Event<const std::filesystem::path&> OnUnreadable;

    /// A file that begins like a PNG or a JPEG.
    static bool IsValidImage(const std::filesystem::path& path);
    /// What the file says of its picture, to keep a place for it. Nothing for a missing file, a foreign one
    /// or a gigantic picture.
    static std::optional<engine::ivec2> SizeOf(const std::filesystem::path& path);
    /// Other threads read it and send it to the graphics device. Nothing for a missing or damaged file, for a
    /// gigantic picture, and while the same file is being read for somebody else. The texture belongs to the
    /// caller. A picture with more pixels than that comes smaller.
    static Task<engine::Texture*> LoadTextureAsync(std::string path, int mostPixels = PixelsOfScreen());

    /// Throws when an archive has brought something else than it should. From any thread.
    using Check = std::function<void(const std::filesystem::path& unpacked)>;
    /// Fetches an archive into a file and unpacks it from there, see below. One that is damaged is not
    /// fetched again on this day.
    static Task<bool> FetchArchive(std::string name, std::string url, std::filesystem::path folder,
                                   std::string messageOfFailure, Check check = {});

    struct Extraction {
        bool success = false;
        std::filesystem::path path;
        /// It has failed for want of room. The archive may be good.
        bool lacksRoom = false;
    };
    /// Unpacks an archive on another thread into a folder below `folder`, named after the archive without its
    /// extension. An older one of that name stays until the new one is whole and has passed the check.
    static Task<Extraction> ExtractMediaFromMemoryStream(std::string name, std::filesystem::path folder,
                                                         std::string bytes);
    static Task<Extraction> ExtractMediaFromArchivePath(std::string name, std::filesystem::path folder,
                                                        std::filesystem::path archivePath, Check check = {});
    /// What a game that was killed has left of its extractions into the folder.
    static void DeleteLeftovers(const std::filesystem::path& folder);

private:
    static int PixelsOfScreen();
    static Task<Extraction> Extract(std::string name, std::filesystem::path folder,
                                    std::function<bool(const std::filesystem::path&)> unpackInto);

    static inline std::set<std::string> loadingAssets;
};

}
