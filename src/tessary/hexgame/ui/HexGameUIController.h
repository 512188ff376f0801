#pragma once
#include <memory>
#include <optional>

#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/Tessary.h"

namespace engine {
class Camera;
class Canvas;
}
namespace Tessary::Shared {
class CoinsBar;
}
namespace Tessary::Collection {
class CollectionViewController;
class DollhouseRoomKapIconDataList;
}
namespace Tessary::Shared::UI {
class ButtonBase;
class PopupBase;
class PopupsController;
enum class PopupType;
}
namespace Tessary::HexGame::Tiles {
class EmptyTileBase;
class TileBase;
class TileData;
class TilesController;
}

namespace Tessary::HexGame {

class BoosterButton;
class BoostersController;
class CollectPopup;
class CollectPopupBoosterButton;
class HexGameController;
class HexGameTouchController;
class ITutorialObject;
class Kap;
class KapsController;
class LevelCompletedPopup;
class LevelFailedPopup;
class LevelNumberPanel;
class PauseButton;
class RefreshCountPanel;
class WorldKap;

/// From which popup the player asked to leave the level.
enum class GoHomeLocation { GamePausedPopup, LevelFailedPopup, LevelCompletedPopup };

/// What lies on the screen before the board: the tray of kaps, the boosters, the pause button, the counters,
/// the popups, and the collection after a win. The level's flow is up to `HexGameController`, which calls
/// this for everything that the player sees outside the board.
class HexGameUIController : public Component {
public:
    static constexpr float UI_SHOW_TIME = 0.5f;
    static constexpr float UI_SHOW_DELAY_TIME = 0.25f;
    static constexpr float UI_HIDE_TIME = 0.5f;
    /// What a player holds who never played a level.
    static constexpr int DEFAULT_REFRESH_COUNT = 5;
    static constexpr int CONTINUE_PRICE = 20;

    using TileList = std::vector<Ref<Tiles::TileBase>>;

    /// Something covers the whole screen, so that the board need not be drawn.
    Event<> OnUIShown;
    Event<> OnUIHidden;
    /// With whether an ad may come between.
    Event<GoHomeLocation, bool> OnGoHome;
    /// A kap was dropped on a free cell, from which its animal will hit these tiles.
    Event<Kap*, Tiles::EmptyTileBase*, TileList> OnSpawnAnimal;

    // --- set-up ----------------------------------------------------------------------------------
    void SetReferences(Tiles::TilesController& tilesController, engine::Camera& sceneCamera);
    /// Once, in the scene's first frame.
    void CreateTouchCountroller();
    /// Of the whole scene. Fingers that are down are forgotten.
    void EnableTouches(bool isEnabled);
    /// At every start of a level. The number is for levels of the list, which unlock boosters by it.
    void Init(engine::Callback<int> onKapDragged, std::function<bool()> isLessonOn,
              const Collection::AnimalDataList& selectedAnimalData, std::optional<int> levelNumber);

    engine::Camera& UICamera() const { return *uiCamera; }
    Shared::CoinsBar& CoinsBar() const { return *coinsBar; }
    HexGame::BoostersController& BoostersController() const { return *boostersController; }

    // --- what lies around the board --------------------------------------------------------------
    void ShowRefreshCount(float time, float delay);
    void ShowKapsController(float time, float delay);
    void ShowBoostersController(float time, float delay);
    void ShowPauseButton(float time, float delay);
    void SetLevelNumber(int levelNumber);
    void ShowLevelNumber(float time, float delay);
    void EnableBoostersAnimation(bool isEnabled);
    void HideAll(float time);

    // --- whether kaps and boosters may be used ---------------------------------------------------
    void DisableUI();
    /// Not while one of them is in the child's hand.
    void EnableUI();
    bool IsDragging() const;
    void SetTutorialModeOnUI(bool isTutorialMode);
    std::vector<Ref<ITutorialObject>> GetUITutorialObjects() const;

    // --- kaps and boosters -----------------------------------------------------------------------
    WorldKap& GetWorldKap();
    bool IsAnyKapBeingPlaced() const;
    bool HasKaps() const;
    /// One of the kaps could hit something now.
    bool HasUsefulKaps() const;
    /// New ones could.
    bool CanRespawnHelp() const;
    const std::vector<Ref<Kap>>& GetSpawnedKaps() const;
    void RemoveUnnecessaryKaps(const TileList& tiles);
    void RespawnKaps(const TileList& tiles);
    bool HasAnimalData(const Collection::AnimalData& animalData) const;
    /// Nothing for a kind without a button.
    BoosterButton* GetBoosterButton(BoosterType boosterType) const;
    const Analytics::UsedBoosters& GetUsedBoosters() const;

    // --- from the canvas to the board and back, by way of the screen -----------------------------
    vec3 ConvertPositionUIToGameplay(vec3 worldPositionUI, float zPosition) const;
    vec3 ConvertPositionGameplayToUI(vec3 worldPositionGameplay, float zPosition) const;

    // --- time played -----------------------------------------------------------------------------
    void StartCountingLevelTime();
    /// In seconds, without pauses.
    double GetTotalLevelPlaytime() const;

    // --- popups ----------------------------------------------------------------------------------
    Shared::UI::PopupBase& ShowPopup(Shared::UI::PopupType popupType);
    bool IsPopupShown() const;
    /// Whatever popup it is, with its coins and the collection behind it.
    void HideActivePopup();
    /// For the goals, whenever the room changes. A room may have no icons.
    void SetCollectPopupReferences(Asset<Collection::DollhouseRoomKapIconDataList> iconDataList,
                                   Asset<Tiles::TileData> tileData);
    /// The caller fills it in.
    CollectPopup& ShowCollectPopup();
    /// Offers to go on for coins or for an ad. One of the two is called, once.
    void ShowContinuePopup(int levelNumber, Action onContinue, Action onLose);
    LevelFailedPopup& ShowLevelFailedPopup(Action onRestartLevel);
    void OnPauseButtonClick();

    // --- refreshes and boosters ------------------------------------------------------------------
    /// They are saved at once. Calls back when the child has seen them, at once for none.
    void AddRefreshCount(int refreshCount, Action callback = {});
    /// Takes one refresh, if there is one, and calls the one or the other.
    void ShowRefreshCountPopup(Action onRefresh, Action onNotEnoughRefreshes);
    int GetUsedRefreshCount() const;
    /// They are saved at once, and shown one kind after the other when no popup is in the way. The extra ones
    /// are drawn among all kinds.
    void AddBoosters(std::vector<BoosterCount> boostersCount, int extraBoosterCount);

    // --- what a win pays -------------------------------------------------------------------------
    bool CanShowLevelRewards() const;
    /// Saved at once, whatever is shown of it later.
    void ClaimRewards(int levelNumber);
    /// In this level.
    bool HasClaimedRewards() const { return hasClaimedRewards; }
    /// Gives the button that the child has to tap, if there is one.
    Shared::UI::ButtonBase* ShowLevelRewards(int levelNumber, bool isCoreGameTutorial, bool offerRewardWithAd,
                                             Action closeCallback);
    LevelCompletedPopup& ShowLevelCompletedPopup(bool showHomeButton, bool showNextLevelButton,
                                                 Action onLoadNextLevel, bool isCoreGameTutorial);
    void InvokeOnUIShown();
    void InvokeOnUIHidden();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnEnable() override;

private:
    void OnBeginKapDrag();
    void OnEndKapDrag();
    void OnBeginBoosterDrag();
    void OnEndBoosterDrag();
    void OnPlaceKap(Kap* kap, Tiles::EmptyTileBase* animalTile, TileList targetTiles);

    Routine AddBoosterSequence(std::vector<BoosterCount> boostersCount);
    void OnBoosterBuyButtonClicked(BoosterButton* boosterButton);
    void OnBuyBoosterFromCollectPopup(CollectPopupBoosterButton* popupBoosterButton);

    Ref<engine::Camera> uiCamera;
    Ref<engine::Canvas> uiRaycaster;
    Ref<Shared::UI::PopupsController> popupsController;
    Ref<PauseButton> pauseButton;
    Ref<RefreshCountPanel> refreshCountPanel;
    Ref<LevelNumberPanel> levelNumberPanel;
    Ref<HexGame::BoostersController> boostersController;
    Ref<KapsController> kapsController;
    Ref<Shared::CoinsBar> coinsBar;
    Ref<Collection::CollectionViewController> collectionViewController;

    Ref<engine::Camera> sceneCamera;
    std::shared_ptr<HexGameTouchController> touchController;
    bool isUIEnabled = false;
    bool isUIShown = false;
    bool hasClaimedRewards = false;
    /// Seconds of the game's clock.
    double levelStartTime = 0;
    double levelTotalPausedTime = 0;
    /// Nothing unless the level is paused now.
    std::optional<double> pauseStart;
};

}
