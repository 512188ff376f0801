#pragma once
#include "engine/objects/routines/Tween.h"
#include "quillory/base/touch/IDraggable.h"
#include "tessary/hexgame/board/TilesTargetingVfxController.h"
#include "tessary/hexgame/touch/HeldFinger.h"

namespace engine {
class AudioClip;
class Camera;
class Canvas;
}
namespace Tessary::Shared {
class AudioObject;
}

namespace Tessary::HexGame {

/// What the child drags from the edge of the screen onto the board: kaps and boosters. In the hand it is
/// larger, and lines lead from it to the tiles that it would hit.
class HexGameDraggableObject : public Component, public Quillory::IDraggable {
public:
    static constexpr float DRAG_SCALE_TIME = 0.1f;
    static constexpr float SCALE_TIME = 0.25f;
    static constexpr float SCALE_MULTIPLIER = 1.2f;
    static constexpr float HOVER_SFX_FADE_TIME = 0.5f;

    /// A tutorial's switch, beside that of the owner (`EnableDrag`).
    bool Interactable = true;

    virtual engine::Camera& UICamera() const = 0;
    void SetTilesTargetingVfxController(Tiles::TilesTargetingVfxController& controller) {
        tilesTargetingVfxController = controller;
    }

    // --- dragging --------------------------------------------------------------------------------
    bool IsDragging() const { return isDragging; }
    /// Switched off, it also leaves the child's hand.
    virtual void EnableDrag(bool isEnabled);
    bool IsDragEnabled() const { return isDragEnabled; }
    /// Takes it out of the child's hand, without placing it.
    void TryCancelDrag();
    /// A finger rests on it that may yet mean something else.
    bool IsDragDelayActive() const { return dragDelayTimer > 0; }
    void CancelDragDelay();

    // A finger that is not heard of for a whole frame has lost it.
    bool CanDrag() const override;
    void OnDragStart(vec3 touchPos) override;
    void OnDragContinue(vec3 touchPos, engine::TouchPhase phase) override;
    void OnDragEnd(vec3 touchPos) override;
    void OnDragCanceled(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }
    /// The level's router does not rank what it finds; an error.
    int GetPriority() const override;

    // --- size ------------------------------------------------------------------------------------
    void Show(float time, engine::Ease ease);
    void Hide(float time, engine::Ease ease);
    /// It still grows.
    bool IsBeingShown() const;
    /// Without time, at once and with the callback before this returns.
    void Scale(vec3 target, float time, engine::Ease ease, Action callback = {});

    // --- what it points at -----------------------------------------------------------------------
    virtual void ShowGlow(const Tiles::TileList<Tiles::TileBase>& targets, float time);
    virtual void HideGlow(float time);
    void PlayHoverAudio();
    void StopHoverAudio();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;
    void OnDisable() override;

    /// Sets `dragDelayTimer` if the drag is not to start with the touch.
    virtual bool TrySetDragDelay(vec3 /*touchPos*/) { return false; }
    virtual void DragDelay(vec3 touchPos);
    virtual void OnDragDelayEnded(vec3 touchPos) { StartDrag(touchPos); }
    virtual void StartDrag(vec3 touchPos);
    virtual void ContinueDrag(vec3 touchPos);
    virtual void EndDrag(bool tryPlace);

    vec3 WorldPointOf(vec3 touchPos) const;
    /// Draws it above the bar that it comes from, and below popups.
    void AddCanvas();
    void RemoveCanvas();
    /// Lights up the tiles that it would hit, and no others.
    void MarkTargetTiles(Tiles::TileList<Tiles::TileBase> targets);

    static void PlaySound(const Asset<engine::AudioClip>& clip);

    Asset<engine::AudioClip> pickSfx;
    /// Other tiles would be hit from here.
    Asset<engine::AudioClip> selectSfx;
    Asset<engine::AudioClip> returnSfx;

    vec3 initScale{1};
    /// From the finger to the object.
    vec3 dragOffset{0};
    float dragDelayTimer = 0;
    engine::TweenSlot scaleTweenId;
    Tiles::TileList<Tiles::TileBase> selectedTargetTiles;

private:
    Asset<engine::AudioClip> hoverSfx;
    Ref<Shared::AudioObject> hoverAudioObject;
    Ref<Tiles::TilesTargetingVfxController> tilesTargetingVfxController;
    Tiles::TileHintLines hintLines;
    Ref<engine::Canvas> canvas;
    HeldFinger finger;
    bool isBeingShown = false;
    bool isDragEnabled = true;
    bool isDragging = false;
};

}
