#pragma once
#include <vector>

#include "engine/objects/Pool.h"
#include "quillory/club/games/groups/BaseGameView.h"

namespace engine {
class GridLayout;
}

namespace Quillory::Subscription::UI {

/// The games that a search has found. The group is as high as all of them.
class SearchedGamesGroup : public engine::Component {
public:
    Event<BaseGameView&> GameClicked;

    /// Takes the place of the games before. There is at least one.
    void Setup(const std::vector<GamesTabGame*>& games);
    void Dispose();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override { FollowContent(); }

private:
    void OnTile(BaseGameView& tile) { GameClicked(tile); }
    void FollowContent();

    Ref<engine::SceneObject> root;
    Ref<engine::SceneObject> contentHolder;
    Ref<engine::GridLayout> gridLayoutGroup;
    Ref<BaseGameView> gameViewPrefab;
    /// Shown, in order.
    std::vector<Ref<BaseGameView>> views;
    engine::Pool<BaseGameView> tiles;
};

}
