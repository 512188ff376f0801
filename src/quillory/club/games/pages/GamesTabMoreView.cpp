#include "quillory/club/games/pages/GamesTabMoreView.h"

#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/games/groups/BaseGameView.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<GamesTabMoreView> registered{"GamesTabMoreView"};

/// More than a screen shows. The others follow while nobody can have scrolled to them.
constexpr std::size_t TILES_AT_ONCE = 24;
constexpr std::size_t TILES_IN_A_FRAME = 4;
}

void GamesTabMoreView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scrollRect", scrollRect);
    field("gridLayoutGroup", gridLayoutGroup);
    field("iconViewHolder", iconViewHolder);
    field("backButton", backButton);
    field("header", header);
}

void GamesTabMoreView::OnWake() {
    Listen(backButton->OnClick, &GamesTabMoreView::OnBack);
}

void GamesTabMoreView::Setup(const std::vector<GamesTabGame*>& games, const engine::SceneObject& gamePrefab,
                             const engine::SceneObject* iconViewPrefab, const std::string& headerText,
                             GamesTabGroupType type) {
    if (!views.empty()) Dispose();
    Object().SetActive(!games.empty());
    if (games.empty()) return;

    coming.assign(games.begin(), games.end());
    prefab = &gamePrefab;
    AddTiles(TILES_AT_ONCE);
    gridLayoutGroup->cellSize = views.front()->PreferredSize();
    if (iconViewPrefab) iconView = engine::Instantiate(*iconViewPrefab, iconViewHolder.Get());
    header->SetText(headerText);
    gamesTabGroupType = type;
}

void GamesTabMoreView::AddTiles(std::size_t count) {
    for (; count > 0 && !coming.empty(); --count) {
        auto& tile = engine::Instantiate(*prefab, scrollRect->content.Get()).Get<BaseGameView>();
        tile.Object().SetActive(true);
        tile.Setup(*coming.front());
        tile.Clicked.Add(this, &GamesTabMoreView::OnTile);
        views.push_back(tile);
        coming.pop_front();
    }
}

void GamesTabMoreView::OnUpdate() {
    AddTiles(TILES_IN_A_FRAME);
}

void GamesTabMoreView::OnTile(BaseGameView& tile) {
    SubscriptionQuilPulseAnalytics::OpenedGameCard(tile.Game()->app_id, engine::NameOf(gamesTabGroupType));
    GameClicked(*tile.Game());
}

void GamesTabMoreView::OnBack(BasicButton&) {
    SubscriptionQuilPulseAnalytics::CloesGameView("more_view");
    Object().SetActive(false);
}

void GamesTabMoreView::OnDisable() {
    Dispose();
    EnabledStateChaged();
}

void GamesTabMoreView::Dispose() {
    scrollRect->content->SetAnchoredPosition({0, 0});
    coming.clear();
    for (const auto& tile : std::exchange(views, {})) {
        tile->Dispose();
        tile->Object().Destroy();
    }
    if (iconView) iconView->Destroy();
    iconView = nullptr;
    Disposed();
}

}
