#pragma once
#include <functional>
#include <memory>

#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/games/GamesTabPage.h"

namespace Quillory::Subscription::UI {

class GamesListPage;
class GamesTabDetailsView;

/// A tab that shows the catalogue: a page with games, and over it the page of one of them. It keeps the
/// catalogue that there is when it is shown, and with it all games, until it is hidden.
class CatalogueTab : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

    /// Those that cover the list while they are open.
    virtual std::vector<engine::SceneObject*> PagesOverList() const;
    /// Opens a page when its pictures are there, unless the tab was hidden meanwhile. They are released when
    /// the page lets go of them, or at once if it has not opened.
    Task<> OpenWhenLoaded(Task<> loading, GamesTabPage* page, std::function<void()> open,
                          std::function<void()> release);
    void OpenDetails(GamesTabGame& game);
    /// The list is seen when nothing covers it.
    void UpdateViewsEnabledState();

    Ref<GamesListPage> mainView;
    Ref<GamesTabDetailsView> detailsView;
    /// Nothing while the tab is hidden.
    std::shared_ptr<GamesTabAssets> assets;

private:
    Task<> ShowList();

    /// Counts how often the tab was hidden: what began before no longer concerns it.
    int timesHidden = 0;
};

}
