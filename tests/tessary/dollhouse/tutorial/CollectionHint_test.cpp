#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/collection/view/kaps/PreviewKap.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/overlay/DollhouseCanvas.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/CollageUnlockAnimalData.h"
#include "tessary/shared/progress/DollhouseTutorialProgress.h"

namespace Tessary::Dollhouse {

class CollectionHint : public HouseStage {
protected:
    static Collection::CollectionViewController& View() {
        return engine::Scenes::Find<DollhouseCanvas>()->CollectionView();
    }
    /// The hint wants the collection to open with an animal.
    static bool HasCome() {
        View().Show(0);
        RunFor(1);
        return View().Object().FindInChildren<Collection::PreviewKap>(true)->Object().IsActive();
    }
};

TEST_F(CollectionHint, GoesOnWaitingWhereAPopupHadPutItAside) {
    Shared::DollhouseTutorialProgress::SetNext(Shared::DollhouseTutorial::Optional);
    Shared::CollageUnlockAnimalData::AddCollageUnlockReady("Berrinos/Bruno");
    Enter(6);
    View().EnableAnimalPreviewOnShow(false);
    RunFor(3);
    auto& popups = *engine::Scenes::Find<Shared::UI::PopupsController>();
    popups.ShowPopup(Shared::UI::PopupType::RoomUnlock);
    RunFor(4);
    popups.HideActivePopup();
    RunFor(3);
    EXPECT_TRUE(HasCome());
}

}
