#pragma once
#include <memory>
#include <vector>

#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/games/GamesTabPage.h"

namespace engine {
class ScrollView;
}

namespace Quillory::Subscription::UI {

class BaseGamesGroup;
class BasicButton;
class DetailsViewDownloadGroup;
class DetailsViewNewContentGroup;
class DetailsViewScreenshotGroup;

/// The tapped screenshot among all those of its game. The page owns them until it is disposed.
struct ScreenshotClickEventArgs {
    std::vector<Ref<engine::Texture>> AllScreenshots;
    Ref<engine::Texture> ClickedScreenshot;
};

/// All about one game, with a way to its store page, its screenshots and games like it.
class GamesTabDetailsView : public GamesTabPage {
public:
    Event<const ScreenshotClickEventArgs&> ScreenshotClicked;

    /// Nothing while the page is empty.
    GamesTabGame* Game() const { return game; }

    /// The game is one of the catalogue's, and its pictures have been loaded.
    void Setup(std::shared_ptr<GamesTabAssets> assets, GamesTabGame& newGame);
    void Dispose();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnBack(BasicButton& button);

    Ref<engine::ScrollView> rootScrollRect;
    Ref<BasicButton> backButton;
    Ref<DetailsViewDownloadGroup> downloadGroup;
    Ref<DetailsViewScreenshotGroup> screenshotGroup;
    Ref<DetailsViewNewContentGroup> newContentGroup;
    Ref<BaseGamesGroup> recommendedGamesGroup;
    /// Keeps the game.
    std::shared_ptr<GamesTabAssets> catalogue;
    GamesTabGame* game = nullptr;
};

}
