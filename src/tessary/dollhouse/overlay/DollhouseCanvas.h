#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Camera;
}
namespace Tessary::Collection {
class AnimalData;
class CollectionViewController;
}
namespace Tessary::Shared::UI {
class ButtonBase;
class PopupsController;
}

namespace Tessary::Dollhouse {

class DollhouseCanvasReferences;

/// What lies over the house: the buttons that lead on, the player's coins and stars, popups and the
/// collection. It shows only what the tutorial has come to.
class DollhouseCanvas : public Component {
public:
    /// The child leaves for the next level.
    Event<> OnTransitionToCoreGame;
    // Something covers the whole house, and no longer does.
    Event<> OnUIShown;
    Event<> OnUIHidden;
    /// The child is back and can be shown what is new.
    Event<> OnCheckForNewThings;

    void ShowUI(float time);
    void HideUI(float time);
    /// While a reward flies into the play button, no button takes taps.
    void SetButtonInteraction(bool isInteractable);
    /// They take room from the house.
    bool IsCoinsOrStarBarShown() const;

    Shared::UI::PopupsController& PopupsController() const { return *popupsController; }
    Collection::CollectionViewController& CollectionView() const { return *collectionViewController; }
    /// One of two layouts, drawn for this player.
    const DollhouseCanvasReferences& References() const;

    /// What the player has of this animal has changed.
    void UpdateAnimal(const std::string& animalKey);
    /// Another reward chest waits.
    bool CanClaimRewards() const;
    /// Opens it.
    void ClaimRewards();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnStart() override;

private:
    void GoToHexGame(const std::string& option);
    void OnAvatarClicked();
    void OnCollectionClicked();
    void OpenCollection();
    void OnCollectionClosed();
    void OfferPieces(const Collection::AnimalData& animal);

    Ref<engine::Camera> worldCamera;
    Ref<Shared::UI::PopupsController> popupsController;
    Ref<Collection::CollectionViewController> collectionViewController;
    Ref<DollhouseCanvasReferences> referencesA;
    Ref<DollhouseCanvasReferences> referencesB;
    /// The same in both layouts.
    std::vector<Ref<Shared::UI::ButtonBase>> zoomButtons;

    /// Nothing before somebody has asked.
    mutable Ref<DollhouseCanvasReferences> references;
    bool isUIShown = false;
    /// What the camera draws while nothing covers the house.
    std::uint32_t defaultLayers = 0;
};

}
