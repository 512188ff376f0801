#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "quillory/club/catalogue/GamesTabGame.h"
#include "quillory/club/catalogue/media/GameScreenshotAssets.h"

namespace Quillory::Subscription {

enum class GamesTabGroupType { All = 0, Top = 1, New = 2, Recommended = 3, Updated = 4 };

/// The catalogue of the publisher's games. Its pictures are in memory only while a page holds them: each page
/// loads its own set when it opens and unloads the same set when it closes.
class GamesTabAssets : public std::enable_shared_from_this<GamesTabAssets> {
public:
    /// Throws `engine::JsonError` when the text is no catalogue. Pictures lie below `rootDataPath`.
    static std::shared_ptr<GamesTabAssets> ManualConstructor(const std::filesystem::path& rootDataPath,
                                                             std::string_view rawConfigText,
                                                             const GameScreenshotAssets& screenshotAssets);
    /// The same without the pictures' place, from any thread.
    void Read(std::string_view rawConfigText);
    GamesTabAssets() = default;
    GamesTabAssets(const GamesTabAssets&) = delete;
    ~GamesTabAssets();

    std::vector<GamesTabGame> apps;
    std::vector<int> top_games_short;
    std::vector<int> top_games_full;
    std::vector<int> new_games_short;
    std::vector<int> new_games_full;
    std::vector<int> recommended_for_you_short;
    std::vector<int> recommended_for_you_full;
    std::vector<int> new_content;
    std::vector<int> all_vezarure_games_short;
    std::vector<int> all_vezarure_games_full;
    void Fields(engine::FieldVisitor& field);

    const std::filesystem::path& DataRootPath() const { return dataRootPath; }
    const GameScreenshotAssets& ScreenshotAssets() const { return screenshotAssets; }

    // --- games live as long as the catalogue; there may be none for an id ----------------------------------
    GamesTabGame* GetGameByID(int id);
    GamesTabGame* GetGameByAppID(int appId);
    std::vector<GamesTabGame*> GetGamesFromIDs(const std::vector<int>& ids);
    const std::vector<int>& GetGameIDsForGroupType(GamesTabGroupType type, bool fullList) const;

    /// Games whose title or subtitle has one of the words, the best first.
    std::vector<GamesTabGame*> GetSearchedGameResults(std::string_view searchTerm);
    /// From 0 to 1 for equal texts.
    static float CalculateStringSimilarity(std::string_view a, std::string_view b);
    static int ComputeLevenshteinDistance(std::string_view a, std::string_view b);

    // --- pictures: a set has arrived when no picture is on its way any more --------------------------------
    bool IsLoading() const { return loading > 0; }
    void TryLoadAsset(GamesTabGame* game, GamesTabAssetType type);
    void TryUnloadAsset(GamesTabGame* game, GamesTabAssetType type);
    Task<> ResolveAssets();

    Task<> LoadMainPageAssets() { return Load(MainPageAssets()); }
    void UnloadMainPageAssets() { Unload(MainPageAssets()); }
    /// Fetches the game's screenshots, too.
    Task<> LoadGameDetailsViewAssets(GamesTabGame& game);
    void UnloadGameDetailsViewAssets(GamesTabGame& game) { Unload(GameDetailsViewAssets(game)); }
    Task<> LoadMoreGamesViewAssets(GamesTabGroupType type) { return Load(MoreGamesViewAssets(type)); }
    void UnloadMoreGamesViewAssets(GamesTabGroupType type) { Unload(MoreGamesViewAssets(type)); }
    Task<> LoadSearchViewGameAssets() { return Load(SearchViewGameAssets()); }
    void UnloadSearchViewGameAssets() { Unload(SearchViewGameAssets()); }

private:
    struct Picture {
        GamesTabGame* game;
        GamesTabAssetType type;
    };
    using Pictures = std::vector<Picture>;
    Pictures MainPageAssets();
    Pictures GameDetailsViewAssets(GamesTabGame& game);
    Pictures MoreGamesViewAssets(GamesTabGroupType type);
    Pictures SearchViewGameAssets();
    void AddTo(Pictures& pictures, const std::vector<int>& ids,
               std::initializer_list<GamesTabAssetType> types);
    Task<> Load(const Pictures& pictures);
    void Unload(const Pictures& pictures);

    // These outlast whoever asked, so they keep the catalogue.
    static Task<> LoadPicture(std::shared_ptr<GamesTabAssets> self, Picture picture, std::string path);
    static Task<> UnloadPicture(std::shared_ptr<GamesTabAssets> self, std::string path);
    static Task<> Resolve(std::shared_ptr<const GamesTabAssets> self);

    /// In pixels, beside the icons of all games.
    int RoomForPictures() const;
    /// Empty when the game has none, or one outside the catalogue's folder.
    std::string FullPath(const GamesTabGame* game, GamesTabAssetType type) const;

    struct Reference {
        /// Nothing while it is loading and when that has failed.
        Ref<engine::Texture> texture;
        int count = 0;
        bool isLoading = true;
        bool isIcon = false;
    };
    std::map<std::string, Reference> references;
    int loading = 0;

    std::filesystem::path dataRootPath;
    GameScreenshotAssets screenshotAssets;
};

}
