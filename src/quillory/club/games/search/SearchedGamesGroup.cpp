#include "quillory/club/games/search/SearchedGamesGroup.h"

#include "engine/ui/layout/LayoutGroup.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<SearchedGamesGroup> registered{"SearchedGamesGroup"};
}

void SearchedGamesGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("contentHolder", contentHolder);
    field("gridLayoutGroup", gridLayoutGroup);
    field("gameViewPrefab", gameViewPrefab);
}

void SearchedGamesGroup::Setup(const std::vector<GamesTabGame*>& games) {
    Object().SetActive(true);
    Dispose();
    for (GamesTabGame* game : games) {
        BaseGameView& tile = *views.emplace_back(tiles.Take(*gameViewPrefab, contentHolder.Get()));
        tile.Setup(*game);
        tile.Clicked.Add(this, &SearchedGamesGroup::OnTile);
    }
    gridLayoutGroup->cellSize = views.front()->PreferredSize();
    // So that what lies below moves in this frame, not in the next one.
    engine::Layout::Rebuild(*contentHolder);
    FollowContent();
}

void SearchedGamesGroup::Dispose() {
    for (const auto& view : views) {
        view->Dispose();
        view->Clicked.Remove(this, &SearchedGamesGroup::OnTile);
        view->Object().SetActive(false);
    }
    views.clear();
}

void SearchedGamesGroup::FollowContent() {
    ResizeTo(*root, {WidthOf(*root), HeightOf(*contentHolder)});
}

}
