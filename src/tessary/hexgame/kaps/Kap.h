#pragma once
#include <optional>

#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/touch/HexGameDraggableObject.h"

namespace Tessary::Collection {
class KapOverlayUI;
class KapVisualsUI;
class NewKapEffect;
}
namespace Tessary::HexGame::Tiles {
class EmptyTileBase;
class TilesController;
}

namespace Tessary::HexGame {

class KapsController;
class KapsScrollWindow;

/// The disc of an animal in the tray. Dragged over the board, it chooses the free cell below it and marks the
/// tiles that its animal would hit from there; dropped elsewhere, it slides back into its slot.
class Kap : public HexGameDraggableObject, public ITutorialHighlightObject, public TutorialObject {
public:
    /// How long a finger rests on it before that is a drag and no scroll.
    static constexpr float DRAG_DELAY = 0.04f;
    /// Back to its slot.
    static constexpr float SCROLL_TIME = 0.25f;

    using KapCallback = engine::Callback<Kap*>;
    using EndDragCallback = engine::Callback<Kap*, bool>;
    using ScrollCallback = engine::Callback<Kap*, vec3>;
    using PlaceCallback = engine::Callback<Kap*, Tiles::EmptyTileBase*, Tiles::TileList<Tiles::TileBase>>;

    Event<> OnKapUsed;
    /// Any kap was placed.
    static inline Event<> OnKapDragged;
    Event<> OnBeginKapDrag;

    // --- once ------------------------------------------------------------------------------------
    void SetReferences(engine::Camera& newUICamera, KapsScrollWindow& newScrollWindow,
                       Tiles::TilesController& newTilesController);
    /// `newOnEndDrag` hears whether it was placed, `newOnSwitchToScroll` where the finger is.
    void SetEventCallbacks(KapCallback newOnBeginDrag, EndDragCallback newOnEndDrag,
                           ScrollCallback newOnSwitchToScroll, PlaceCallback newOnPlaceKap);

    // --- in the tray -----------------------------------------------------------------------------
    /// Grows at its target, which is a slot or where it comes into the tray.
    void Init(const KapsController& tray, Asset<Collection::AnimalData> newAnimal, SceneObject& newTarget,
              float showTime, engine::Ease ease);
    const Collection::AnimalData& AnimalData() const { return *animal; }
    const Asset<Collection::AnimalData>& Animal() const { return animal; }
    /// It waits in the pool.
    bool CanBeRespawned() const { return !Object().IsActive(); }

    /// Where it belongs.
    SceneObject* Target() const { return target.Get(); }
    /// While it is dragged it only notes the new target.
    void ScrollTo(SceneObject& newTarget, float time, Action callback = {},
                  engine::Ease ease = engine::Ease::InSine, bool adjustShowTime = false);
    /// To where its target is now, unless it is on its way or in the hand.
    void TryUpdatePosition();
    // While the tray scrolls, a kap lies so far above its target, in world units.
    void AddScrollOffset(float offset) { SetScrollOffset(scrollOffset + offset); }
    void SetScrollOffset(float offset);
    /// By the share that the curve gives.
    void ScaleDown(float fraction, const engine::Curve& curve);
    void ResetScale();
    /// 1 at its full size.
    float ScaleFraction() const { return Object().LocalScale().x / initScale.x; }

    // --- dragging --------------------------------------------------------------------------------
    engine::Camera& UICamera() const override { return *uiCamera; }
    bool CanDrag() const override;
    void EnableDrag(bool isEnabled) override;
    void ShowGlow(const Tiles::TileList<Tiles::TileBase>& targets, float time) override;
    void HideGlow(float time) override;

    SceneObject& KapFrameRect() const;

    // --- tutorials -------------------------------------------------------------------------------
    SceneObject& HintTapPos() const { return hintTapPos ? *hintTapPos : Object(); }
    /// It can be dropped only there.
    void SetHintCell(engine::ivec3 cell) { hintCell = cell; }
    void ClearHintCell() { hintCell.reset(); }
    void EnableHighlight(bool isHighlightEnabled) override;
    void SetHighlightAlpha(float alpha) override;
    void SetAsTutorialObject(LessonLight& light) override;
    void SetCustomTutorialOverlayAlpha(float alpha) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnDisable() override;
    bool TrySetDragDelay(vec3 touchPos) override;
    void DragDelay(vec3 touchPos) override;
    void OnDragDelayEnded(vec3 touchPos) override;
    void StartDrag(vec3 touchPos) override;
    void ContinueDrag(vec3 touchPos) override;
    void EndDrag(bool tryPlace) override;

private:
    using Overlays = std::vector<Ref<Collection::KapOverlayUI>>;

    void Place();
    bool IsMoving() const { return scrollTweenId.IsRunning(); }
    void StopMoving();
    void GlideUnderFinger();
    void LiftDisc(float height, float time);
    void KeepOnScreen();
    /// Chooses the cell below it and what it would hit from there, as the board is now.
    void FollowBoard();
    void SelectTile(Tiles::EmptyTileBase& tile, Tiles::TileList<Tiles::TileBase> targets);
    void DeselectTile();
    void UpdateNewKapEffect();
    static void ShowOverlays(const Overlays& overlays, bool areShown);

    Overlays disabledOverlays;
    Ref<Collection::KapVisualsUI> kapVisuals;
    Ref<SceneObject> hintTapPos;
    /// The point that comes to lie under the finger.
    Ref<SceneObject> kapDragPos;
    /// All that is seen of it. In the hand it floats so many units higher, to leave the cell in sight.
    Ref<SceneObject> disc;
    float discLift = 0;
    Ref<Collection::NewKapEffect> newKapEffect;

    Ref<engine::Camera> uiCamera;
    Ref<KapsScrollWindow> scrollWindow;
    Ref<Tiles::TilesController> tilesController;
    KapCallback onBeginDrag;
    EndDragCallback onEndDrag;
    ScrollCallback onSwitchToScroll;
    PlaceCallback onPlaceKap;

    Asset<Collection::AnimalData> animal;
    Ref<SceneObject> target;
    float scrollOffset = 0;
    engine::TweenSlot scrollTweenId;
    engine::TweenSlot dragOffsetTweenId;
    engine::TweenSlot liftTweenId;

    vec3 initTouchPos{0};
    /// Where the finger wants it, also beyond the edge of the screen.
    vec3 wantedPosition{0};
    std::optional<engine::ivec3> hintCell;
    Ref<Tiles::EmptyTileBase> selectedAnimalTile;
};

}
