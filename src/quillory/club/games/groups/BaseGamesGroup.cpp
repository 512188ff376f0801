#include "quillory/club/games/groups/BaseGamesGroup.h"

#include "engine/ui/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/content/RendererExtensions.h"
#include "quillory/club/games/groups/ScrollTouch.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/panel/SubscriptionRoot.h"

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<BaseGamesGroup> registered{"BaseGamesGroup"};

constexpr float PREVIEW_TIME = 1.7f;

}

void BaseGamesGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("type", type);
    field("scrollRect", scrollRect);
    field("header", header);
    field("moreGamesButton", moreGamesButton);
    field("gameViewPrefab", gameViewPrefab);
    field("iconViewPrefab", iconViewPrefab);
    field("playPreviewAnimation", playPreviewAnimation);
    field("animationPreviewSize", animationPreviewSize);
    field("horizontalAnimation", horizontalAnimation);
    field("playAnimationOnce", playAnimationOnce);
}

std::string BaseGamesGroup::HeaderText() const {
    return header ? header->GetText() : std::string();
}

// --- games -------------------------------------------------------------------------------------------------

void BaseGamesGroup::Setup(std::vector<GamesTabGame*>& games, const std::string& headerText) {
    std::erase_if(games, [this](const GamesTabGame* game) { return !GameAssetsValid(*game); });
    Object().SetActive(!games.empty());
    if (games.empty()) return;

    if (header) header->SetText(headerText);
    for (GamesTabGame* game : games) {
        BaseGameView& view = tiles.Take(gameViewPrefab->Get<BaseGameView>(), scrollRect->content.Get());
        view.Object().SetActive(true);
        view.Setup(*game);
        view.Clicked.Add(this, &BaseGamesGroup::OnTile);
        view.Object().SetSiblingIndex(static_cast<int>(views.size()));
        views.push_back(view);
    }
}

void BaseGamesGroup::Dispose() {
    StopAnimation();
    if (!playAnimationOnce) PutContentAt({0, 0});
    for (const auto& view : std::exchange(views, {})) {
        view->Dispose();
        view->Clicked.Remove(this, &BaseGamesGroup::OnTile);
        view->Object().SetActive(false);
    }
}

void BaseGamesGroup::OnTile(BaseGameView& view) {
    SubscriptionQuilPulseAnalytics::OpenedGameCard(view.Game()->app_id, engine::NameOf(type));
    StopAnimation();
    GameClicked(view);
}

// --- the preview -------------------------------------------------------------------------------------------

void BaseGamesGroup::OnWake() {
    Listen(ScrollTouch::Of(*scrollRect).OnTouched, &BaseGamesGroup::StopAnimation);
}

void BaseGamesGroup::OnEnable() {
    if (moreGamesButton) Listen(moreGamesButton->OnClick, [this](BasicButton&) { MoreGamesClicked(*this); });
    if (playAnimationOnce) {
        Listen(SubscriptionRoot::TabOpened, [this](ContentTabType) { animationPlayed = false; });
        // Also while the group is hidden.
        SubscriptionRoot::OnClosed.Remove(resetAtClosing);
        resetAtClosing = SubscriptionRoot::OnClosed.Add(this, [this] { animationPlayed = false; });
    }
    if (!animationPlayed && animationStartPosition != 0) PutContentAt({0, animationStartPosition});
}

void BaseGamesGroup::OnStart() {
    animationStartPosition = scrollRect->content->Placement().anchoredPosition.y;
}

void BaseGamesGroup::OnDisable() {
    StopAnimation();
    if (playAnimationOnce) return;
    if (scrollRect) PutContentAt({0, 0});
    animationPlayed = false;
}

void BaseGamesGroup::OnUpdate() {
    using Movement = engine::ScrollView::Movement;
    const engine::SceneObject& content = *scrollRect->content;
    scrollRect->movement =
        WidthOf(content) > WidthOf(scrollRect->Object()) ? Movement::Elastic : Movement::Clamped;
    if (playPreviewAnimation && !animationPlayed) TryPlayPreview();
}

void BaseGamesGroup::TryPlayPreview() {
    const int axis = horizontalAnimation ? 0 : 1;
    const engine::vec2 room = scrollRect->Object().LocalRect().size;
    const engine::vec2 length = scrollRect->content->LocalRect().size;
    if (length[axis] < room[axis] + animationPreviewSize || !RendererExtensions::IsPartiallyVisible(Object()))
        return;

    animationPlayed = true;
    // Content that lies further on has moved to the left, or up.
    const float from = horizontalAnimation ? -animationPreviewSize : animationPreviewSize;
    const float to = horizontalAnimation ? 0 : animationStartPosition;
    const auto slide = [this, axis](float place) {
        engine::vec2 position = scrollRect->content->Placement().anchoredPosition;
        position[axis] = place;
        PutContentAt(position);
    };
    slide(from);
    preview = engine::Tween::Value<float>(this, from, to, PREVIEW_TIME, {this, slide},
                                          {.easing = engine::Ease::InOutQuad});
}

void BaseGamesGroup::PutContentAt(engine::vec2 place) {
    PutAt(*scrollRect->content, place);
}

}
