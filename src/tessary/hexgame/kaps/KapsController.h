#pragma once
#include <functional>
#include <optional>

#include "engine/maths/Curve.h"
#include "engine/objects/Pool.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/WorldKap.h"
#include "tessary/hexgame/touch/HeldFinger.h"
#include "tessary/shared/ui/panels/UIPanel.h"

namespace engine {
class Camera;
class VerticalLayout;
}
namespace Tessary::Shared::UI {
class ContinuouslyClickableButtonUI;
}
namespace Tessary::HexGame::Tiles {
class EmptyTileBase;
class TilesController;
}

namespace Tessary::HexGame {

class HexGameTouchController;
class Kap;
class KapsControllerPart;
class KapsScrollWindow;
class WorldKap;

/// The tray at the edge of the screen that offers the level's animals as kaps. What has no slot waits in a
/// queue, which forms a ring with the tray: scrolling moves that ring. Each animal of the level is in at most
/// one place: a slot, the queue, the child's hand or the board.
class KapsController : public Shared::UI::UIPanel, public TutorialObject {
public:
    /// Dropped on a free cell, from which its animal will hit these tiles.
    Event<Kap*, Tiles::EmptyTileBase*, Tiles::TileList<Tiles::TileBase>> OnPlaceKap;

    // --- a level ---------------------------------------------------------------------------------
    void SetReferences(engine::Camera& newUICamera, Tiles::TilesController& newTilesController);
    /// `newOnKapDragged` hears how many kaps were placed in this level.
    void SetEventCallbacks(Action newOnBeginDrag, Action newOnEndDrag, engine::Callback<int> newOnKapDragged);
    /// Whether the level lets anything at the edges of the screen be used. A kap that comes back asks.
    void SetFunctions(std::function<bool()> newIsUIInteractionEnabled);
    void Init(HexGameTouchController& newTouchController, Collection::AnimalDataList newAnimalDataList);

    void Show(float time, float delay) override;
    void Hide(float time, float delay) override;

    // --- who may be used -------------------------------------------------------------------------
    bool IsInteractable() const { return isInteractable; }
    /// Switched off, it also takes the kap out of the child's hand.
    void EnableInteraction(bool isEnabled = true);
    void DisableInteraction() { EnableInteraction(false); }
    /// Only the kaps that the tutorial allows can be dragged.
    void SetTutorialMode(bool isOn);

    // --- kaps ------------------------------------------------------------------------------------
    /// From the top; not the one in the child's hand.
    const std::vector<Ref<Kap>>& SpawnedKaps() const { return spawnedKaps; }
    /// In the tray, in the queue or in the hand.
    bool HasKaps() const;
    /// One of them could hit something from some free cell. Otherwise the tray is as good as empty.
    bool HasUsefulKaps() const;
    /// So could one that `RespawnKaps` would bring.
    bool CanRespawnHelp() const;
    bool HasAnimalData(const Collection::AnimalData& animal) const;
    bool IsDragging() const { return static_cast<bool>(draggedKap); }
    /// One of them still flies to its cell.
    bool AnyKapsBeingPlaced() const;

    /// Drops all whose animals can hit none of the tiles.
    void RemoveUnnecessaryKaps(const Tiles::TileList<Tiles::TileBase>& tiles);
    /// Offers all animals of the level again that can hit something and are not on the board; other ones, if
    /// they are given.
    void RespawnKaps(const Tiles::TileList<Tiles::TileBase>& tiles,
                     std::optional<Collection::AnimalDataList> animals = {});
    /// To be sent to the board.
    WorldKap& GetWorldKap();

    void OnAspectValueChanged(float aspect) override { UpdateScale(aspect); }

    // --- tutorials -------------------------------------------------------------------------------
    /// The one whose tutorial is running, if there is one.
    LessonLight* ActiveTutorial() const;
    void SetAsTutorialObject(LessonLight& newLight) override;
    void RemoveAsTutorialObject() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    enum class End { Top, Bottom };

    static constexpr float ARROWS_TIME = 0.2f;

    // --- what kaps tell --------------------------------------------------------------------------
    void OnBeginKapDrag(Kap* kap);
    void OnEndKapDrag(Kap* kap, bool wasUsed);
    void OnSwitchToScroll(Kap* kap, vec3 touchPos);
    void TrackDraggedKap();

    // --- in and out ------------------------------------------------------------------------------
    /// Into all slots. The first kap grows in `time` seconds, each further one takes `step` longer.
    void SpawnKaps(float time, float step);
    Kap& GetOrSpawnFromPool();
    void OnKapRemoved(Kap& kap);
    /// Takes the next animal from the queue. Its kap becomes the first or last one of the tray.
    Kap& SpawnNewKap(End from, SceneObject& place, float time);
    /// Closes the gap that a kap leaves, and fills the last slot from the queue.
    void TryFillKapPosition(Kap& kap);
    /// Puts a kap back that was not placed. One that has no room any more goes to the queue.
    void TryFindKapPosition(Kap& kap);
    /// Into the queue, at the end that belongs to this end of the tray.
    void SendToQueue(End end, float time);
    /// Shrinks away on its way there, and returns to the pool.
    void Leave(Kap& kap, SceneObject& place, float time);
    Asset<Collection::AnimalData> TakeFromQueue(End end);
    void FixSpawnedKapsOrder();
    /// Each to the slot of its place in the list.
    void MoveKapsToSlots(float time);

    // --- scrolling -------------------------------------------------------------------------------
    void OnScrollStart();
    void OnScroll(float offset);
    void OnScrollEnd();
    void ScaleKapsAtEnds();
    void TryDropKapThatLeft();
    bool TryBringKapIn();
    void OnStartScrolling(End towards);
    void OnContinueScrolling();
    void OnScrollButtonClicked();
    void Slide(float time);
    /// By what the tray is allowed now, and whether there is anything to bring in.
    void UpdateKapScroll();

    // --- looks -----------------------------------------------------------------------------------
    /// Gives the time that the slowest of them takes.
    float AnimateParts(float delay, bool reverse);
    void ShowArrows(float time, float delay);
    void HideArrows(float time);
    void UpdateScale(float aspect);

    // --- places ----------------------------------------------------------------------------------
    float TopY() const { return kapsPositions.front()->Position().y; }
    float BottomY() const { return kapsPositions.back()->Position().y; }
    float SlotSpacing() const { return (TopY() - BottomY()) / static_cast<float>(kapsPositions.size() - 1); }
    SceneObject& SpawnPos(End end) const { return end == End::Top ? *topSpawnPos : *bottomSpawnPos; }
    Kap& KapAt(End end) const { return end == End::Top ? *spawnedKaps.front() : *spawnedKaps.back(); }
    End EnteringEnd() const { return leavingEnd == End::Top ? End::Bottom : End::Top; }

    float minAspect = 4 / 3.0f;
    /// Sizes of the tray at that aspect and at the target one, and its height on the screen.
    vec2 minMaxScale{1};
    vec2 minMaxPosY{0};
    std::vector<Ref<KapsControllerPart>> parts;
    Ref<SceneObject> canvasScaler;
    float defaultCanvasScale = 1;
    Ref<Kap> kapPrefab;
    Ref<SceneObject> kapParent;
    int kapsPositionsCount = 4;
    Ref<engine::VerticalLayout> layoutGroup;
    Ref<WorldKap> worldKapPrefab;
    Ref<KapsScrollWindow> scrollWindow;
    /// From slot to slot.
    float scrollTime = 0.2f;
    /// How much smaller a kap is by the share of the way from the last slot to the edge.
    engine::Curve scaleCurve;
    float removeExtraKapSizeTreshold = 0.5f;
    // Where kaps come and go.
    Ref<SceneObject> topSpawnPos;
    Ref<SceneObject> bottomSpawnPos;
    Ref<Shared::UI::ContinuouslyClickableButtonUI> upButton;
    Ref<Shared::UI::ContinuouslyClickableButtonUI> downButton;
    // World units in a sixtieth of a second, and how much they grow in a second.
    float minScrollSpeed = 0;
    float maxScrollSpeed = 0.02f;
    float scrollSpeedIncrementSpeed = 0.02f;
    float maxScrollOffset = 0.08f;

    Ref<engine::Camera> uiCamera;
    Ref<HexGameTouchController> touchController;
    Ref<Tiles::TilesController> tilesController;
    std::function<bool()> isUIInteractionEnabled = [] { return true; };
    Action onBeginDrag;
    Action onEndDrag;
    engine::Callback<int> onKapDragged;

    std::vector<Ref<SceneObject>> kapsPositions;
    engine::Pool<Kap> kapsPool;
    /// One more than slots while the tray scrolls.
    std::vector<Ref<Kap>> spawnedKaps;
    engine::Pool<WorldKap> worldKapsPool{[](const WorldKap& kap) { return kap.IsAvailable(); }};
    Collection::AnimalDataList animalDataList;
    /// The queue.
    Collection::AnimalDataList availableAnimalData;
    Ref<Kap> draggedKap;
    int draggedKapCount = 0;

    /// To which the kaps scroll.
    End leavingEnd = End::Top;
    float scrollSpeed = 0;
    float scrollOffset = 0;
    bool hasRemovedKapDuringScroll = false;
    HeldFinger arrowFinger;

    bool isInteractable = false;
    bool isTutorialMode = false;
};

}
