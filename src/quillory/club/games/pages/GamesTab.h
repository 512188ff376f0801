#pragma once
#include "quillory/club/games/pages/CatalogueTab.h"

namespace Quillory::Subscription::UI {

class BaseGamesGroup;
class GamesTabImageCarouselView;
class GamesTabMoreView;
class GamesTabSearchView;
struct ScreenshotClickEventArgs;

/// The games' tab of the club: rows of games, and over them the full list of a row, the search, a game with
/// all that there is to know about it, and its screenshots in full size.
class GamesTab : public CatalogueTab {
public:
    /// By the number that a game has outside the catalogue.
    void OpenGameDetailView(int appId);
    /// Whether a game has what a group of this type shows of it.
    static bool GameAssetsValid(const GamesTabGame& game, GamesTabGroupType type);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    std::vector<engine::SceneObject*> PagesOverList() const override;

private:
    void MoreGamesButtonClicked(BaseGamesGroup& group);
    void TryOpenSearchView();
    void ScreenshotClicked(const ScreenshotClickEventArgs& click);

    Ref<GamesTabMoreView> moreView;
    Ref<GamesTabImageCarouselView> imageCarouselView;
    Ref<GamesTabSearchView> searchView;
};

}
