#include "quillory/club/games/groups/GamesGroups.h"

#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/games/groups/FilledTexts.h"
#include "quillory/club/games/groups/GameViews.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<RecommendedGamesGroup> registeredRecommended{"RecommendedGamesGroup"};
const engine::Registered<AllGamesGroup> registeredAll{"AllGamesGroup"};
const engine::Registered<NewGamesGroup> registeredNew{"NewGamesGroup"};
const engine::Registered<TopGamesGroup> registeredTop{"TopGamesGroup"};
const engine::Registered<NewContentGameGroup> registeredNewContent{"NewContentGameGroup"};
const engine::Registered<SingleSelectionGroup> registeredSingleSelection{"SingleSelectionGroup"};

}

// --- which games can be shown ------------------------------------------------------------------------------

bool RecommendedGamesGroup::GameAssetsValid(const GamesTabGame& game) const {
    return AreFilled({game.title, game.large_icon});
}
bool AllGamesGroup::GameAssetsValid(const GamesTabGame& game) const {
    return AreFilled({game.title, game.large_icon});
}
bool NewGamesGroup::GameAssetsValid(const GamesTabGame& game) const {
    return AreFilled({game.title, game.large_icon, game.new_games_image});
}
bool TopGamesGroup::GameAssetsValid(const GamesTabGame& game) const {
    return AreFilled({game.title, game.large_icon, game.top_games_image});
}
bool NewContentGameGroup::GameAssetsValid(const GamesTabGame& game) const {
    return AreFilled({game.title, game.large_icon, game.new_content_title, game.new_content_description_short,
                      game.new_content_image});
}
bool SingleSelectionGroup::GameAssetsValid(const GamesTabGame& game) const {
    return AreFilled({game.title, game.large_icon});
}

// --- the grid and the rows ---------------------------------------------------------------------------------

void AllGamesGroup::Fields(engine::FieldVisitor& field) {
    BaseGamesGroup::Fields(field);
    field("layoutGroup", layoutGroup);
}

void AllGamesGroup::Setup(std::vector<GamesTabGame*>& games, const std::string& headerText) {
    BaseGamesGroup::Setup(games, headerText);
    if (games.empty()) return;
    // The template stretches with the room for the grid, which may never have been laid out.
    engine::Layout::Rebuild(Object());
    layoutGroup->columns = views.size() < 2 ? 1 : 2;
    layoutGroup->cellSize = gameViewPrefab->Get<BaseGameView>().Root().LocalRect().size;
}

void PictureGamesGroup::Setup(std::vector<GamesTabGame*>& games, const std::string& headerText) {
    BaseGamesGroup::Setup(games, headerText);
    if (!games.empty()) SetHeight(*scrollRect->content, HeightOf(gameViewPrefab->Get<BaseGameView>().Root()));
}

// --- the single list ---------------------------------------------------------------------------------------

void SingleSelectionGroup::Fields(engine::FieldVisitor& field) {
    BaseGamesGroup::Fields(field);
    field("prefabColors", prefabColors);
}

void SingleSelectionGroup::Setup(std::vector<GamesTabGame*>& games, const std::string& headerText) {
    BaseGamesGroup::Setup(games, headerText);
    for (std::size_t i = 0; i < views.size(); ++i) {
        auto& view = static_cast<OneSelectionGameView&>(*views[i]);
        if (!prefabColors.empty()) view.SetBackgroundColor(prefabColors[i % prefabColors.size()]);
        view.ClickedDownload.Add(this, &SingleSelectionGroup::OnDownload);
    }
}

void SingleSelectionGroup::Dispose() {
    for (const auto& view : views)
        static_cast<OneSelectionGameView&>(*view).ClickedDownload.Remove(this,
                                                                         &SingleSelectionGroup::OnDownload);
    BaseGamesGroup::Dispose();
}

void SingleSelectionGroup::OnDownload(OneSelectionGameView& view) {
    StopAnimation();
    DownloadClicked(view);
}

}
