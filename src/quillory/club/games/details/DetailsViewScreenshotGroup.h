#pragma once
#include <deque>
#include <filesystem>
#include <memory>
#include <vector>

#include "engine/objects/Pool.h"
#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/games/details/GameScreenshotView.h"

namespace engine {
class ScrollView;
}

namespace Quillory::Subscription::UI {

/// The row of a game's screenshots. It shows empty places while they are on their way, and hides itself when
/// there are none.
class DetailsViewScreenshotGroup : public engine::Component {
public:
    Event<GameScreenshotView&> ScreenshotClicked;

    /// The game is one of the catalogue's.
    void Setup(GamesTabGame& newGame, std::shared_ptr<GamesTabAssets> newAssets);
    void Dispose();
    /// In the order of the row. They are gone with the next `Dispose`.
    std::vector<Ref<engine::Texture>> GetCurrentScreenshots() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override { Dispose(); }

private:
    void ScreenshotZipLoadingChanged(bool isLoading);
    void Fill();
    /// One after the other, on another thread: a screenshot takes longer than a frame.
    Task<> ReadNext();
    GameScreenshotView& AddTile();

    Ref<engine::SceneObject> root;
    Ref<engine::ScrollView> scrollRect;
    Ref<GameScreenshotView> screenshotViewPrefab;
    /// Shown, in order.
    std::vector<Ref<GameScreenshotView>> views;
    /// Not read yet. Their places are the last ones of `views`.
    std::deque<std::filesystem::path> coming;
    bool isReading = false;
    /// Grows whenever the row is emptied.
    int rowNumber = 0;
    engine::Pool<GameScreenshotView> tiles;
    /// Keeps the game.
    std::shared_ptr<GamesTabAssets> assets;
    GamesTabGame* game = nullptr;
};

}
