#include "quillory/club/catalogue/GamesTabAssets.h"

#include <algorithm>
#include <array>

#include "engine/authored/Record.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/catalogue/CatalogueSize.h"
#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

namespace Quillory::Subscription {

using enum GamesTabAssetType;

namespace {

constexpr double CHECK_INTERVAL = 0.1;
/// In pixels. A page holds so many pictures that none may be much larger than it is shown.
constexpr int ICON = 256 * 256;
constexpr int PICTURE = 768 * 432;
/// Of all pictures together: 160 MB, and as much again for the copies that are drawn. Each game has its icon;
/// of the other pictures, those that come when the rest is full stay away.
constexpr int MOST_PIXELS = 500 * ICON + 20 * PICTURE;

struct Group {
    std::vector<int> GamesTabAssets::* shortList;
    std::vector<int> GamesTabAssets::* fullList;
};
/// By `GamesTabGroupType`.
constexpr std::array<Group, 5> GROUPS{{
    {&GamesTabAssets::all_vezarure_games_short, &GamesTabAssets::all_vezarure_games_full},
    {&GamesTabAssets::top_games_short, &GamesTabAssets::top_games_full},
    {&GamesTabAssets::new_games_short, &GamesTabAssets::new_games_full},
    {&GamesTabAssets::recommended_for_you_short, &GamesTabAssets::recommended_for_you_full},
    {&GamesTabAssets::new_content, &GamesTabAssets::new_content},
}};

int PixelsOf(const engine::Texture& texture) {
    return texture.Size().x * texture.Size().y;
}

template <class Test>
GamesTabGame* FindGame(std::vector<GamesTabGame>& games, Test test) {
    const auto found = std::ranges::find_if(games, test);
    return found == games.end() ? nullptr : &*found;
}

}

std::shared_ptr<GamesTabAssets> GamesTabAssets::ManualConstructor(
    const std::filesystem::path& rootDataPath, std::string_view rawConfigText,
    const GameScreenshotAssets& screenshotAssets) {
    auto catalogue = std::make_shared<GamesTabAssets>();
    catalogue->Read(rawConfigText);
    CutToSize(*catalogue);
    catalogue->dataRootPath = rootDataPath.lexically_normal();
    catalogue->screenshotAssets = screenshotAssets;

    const auto& settings = SubscriptionDataConfig::settings;
    if (settings && settings->show_current_game_in_games_tab) return catalogue;
    auto& apps = catalogue->apps;
    const auto own = std::find_if(apps.rbegin(), apps.rend(), [](const GamesTabGame& game) {
        return game.bundle_id == SystemUtils::GetBundleID();
    });
    if (own != apps.rend()) apps.erase(std::next(own).base());
    return catalogue;
}

void GamesTabAssets::Read(std::string_view rawConfigText) {
    const engine::Json json = engine::Json::Parse(rawConfigText);
    engine::ReadRecord(json, *this);
    // A publisher without games says so. Any other list may be missing.
    const engine::Json* games = json.Find("apps");
    if (!games || games->IsNull()) throw engine::JsonError("there is no list of games", json.line);
}

GamesTabAssets::~GamesTabAssets() {
    for (const auto& [path, reference] : references)
        if (reference.texture) reference.texture->Destroy();
}

void GamesTabAssets::Fields(engine::FieldVisitor& field) {
    field("apps", apps);
    field("top_games_short", top_games_short);
    field("top_games_full", top_games_full);
    field("new_games_short", new_games_short);
    field("new_games_full", new_games_full);
    field("recommended_for_you_short", recommended_for_you_short);
    field("recommended_for_you_full", recommended_for_you_full);
    field("new_content", new_content);
    field("all_vezarure_games_short", all_vezarure_games_short);
    field("all_vezarure_games_full", all_vezarure_games_full);
}

// --- games -------------------------------------------------------------------------------------------------

GamesTabGame* GamesTabAssets::GetGameByID(int id) {
    return FindGame(apps, [id](const GamesTabGame& game) { return game.id == id; });
}

GamesTabGame* GamesTabAssets::GetGameByAppID(int appId) {
    return FindGame(apps, [appId](const GamesTabGame& game) { return game.app_id == appId; });
}

std::vector<GamesTabGame*> GamesTabAssets::GetGamesFromIDs(const std::vector<int>& ids) {
    std::vector<GamesTabGame*> games;
    for (const int id : ids)
        if (GamesTabGame* game = GetGameByID(id)) games.push_back(game);
    return games;
}

const std::vector<int>& GamesTabAssets::GetGameIDsForGroupType(GamesTabGroupType type, bool fullList) const {
    const Group& group = GROUPS.at(static_cast<std::size_t>(type));
    return this->*(fullList ? group.fullList : group.shortList);
}

// --- one picture -------------------------------------------------------------------------------------------

std::string GamesTabAssets::FullPath(const GamesTabGame* game, GamesTabAssetType type) const {
    const std::string path = game ? game->GetAssetPathForType(type) : std::string();
    if (path.find_first_not_of(" \t\r\n") == path.npos) return {};
    const auto full = (dataRootPath / path).lexically_normal();
    return full.native().starts_with((dataRootPath / "").native()) ? full.native() : std::string();
}

void GamesTabAssets::TryLoadAsset(GamesTabGame* game, GamesTabAssetType type) {
    const std::string path = FullPath(game, type);
    if (path.empty()) return;
    const auto [entry, isNew] = references.try_emplace(path);
    ++entry->second.count;
    if (isNew) LoadPicture(shared_from_this(), {game, type}, path);
}

Task<> GamesTabAssets::LoadPicture(std::shared_ptr<GamesTabAssets> self, Picture picture, std::string path) {
    ++self->loading;
    const bool isIcon = picture.type == Icon;
    engine::Texture* texture =
        co_await SubscriptionAssetLoader::LoadTextureAsync(path, isIcon ? ICON : PICTURE);
    if (texture && !isIcon && PixelsOf(*texture) > self->RoomForPictures()) {
        QuilLogger::LogError("[GAMES TAB ASSETS] There is no room for '" + path + "'");
        texture->Destroy();
        texture = nullptr;
    }
    Reference& reference = self->references.at(path);
    reference.texture = texture;
    reference.isIcon = isIcon;
    reference.isLoading = false;
    if (texture) picture.game->SetAssetForType(picture.type, texture);
    --self->loading;
}

int GamesTabAssets::RoomForPictures() const {
    int room = MOST_PIXELS - static_cast<int>(apps.size()) * ICON;
    for (const auto& [path, reference] : references)
        if (reference.texture && !reference.isIcon) room -= PixelsOf(*reference.texture);
    return room;
}

void GamesTabAssets::TryUnloadAsset(GamesTabGame* game, GamesTabAssetType type) {
    const std::string path = FullPath(game, type);
    if (path.empty()) return;
    if (references.contains(path)) {
        UnloadPicture(shared_from_this(), path);
    } else {
        QuilLogger::Log("[GAMES TAB ASSETS] Tried unloading asset '" + path +
                        "' which is not in references list. Aborting...");
    }
}

Task<> GamesTabAssets::UnloadPicture(std::shared_ptr<GamesTabAssets> self, std::string path) {
    auto found = self->references.find(path);
    while (found != self->references.end() && found->second.isLoading) {
        co_await Delay(CHECK_INTERVAL);
        found = self->references.find(path);
    }
    if (found == self->references.end() || --found->second.count > 0) co_return;
    if (found->second.texture) found->second.texture->Destroy();
    self->references.erase(found);
}

Task<> GamesTabAssets::ResolveAssets() {
    return Resolve(shared_from_this());
}

Task<> GamesTabAssets::Resolve(std::shared_ptr<const GamesTabAssets> self) {
    while (self->IsLoading()) co_await Delay(CHECK_INTERVAL);
}

// --- what the pages show -----------------------------------------------------------------------------------

void GamesTabAssets::AddTo(Pictures& pictures, const std::vector<int>& ids,
                           std::initializer_list<GamesTabAssetType> types) {
    for (GamesTabGame* game : GetGamesFromIDs(ids))
        for (const GamesTabAssetType type : types) pictures.push_back({game, type});
}

GamesTabAssets::Pictures GamesTabAssets::MainPageAssets() {
    Pictures pictures;
    AddTo(pictures, all_vezarure_games_short, {Icon});
    AddTo(pictures, recommended_for_you_short, {Icon});
    AddTo(pictures, new_content, {Icon, Updated});
    AddTo(pictures, top_games_short, {Icon, Top});
    AddTo(pictures, new_games_short, {Icon, New});
    return pictures;
}

GamesTabAssets::Pictures GamesTabAssets::GameDetailsViewAssets(GamesTabGame& game) {
    Pictures pictures{{&game, Icon}, {&game, Updated}};
    AddTo(pictures, game.similar_games, {Icon});
    return pictures;
}

GamesTabAssets::Pictures GamesTabAssets::MoreGamesViewAssets(GamesTabGroupType type) {
    Pictures pictures;
    const std::vector<int>& ids = GetGameIDsForGroupType(type, true);
    switch (type) {
        case GamesTabGroupType::Top:
            AddTo(pictures, ids, {Icon, Top});
            break;
        case GamesTabGroupType::New:
            AddTo(pictures, ids, {Icon, New});
            break;
        case GamesTabGroupType::Updated:
            AddTo(pictures, ids, {Icon, Updated});
            break;
        case GamesTabGroupType::All:
        case GamesTabGroupType::Recommended:
            AddTo(pictures, ids, {Icon});
            break;
    }
    return pictures;
}

GamesTabAssets::Pictures GamesTabAssets::SearchViewGameAssets() {
    Pictures pictures;
    for (GamesTabGame& game : apps) pictures.push_back({&game, Icon});
    return pictures;
}

Task<> GamesTabAssets::Load(const Pictures& pictures) {
    for (const auto& [game, type] : pictures) TryLoadAsset(game, type);
    return ResolveAssets();
}

void GamesTabAssets::Unload(const Pictures& pictures) {
    for (const auto& [game, type] : pictures) TryUnloadAsset(game, type);
}

Task<> GamesTabAssets::LoadGameDetailsViewAssets(GamesTabGame& game) {
    const Task<> loaded = Load(GameDetailsViewAssets(game));
    // The game is kept by keeping its catalogue.
    screenshotAssets.LoadScreenshotZipFile(std::shared_ptr<GamesTabGame>(shared_from_this(), &game));
    return loaded;
}

}
