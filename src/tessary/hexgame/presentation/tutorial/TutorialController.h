#pragma once
#include "engine/drawing/Material.h"
#include "tessary/hexgame/presentation/tutorial/TutorialType.h"
#include "tessary/Tessary.h"

namespace engine {
class Camera;
}
namespace Tessary::Shared::UI {
class ButtonBase;
class HintHand;
}
namespace Tessary::HexGame::Tiles {
class TileBase;
class TilesController;
}

namespace Tessary::HexGame {

class TutorialSkipUILayer;

/// Shows the child what is new: enemies make their entrance, and a hand points at what is to be tapped. There
/// are no lessons yet; whoever starts one goes on at once.
class TutorialController : public Component {
public:
    void SetReferences(engine::Camera& newUICamera, Tiles::TilesController& newTilesController);

    /// A level that is won meanwhile ends after the lesson.
    bool IsTutorialActive() const { return false; }
    static bool IsBoosterTutorial(TutorialType tutorialType);
    void StartTutorial(TutorialType tutorialType, const Action& onTutorialEnded);

    // --- new enemies -----------------------------------------------------------------------------
    /// Takes the enemy off the board until its entrance.
    void PrepareForTileIntroduction(Tiles::TileBase& tile);
    /// One entrance after the other. A tap ends the one that is playing.
    void IntroduceTiles(std::vector<Ref<Tiles::TileBase>> tiles, Action callback);

    /// Points at a button until it is clicked. With `onceShown` it waits for the button to appear.
    void ShowHintHand(Shared::UI::ButtonBase& button, float delay, bool onceShown = false);

    // --- what tutorial objects draw their dimming layers and their glow with ---------------------
    /// Of the overlay at its full strength.
    float OverlayAlpha() const { return overlayColor.a; }
    const Asset<engine::Material>& OverlayMaterial() const { return newOverlayMaterial; }
    const Asset<engine::Material>& SpriteOverlayMaterial() const { return newSpriteOverlayMaterial; }
    const Asset<engine::Material>& SpineOverlayMaterial() const { return newSpineOverlayMaterial; }
    const Asset<engine::Material>& HighlightOverlayMaterial() const { return highlightOverlayMaterial; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Routine PlayIntroductions(std::vector<Ref<Tiles::TileBase>> tiles, Action callback);
    void Skip() { isSkipped = true; }
    Routine PointAt(Ref<Shared::UI::ButtonBase> button, float delay, bool onceShown);
    void HideHintHand();

    Ref<TutorialSkipUILayer> skipUILayer;
    Ref<Shared::UI::HintHand> hintHand;
    engine::Color overlayColor;
    Asset<engine::Material> newOverlayMaterial;
    Asset<engine::Material> newSpriteOverlayMaterial;
    Asset<engine::Material> newSpineOverlayMaterial;
    Asset<engine::Material> highlightOverlayMaterial;

    Ref<engine::Camera> uiCamera;
    Ref<Tiles::TilesController> tilesController;
    bool isSkipped = false;
    bool isIntroduced = false;
    Ref<Shared::UI::ButtonBase> hintedButton;
    RoutineHandle pointing;
};

}
