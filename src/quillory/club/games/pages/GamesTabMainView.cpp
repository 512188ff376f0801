#include "quillory/club/games/pages/GamesTabMainView.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/games/groups/BaseGamesGroup.h"
#include "quillory/club/games/groups/GameShortcutsGroup.h"
#include "quillory/club/games/groups/ScrollTouch.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<GamesTabMainView> registeredView{"GamesTabMainView"};
const engine::Registered<GamesTabSeachGroup> registeredSearch{"GamesTabSeachGroup"};

constexpr float APPEARING_TIME = 0.12f;
/// What stays free above a group that a shortcut leads to.
constexpr float ROOM_ABOVE_GROUP = 40;
/// The way of a shortcut: so many units in a second, but never longer than half a second.
constexpr float SCROLL_SPEED = 1000;
constexpr float LONGEST_SCROLL = 0.5f;

}

void GamesTabMainView::Fields(engine::FieldVisitor& field) {
    GamesListPage::Fields(field);
    field("rootScrollRect", rootScrollRect);
    field("shortcutsGroup", shortcutsGroup);
    field("topGamesGroup", topGamesGroup);
    field("newGamesGroup", newGamesGroup);
    field("recommendedGamesGroup", recommendedGamesGroup);
    field("newContentGameGroup", newContentGameGroup);
    field("allGamesGroup", allGamesGroup);
    field("searchButton", searchButton);
}

std::vector<BaseGamesGroup*> GamesTabMainView::Groups() const {
    return {allGamesGroup.Get(), newContentGameGroup.Get(), newGamesGroup.Get(), topGamesGroup.Get(),
            recommendedGamesGroup.Get()};
}

void GamesTabMainView::OnWake() {
    for (BaseGamesGroup* group : Groups()) {
        group->Object().SetActive(false);
        Listen(group->GameClicked, [this](BaseGameView& tile) { GameClicked(*tile.Game()); });
        if (group != newContentGameGroup.Get())
            Listen(group->MoreGamesClicked,
                   [this](BaseGamesGroup& clicked) { MoreGamesButtonClicked(clicked); });
    }
    Listen(ScrollTouch::Of(*rootScrollRect).OnTouched, [this] { scrolling.Cancel(); });
    Listen(searchButton->OnClick, &GamesTabMainView::OnSearch);
    Listen(shortcutsGroup->ShortcutClicked, &GamesTabMainView::ShortcutClicked);
}

void GamesTabMainView::OnDisable() {
    scrolling.Cancel();
    GamesListPage::OnDisable();
}

void GamesTabMainView::Setup(std::shared_ptr<GamesTabAssets> assets) {
    const auto fill = [&](BaseGamesGroup& group, const std::vector<int>& ids, std::string_view key) {
        std::vector<GamesTabGame*> games = assets->GetGamesFromIDs(ids);
        group.Setup(games, SubscriptionLocalizationManager::GetUIValue(key));
    };
    fill(*topGamesGroup, assets->top_games_short, "top_games_header");
    fill(*newGamesGroup, assets->new_games_short, "new_games_header");
    fill(*recommendedGamesGroup, assets->recommended_for_you_short, "recommended_games_header");
    fill(*allGamesGroup, assets->all_vezarure_games_short, "all_games_header");
    fill(*newContentGameGroup, assets->new_content, "new_content_games_header");
    appearing = engine::Tween::Fade(rootScrollRect->content->Get<engine::CanvasGroup>(), 1, APPEARING_TIME);
}

void GamesTabMainView::Dispose() {
    for (BaseGamesGroup* group : Groups()) {
        group->Dispose();
        group->Object().SetActive(false);
    }
    rootScrollRect->content->SetAnchoredPosition({0, 0});
    appearing.Cancel();
    rootScrollRect->content->Get<engine::CanvasGroup>().alpha = 0;
}

void GamesTabMainView::OnSearch(BasicButton&) {
    SubscriptionQuilPulseAnalytics::GamesTabSimple("search_clicked");
    SearchButtonClicked();
}

// --- shortcuts ---------------------------------------------------------------------------------------------

void GamesTabMainView::ShortcutClicked(GamesTabGroupType type) {
    SubscriptionQuilPulseAnalytics::CategorySelected(engine::NameOf(type));
    const auto groups = Groups();
    const auto group = std::ranges::find(groups, type, &BaseGamesGroup::Type);
    // One without games has no place.
    if (group != groups.end() && (*group)->Object().IsActive()) ScrollTo(**group);
}

void GamesTabMainView::ScrollTo(const BaseGamesGroup& group) {
    engine::SceneObject& content = *rootScrollRect->content;
    const float end = std::max(HeightOf(content) - HeightOf(*content.Parent()), 0.0f);
    const float target =
        std::min(std::abs(group.Object().Placement().anchoredPosition.y) - ROOM_ABOVE_GROUP, end);
    const float start = std::abs(content.Placement().anchoredPosition.y);
    const float time = std::min(std::abs(start - target) / SCROLL_SPEED, LONGEST_SCROLL);
    rootScrollRect->Halt();
    scrolling.Cancel();
    if (time <= 0) return;
    const auto scroll = [&content](float y) { PutAt(content, {content.Placement().anchoredPosition.x, y}); };
    scrolling = engine::Tween::Value<float>(&content, start, target, time, {&content, scroll},
                                            {.easing = engine::Ease::InOutCubic});
}

// --- the way to the search ---------------------------------------------------------------------------------

void GamesTabSeachGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("holder", holder);
    field("searchGroup", searchGroup);
    field("shortcutGroup", shortcutGroup);
    field("minSearchWidth", minSearchWidth);
    field("maxSearchWidth", maxSearchWidth);
}

void GamesTabSeachGroup::OnEnable() {
    Listen(SafeAreaHelper::OnSafeAreaChanged, &GamesTabSeachGroup::Update);
    Update();
}

void GamesTabSeachGroup::Update() {
    // The holder may never have been laid out.
    engine::Layout::Rebuild(*holder);
    const float room = WidthOf(*holder) - WidthOf(*shortcutGroup);
    SetWidth(*searchGroup, std::clamp(room, minSearchWidth, maxSearchWidth));
    engine::Layout::Rebuild(*holder);
}

}
