#pragma once
#include "quillory/club/games/pages/CatalogueTab.h"
#include "quillory/club/games/pages/GamesListPage.h"

namespace engine {
class ScrollView;
}

namespace Quillory::Subscription::UI {

class SingleSelectionGroup;

/// The games' tab in another layout: a single list in which each game can be downloaded at once.
class GamesTabOneSelection : public CatalogueTab {
protected:
    void OnWake() override;
};

class GamesTabOneSelectionMainView : public GamesListPage {
public:
    Event<GamesTabGame&> DownloadClicked;

    /// Returns at once. The list is filled when its pictures are there.
    void Setup(std::shared_ptr<GamesTabAssets> newAssets) override;
    void Dispose() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Task<> Fill();

    Ref<engine::ScrollView> rootScrollRect;
    /// Its type tells which games it lists.
    Ref<SingleSelectionGroup> singleSelectionGroup;
    std::shared_ptr<GamesTabAssets> assets;
    /// Counts how often the page was emptied: what began before no longer concerns it.
    int timesDisposed = 0;
};

}
