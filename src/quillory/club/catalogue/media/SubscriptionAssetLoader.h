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

    /// A file that begins like a PNG or a JPEG.
    static bool IsValidImage(const std::filesystem::path& path);
    /// Nothing for a missing or damaged file.
    static engine::Texture* LoadTexture(const std::filesystem::path& path);
    /// The same on another thread. Nothing while the same file is being read for somebody else. The texture
    /// belongs to the caller.
    static Task<engine::Texture*> LoadTextureAsync(std::string path);

    struct Extraction {
        bool success = false;
        std::filesystem::path path;
    };
    /// Unpacks an archive on another thread into a folder below `folder`, named after the archive without its
    /// extension.
    static Task<Extraction> ExtractMediaFromMemoryStream(std::string name, std::filesystem::path folder,
                                                         std::string bytes);
    static Task<Extraction> ExtractMediaFromArchivePath(std::string name, std::filesystem::path folder,
                                                        std::filesystem::path archivePath);
    /// What a game that was killed has left of its extractions into the folder.
    static void DeleteLeftovers(const std::filesystem::path& folder);

private:
    static Task<Extraction> Extract(std::string name, std::filesystem::path folder,
                                    std::function<bool(const std::filesystem::path&)> unpackInto);

    static inline std::set<std::string> loadingAssets;
};

}
