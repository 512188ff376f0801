#pragma once
#include <vector>

#include "engine/objects/routines/Tween.h"
#include "quillory/club/games/pages/GamesListPage.h"

namespace engine {
class ScrollView;
}

namespace Quillory::Subscription::UI {

class BaseGamesGroup;
class BasicButton;
class GameShortcutsGroup;

/// The first page of the games' tab: a row or grid for each group of games, with shortcuts to them.
class GamesTabMainView : public GamesListPage {
public:
    Event<BaseGamesGroup&> MoreGamesButtonClicked;
    Event<> SearchButtonClicked;

    void Setup(std::shared_ptr<GamesTabAssets> assets) override;
    void Dispose() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnDisable() override;

private:
    /// In the order in which shortcuts look for them.
    std::vector<BaseGamesGroup*> Groups() const;
    void OnSearch(BasicButton&);
    void ShortcutClicked(GamesTabGroupType type);
    void ScrollTo(const BaseGamesGroup& group);

    Ref<engine::ScrollView> rootScrollRect;
    Ref<GameShortcutsGroup> shortcutsGroup;
    Ref<BaseGamesGroup> topGamesGroup;
    Ref<BaseGamesGroup> newGamesGroup;
    Ref<BaseGamesGroup> recommendedGamesGroup;
    Ref<BaseGamesGroup> newContentGameGroup;
    Ref<BaseGamesGroup> allGamesGroup;
    Ref<BasicButton> searchButton;
    engine::TweenSlot scrolling;
    /// The page is not seen before its games are there.
    engine::TweenSlot appearing;
};

/// Gives the way to the search the room that is left beside something else.
class GamesTabSeachGroup : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void Update();

    Ref<engine::SceneObject> holder;
    Ref<engine::SceneObject> searchGroup;
    Ref<engine::SceneObject> shortcutGroup;
    float minSearchWidth = 400;
    float maxSearchWidth = 700;
};

}
