#pragma once
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/hexgame/boosters/BoosterButton.h"
#include "tessary/shared/ui/panels/UIPanel.h"

namespace engine {
class LayoutGroup;
}

namespace Tessary::HexGame {

class BoosterVfxPool;
class BoosterVfxSet;

/// The bar of boosters at the screen's edge. The child drags one of them onto the board; whoever plays the
/// level hears of it through `OnSpawnBooster`. At rest the buttons take turns to wiggle.
class BoostersController : public Shared::UI::UIPanel, public ITutorialObject {
public:
    /// Its rule, its effect or nothing, the tile on which it was dropped, and those that it hits.
    Event<BoosterBase*, BoosterVfxSet*, Tiles::TileBase*, Tiles::TileList<Tiles::TileBase>> OnSpawnBooster;

    // --- once ------------------------------------------------------------------------------------
    void SetReferences(engine::Camera& uiCamera, Tiles::TilesController& tilesController);
    void SetEventCallbacks(Action newOnBeginDrag, Action newOnEndDrag,
                           engine::Callback<BoosterButton*> onBuyBoosterButtonClicked);
    /// Used boosters are saved as long as `canSaveData` says so.
    void SetFunctions(std::function<bool()> newIsUIInteractionEnabled, std::function<bool()> canSaveData);

    // --- a level ---------------------------------------------------------------------------------
    /// Without a number, every kind is unlocked.
    void Init(std::optional<int> levelNumber);
    void Show(float time, float delay) override;
    void Hide(float time, float delay) override;
    /// Switched off, it ends a running drag, and nothing is used.
    void EnableInteraction(bool isEnabled = true);
    void DisableInteraction() { EnableInteraction(false); }
    bool IsInteractable() const { return isInteractable; }
    void EnableBoostersAnimation(bool isEnabled);
    void TryPlayBoostersAnimation();
    /// Nothing can be dragged while a tutorial speaks.
    void SetTutorialMode(bool isTutorialMode);

    bool IsDragging() const;
    /// Nothing for a kind without a button.
    BoosterButton* GetBooster(BoosterType boosterType) const;
    bool IsPlayingVfx(BoosterType boosterType) const;
    /// In this level.
    const Analytics::UsedBoosters& UsedBoosters() const { return usedBoosters; }

    // --- tutorials -------------------------------------------------------------------------------
    void SetAsTutorialObject(LessonLight& light) override;
    float GetTutorialOverlayAlpha() const override { return tutorialOverlayAlpha; }
    void SetCustomTutorialOverlayAlpha(float alpha) override;
    void RemoveAsTutorialObject() override;

    void Fields(engine::FieldVisitor& field) override;

private:
    void OnBeginBoosterDrag(BoosterButton* selected);
    void OnEndBoosterDrag(BoosterButton* selected);
    void OnBoosterUsed(BoosterType boosterType);
    void OnSpawn(BoosterType boosterType, BoosterBase* booster, Tiles::TileBase* selectedTile,
                 Tiles::TileList<Tiles::TileBase> targetTiles);

    void PlayBoostersAnimation();
    void StopBoostersAnimation();
    Routine BoostersAnimationSequence();

    Ref<engine::LayoutGroup> slotsLayoutGroup;
    std::vector<Ref<SceneObject>> slots;
    /// In the order of their slots.
    std::vector<Ref<BoosterButton>> boosters;
    Ref<BoosterVfxPool> boosterVfxPool;

    Action onBeginDrag;
    Action onEndDrag;
    std::function<bool()> isUIInteractionEnabled = [] { return true; };
    Analytics::UsedBoosters usedBoosters;
    bool isInteractable = false;
    bool isBoostersAnimationEnabled = false;
    RoutineHandle boostersAnimation;
    float tutorialOverlayAlpha = 1;
};

}
