#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "tessary/hexgame/boosters/BoosterBase.h"
#include "tessary/hexgame/light/TutorialObject.h"
#include "tessary/hexgame/touch/HexGameDraggableObject.h"
#include "tessary/shared/world/BoosterData.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
}
namespace Tessary::Shared::UI {
class AnimatableButton;
}

namespace Tessary::HexGame {

/// One kind of booster in the bar. It is dragged onto the board, where the tiles light up that it would hit.
/// With none left it shows a plus, and a tap asks to buy one.
class BoosterButton : public HexGameDraggableObject, public TutorialObject, public engine::IPointerDown {
public:
    static constexpr float RETURN_TIME = 0.25f;
    static constexpr int SHAKE_LOOP_COUNT = 1;
    static constexpr float SHAKE_TIME = 0.5f;
    static constexpr float SHAKE_TIME_OFFSET = 1;
    static constexpr float SHAKE_ROTATION = 10;
    static constexpr float SHAKE_ROTATION_SPEED = 15;
    static constexpr float LOCK_SHAKE_TIME = 0.4f;

    using ButtonCallback = engine::Callback<BoosterButton*>;
    /// The kind, its rule, the tile on which it was dropped, and those that it hits.
    using DropCallback = engine::Callback<Tessary::BoosterType, BoosterBase*, Tiles::TileBase*,
                                          Tiles::TileList<Tiles::TileBase>>;

    /// Right before a drop is handed on.
    Event<> OnBoosterUsed;

    // --- once ------------------------------------------------------------------------------------
    void SetReferences(engine::Camera& newUICamera, Tiles::TilesController& tilesController);
    void SetEventCallbacks(ButtonCallback newOnBeginDrag, ButtonCallback newOnEndDrag,
                           engine::Callback<Tessary::BoosterType> newOnBoosterUsed,
                           DropCallback newOnSpawnBooster, ButtonCallback newOnBuyBoosterButtonClicked);
    void SetFunctions(std::function<bool()> newIsUIInteractionEnabled, std::function<bool()> newCanSaveData);

    // --- what there is of it ---------------------------------------------------------------------
    /// For a level: it is locked before its own, unless everything is unlocked.
    void Init(int levelNumber, bool alwaysUnlocked, SceneObject& slot);
    void SetCount(int newCount, bool animate);
    /// Saves them only if asked to.
    void Add(int added, bool animate, bool save);
    int Count() const { return count; }
    /// The child has one of them and may use it in this level.
    bool IsAvailable() const { return !isLocked && count > 0; }

    Tessary::BoosterType BoosterType() const { return boosterData->BoosterType(); }
    BoosterBase& Booster() const { return *booster; }
    vec3 Position() const { return Object().Position(); }
    Asset<engine::Sprite> Icon() const;
    /// As the bar appears and goes. Without time at once, whatever the delay.
    void ScaleAfter(float delay, float size, float time, engine::Ease ease);
    engine::Camera& UICamera() const override { return *uiCamera; }

    // --- dragging --------------------------------------------------------------------------------
    bool CanDrag() const override;
    void EnableDrag(bool isEnabled) override;
    /// A tutorial lets it be dropped only there.
    void SetHintCell(ivec3 cell) { SetHintCells({cell}); }
    void SetHintCells(std::vector<ivec3> cells) { hintCells = std::move(cells); }
    void ClearHintCell() { hintCells.reset(); }
    void ShowGlow(const Tiles::TileList<Tiles::TileBase>& targets, float time) override;
    void HideGlow(float time) override;

    /// A locked one rattles its padlock.
    void OnPointerDown(const engine::PointerEvent& event) override;

    // --- at rest ---------------------------------------------------------------------------------
    bool CanPlayIdleAnimation() const { return !isLocked && !IsDragging() && Interactable; }
    void PlayIdleAnimation();
    void StopIdleAnimation();
    bool IsPlayingIdleAnimation() const { return isPlayingIdleAnimation; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void StartDrag(vec3 touchPos) override;
    void ContinueDrag(vec3 touchPos) override;
    void EndDrag(bool tryPlace) override;

private:
    /// Marks what it would hit from where it hangs now.
    void FollowBoard();
    bool IsAllowed(ivec3 cell) const;
    /// Another move has taken some of the marked tiles.
    bool IsSelectionStale() const;
    void SelectTiles(Tiles::TileBase& tile, Tiles::TileList<Tiles::TileBase> targets);
    void DeselectTiles();
    void Use();
    void Glow(float alpha, float time);
    Routine Shake();
    void SetShakeFraction(float fraction);
    void OnBoosterButtonClicked();
    void SetLockShakeShare(float share);

    Asset<BoosterData> boosterData;
    Ref<BoosterBase> booster;
    Ref<engine::CanvasGroup> canvasGroup;
    /// Takes the tap that asks for more.
    Ref<Shared::UI::AnimatableButton> button;
    Ref<engine::Image> glow;
    Ref<engine::Image> icon;
    Ref<SceneObject> plus;
    Ref<SceneObject> countButton;
    Ref<engine::Label> countText;
    Ref<SceneObject> boosterLock;
    Ref<engine::Label> lockText;
    Asset<engine::AudioClip> lockedSfx;

    ButtonCallback onBeginDrag;
    ButtonCallback onEndDrag;
    engine::Callback<Tessary::BoosterType> onBoosterUsed;
    DropCallback onSpawnBooster;
    ButtonCallback onBuyBoosterButtonClicked;
    std::function<bool()> isUIInteractionEnabled = [] { return true; };
    std::function<bool()> canSaveData = [] { return true; };

    Ref<engine::Camera> uiCamera;
    Ref<SceneObject> targetSlot;
    int count = 0;
    bool isLocked = false;

    /// Where the board was last looked at.
    vec3 prevPosition{0};
    Ref<Tiles::TileBase> selectedTile;
    std::optional<std::vector<ivec3>> hintCells;

    bool isPlayingIdleAnimation = false;
    float shakeTime = 0;
    engine::TweenSlot plusScaleTweenId;
    engine::TweenSlot countScaleTweenId;
    engine::TweenSlot moveTweenId;
    engine::TweenSlot glowTweenId;
    engine::TweenSlot shakeTweenId;
    engine::TweenSlot lockShakeTweenId;
};

}
