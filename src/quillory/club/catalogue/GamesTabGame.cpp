#include "quillory/club/catalogue/GamesTabGame.h"

#include <array>
#include <utility>

namespace Quillory::Subscription {

namespace {

struct Picture {
    std::string GamesTabGame::* path;
    Ref<engine::Texture> GamesTabGame::* texture;
};
/// By `GamesTabAssetType`.
constexpr std::array<Picture, 4> PICTURES{{
    {&GamesTabGame::large_icon, &GamesTabGame::IconTexture},
    {&GamesTabGame::top_games_image, &GamesTabGame::TopGamesTexture},
    {&GamesTabGame::new_games_image, &GamesTabGame::NewGamesTexture},
    {&GamesTabGame::new_content_image, &GamesTabGame::NewContentTexture},
}};

const Picture* PictureOf(GamesTabAssetType type) {
    const auto index = static_cast<std::size_t>(type);
    return index < PICTURES.size() ? &PICTURES[index] : nullptr;
}

}

void GamesTabGame::Fields(engine::FieldVisitor& field) {
    field("id", id);
    field("app_id", app_id);
    field("bundle_id", bundle_id);
    field("title", title);
    field("subtitle", subtitle);
    field("description", description);
    field("store_url", store_url);
    field("large_icon", large_icon);
    field("top_games_image", top_games_image);
    field("new_games_image", new_games_image);
    field("new_content_image", new_content_image);
    field("new_content_title", new_content_title);
    field("new_content_description_short", new_content_description_short);
    field("new_content_description_long", new_content_description_long);
    field("new_content_accent_color", new_content_accent_color);
    field("similar_games", similar_games);
}

std::string GamesTabGame::ToString() const {
    const std::initializer_list<std::pair<const char*, const std::string&>> texts{
        {"title", title},
        {"subtitle", subtitle},
        {"description", description},
        {"store_url", store_url},
        {"large_icon", large_icon},
        {"top_games_image", top_games_image},
        {"new_games_image", new_games_image},
        {"new_content_image", new_content_image},
        {"new_content_title", new_content_title},
        {"new_content_description_short", new_content_description_short},
        {"new_content_description_long", new_content_description_long},
        {"new_content_accent_color", new_content_accent_color}};
    std::string lines;
    for (const auto& [name, value] : texts) lines += std::string(name) + ": " + value + "\n";
    return lines + "similar_games: " + std::to_string(similar_games.size());
}

void GamesTabGame::SetScreenshotZipLoading(bool isLoading) {
    if (std::exchange(screenshotZipLoading, isLoading) != isLoading) ScreenshotZipLoadingChanged(isLoading);
}

std::string GamesTabGame::GetAssetPathForType(GamesTabAssetType type) const {
    const Picture* picture = PictureOf(type);
    return picture ? this->*picture->path : std::string();
}

void GamesTabGame::SetAssetForType(GamesTabAssetType type, engine::Texture* texture) {
    if (const Picture* picture = PictureOf(type)) this->*picture->texture = texture;
}

}
