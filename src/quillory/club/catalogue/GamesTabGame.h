#pragma once
#include <string>
#include <vector>

#include "engine/drawing/Texture.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

enum class GamesTabAssetType { Icon = 0, Top = 1, New = 2, Updated = 3, Screenshot = 4 };

/// One of the publisher's games, as the catalogue describes it.
struct GamesTabGame {
    /// In the catalogue's lists.
    int id = 0;
    /// Everywhere else.
    int app_id = 0;
    std::string bundle_id;
    std::string title;
    std::string subtitle;
    std::string description;
    std::string store_url;
    // Pictures, relative to the catalogue's folder.
    std::string large_icon;
    std::string top_games_image;
    std::string new_games_image;
    std::string new_content_image;
    std::string new_content_title;
    std::string new_content_description_short;
    std::string new_content_description_long;
    std::string new_content_accent_color;
    std::vector<int> similar_games;

    void Fields(engine::FieldVisitor& field);
    std::string ToString() const;

    /// Its screenshots are on their way.
    bool ScreenshotZipLoading() const { return screenshotZipLoading; }
    void SetScreenshotZipLoading(bool isLoading);
    Event<bool> ScreenshotZipLoadingChanged;

    /// Empty for screenshots, which are no part of the catalogue.
    std::string GetAssetPathForType(GamesTabAssetType type) const;
    void SetAssetForType(GamesTabAssetType type, engine::Texture* texture);
    // --- the catalogue's: nothing before they are loaded and after they were released
    Ref<engine::Texture> IconTexture;
    Ref<engine::Texture> TopGamesTexture;
    Ref<engine::Texture> NewGamesTexture;
    Ref<engine::Texture> NewContentTexture;

private:
    bool screenshotZipLoading = false;
};

}
