#pragma once
#include "engine/drawing/Material.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/hexgame/light/LessonLight.h"
#include "tessary/hexgame/rules/TutorialType.h"
#include "tessary/shared/ui/hints/LessonStage.h"

namespace engine {
class Camera;
}
namespace Tessary::Shared::UI {
class ButtonBase;
struct HintPace;
struct HintPosSettings;
}
namespace Tessary::HexGame::Tiles {
class TilesController;
}

namespace Tessary::HexGame {

class Background;
class BoosterButton;
class HexGameUIController;
class RequirementsCharacterBase;
class TaughtLevel;
class TutorialSkipUILayer;

/// Teaches a level's new mechanic without a word: the level grows dark, what matters stays in the light, and
/// a hand shows what to do until the child has done it.
///
/// `TutorialController.cpp` holds the stage, `TutorialHints.cpp` the hand and what pulses, `Lessons.cpp`
/// plays on them.
class TutorialController : public Shared::UI::LessonStage, public LessonLight {
public:
    static constexpr float DEFAULT_OVERLAY_FADE_TIME = 0.5f;
    static constexpr float QUICK_OVERLAY_FADE_TIME = 0.25f;
    static constexpr float HIGHLIGHT_TIME = 0.25f;
    static constexpr int HIGHLIGHT_LOOP_COUNT = 2;
    static constexpr int KAP_DRAG_COUNT = 2;
    static constexpr int ICE_KAP_DRAG_COUNT = 3;
    static constexpr int BOOSTER_DRAG_COUNT = 2;

    using Objects = std::vector<Ref<ITutorialObject>>;
    using TileList = Tiles::TileList<Tiles::TileBase>;

    void SetReferences(TaughtLevel& newLevel, HexGameUIController& newUIController,
                       engine::Camera& newSceneCamera, Tiles::TilesController& newTilesController);
    /// Whenever there is another room.
    void SetReferences(Background& newRoom, RequirementsCharacterBase& newRequirementsCharacter);

    // --- lessons ---------------------------------------------------------------------------------
    /// From the start of a lesson to its end. A level that is won meanwhile ends after it.
    bool IsTutorialActive() const override { return isTutorialActive; }
    static bool IsBoosterTutorial(TutorialType tutorialType);
    /// Calls `onTutorialEnded` at once for a level that teaches nothing.
    void StartTutorial(TutorialType tutorialType, float delay, Action onTutorialStarted,
                       Action onTutorialEnded);

    // --- new enemies -----------------------------------------------------------------------------
    /// Takes the enemy off the board until its entrance.
    void PrepareForTileIntroduction(Tiles::TileBase& tile);
    /// One entrance after the other. A tap ends the one that is playing.
    void IntroduceTiles(TileList tiles, Action callback);

    // --- the end of a level ----------------------------------------------------------------------
    void ShowLevelEndOverlay(float time);
    void HideLevelEndOverlay(float time);

    // --- the hand --------------------------------------------------------------------------------
    /// Points at a button until it is clicked. With `onceShown` it waits for the button to appear.
    void ShowHintHand(Shared::UI::ButtonBase& button, float delay, bool onceShown = false);
    /// Points at a place at once, until it is hidden.
    void ShowHintHand(const Shared::UI::HintPosSettings& place, bool withPoof,
                      const Shared::UI::HintPace& pace);
    void HideHintHand(bool instant);

    // --- its light -------------------------------------------------------------------------------
    engine::Color OverlayColor() const override {
        return overlayColor.WithAlpha(overlayColor.a * OverlayStrength());
    }
    const Asset<engine::Material>& HighlightOverlayMaterial() const override { return newHighlightMaterial; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void SetOverlayAlpha(float value) override;

private:
    void TryInitMaterials();

    // --- what it covers --------------------------------------------------------------------------
    /// Everything on the screen that can be dark or light.
    Objects GetTutorialObjects() const;
    TileList GetTutorialTiles(const std::vector<engine::ivec3>& cells) const;
    /// They keep the light that they have.
    void AddNewTutorialObjects(const Objects& objects);
    /// Those that are new begin with this dimming.
    void AddNewTutorialObjects(const Objects& objects, float alpha);
    void ClearTutorialObjects();
    /// 0 lifts them into the light, 1 leaves them in the dark. Without time, at once.
    void ChangeOverlayAlpha(float targetAlpha, float time, const Objects& objects);
    /// Into the light. While all is light still, they just stay there.
    void Lift(const Objects& objects, float time);

    // --- hints -----------------------------------------------------------------------------------
    void EnableObjectsHighlight(const TileList& tiles, bool isEnabled);
    /// They pulse, and take `HIGHLIGHT_TIME` for each way.
    void Highlight(const TileList& tiles, float delay);
    Routine HighlightSequence(TileList tiles);
    Routine PointAt(Ref<Shared::UI::ButtonBase> button, float delay, bool onceShown);
    void OnHintedButtonClicked() { HideHintHand(false); }

    /// Something to be dragged from the edge of the screen onto the board.
    struct DragHint {
        Ref<SceneObject> start;
        Ref<Tiles::TileBase> handTarget;
        TileList arrowsOver;
        TileList targets;
        std::function<bool()> isHeld;
    };
    /// The hand repeats the drag until the child has done it, and rests while the child tries.
    Routine ShowDragHint(DragHint hint);
    void OnDragDone() { isDragDone = true; }

    // --- lessons: see Lessons.cpp ----------------------------------------------------------------
    struct Lesson;
    Routine Teach(Lesson lesson, float delay, Action onTutorialStarted, Action onTutorialEnded);
    Routine ExplainUnknownTile(float delay, Action onTutorialStarted, Action onTutorialEnded);
    /// A turn ends at once where there is no such move.
    Routine KapDragSequence();
    Routine BoosterDragSequence(Ref<BoosterButton> booster, bool isLast);
    Routine WatchMove(std::vector<engine::ivec3> litCells, std::string animalKey, bool staysLight = false);
    Routine PlayIntroductions(TileList tiles, Action callback);
    void Skip() { isSkipped = true; }

    Ref<TutorialSkipUILayer> skipUILayer;
    engine::Color overlayColor;
    Asset<engine::Material> overlayMaterial;
    engine::Color highlightColor;
    Asset<engine::Material> highlightOverlayMaterial;
    Ref<SceneObject> arrowHintPrefab;
    vec3 arrowHintOffset{0};
    float arrowMoveOffset = 0;
    float arrowMoveTime = 1;

    Ref<TaughtLevel> level;
    Ref<HexGameUIController> uiController;
    Ref<engine::Camera> sceneCamera;
    Ref<Tiles::TilesController> tilesController;
    Ref<Background> room;
    Ref<RequirementsCharacterBase> requirementsCharacter;

    // This scene's copies, whose values change.
    Asset<engine::Material> newOverlayMaterial;
    Asset<engine::Material> newHighlightMaterial;

    engine::TweenSlot highlightTweenId;
    /// Those that darken themselves.
    Objects tutorialObjects;
    bool isTutorialActive = false;
    bool isLevelEndOverlayShown = false;
    bool isDragDone = false;
    bool isSkipped = false;
    Ref<Shared::UI::ButtonBase> hintedButton;
    RoutineHandle pointing;
};

}
