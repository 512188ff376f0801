#pragma once
#include <optional>
#include <string>
#include <vector>

#include "tessary/collection/AnimalData.h"
#include "tessary/collection/view/chest/RewardMode.h"
#include "tessary/collection/view/CollectionViewPanel.h"
#include "tessary/shared/ui/panels/UIControllerBase.h"

namespace Tessary::Shared {
class CoinsBar;
}
namespace Tessary::Shared::UI {
class AnimatableButton;
}

namespace Tessary::Collection {

class CollageScrollView;
class CollectionScrollView;
class CollectionSetDataList;
class CollectionViewScrollViewBase;
class SetsScrollView;
struct CollectionSetData;

/// How the view opens. A reward locks it until the chest is empty.
enum class CollectionViewMode { Default, Sets, Reward, Collage };

/// The player's collection, over the whole screen: all animals, the sets that they make, and the collage.
/// After a won level it opens the reward chest.
class CollectionViewController : public Shared::UI::UIControllerBase {
public:
    static constexpr float PANEL_ANIMATION_TIME = 0.3f;
    static constexpr std::string_view SAVED_DATA_KEY_OPENED_COUNT = "CollectionViewOpenedCount";

    /// Whether something in it waits for the child.
    Event<bool> OnUpdateNotifications;
    /// The child wants this animal in the house. The view has closed.
    Event<const std::string&> OnAnimalSummoned;
    /// Pieces of this animal are to be bought. Nothing in the view offers that yet.
    Event<const AnimalData&> OnAnimalBuy;

    /// Once, before it is first shown.
    void Initialize();
    void Show(float showTime = SHOW_TIME) override;
    void Hide(float hideTime = HIDE_TIME, Action callback = {}) override;

    // --- rewards --------------------------------------------------------------------------------------
    /// There is another chest to open.
    bool CanSetRewardMode() const;
    /// The next chest, and the coins of the level if there is one. Both are saved at once.
    void ClaimRewards(std::optional<int> levelNumber);
    /// The view opens with the chest that was claimed last, and stays so until it is hidden.
    void SetRewardMode(RewardMode rewardMode);
    /// The animals of all pieces that were claimed last, one entry for each piece.
    const std::vector<std::string>& GetAllClaimedRewards() const;
    Shared::UI::ButtonBase* GetCollectRewardButton() const;

    // --- animals and badges ---------------------------------------------------------------------------
    void UpdateAnimal(const std::string& fullKey);
    void UpdateAnimal(const AnimalData& animal);
    void TryShowNotifications();
    bool CanShowNotification() const;
    /// The view keeps no list of new animals.
    int GetNewAnimalsCount() const { return 0; }
    std::vector<std::string> GetAllNewAnimals() const { return {}; }

    // --- for tutorials --------------------------------------------------------------------------------
    void EnableAnimalPreviewOnShow(bool enable);
    void EnableTabs(bool enable);
    void EnableInteractionOnKaps(bool enable);
    /// Whether the child can scroll.
    void EnableScrollRectInteraction(bool enable);
    Shared::UI::AnimatableButton& SummonButton() const;
    static float PreviewKapAppearTime();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    struct Tab;
    std::vector<Tab> Tabs() const;

    void ShowCollection(bool trackOpenedCount, float panelAnimationTime);
    void ShowSets(bool trackOpenedCount, float panelAnimationTime);
    void ShowCollage(bool trackOpenedCount, float panelAnimationTime);
    void ShowTab(CollectionViewScrollViewBase& view, bool trackOpenedCount, float panelAnimationTime);
    void ShowContent(CollectionViewScrollViewBase& view);
    void ResetMode();
    void IncrementOpenedCount();

    void OnCollageClosed();
    void OnShowSet(const CollectionSetData& set);
    void OnSummonAnimal(const std::string& fullKey);

    Ref<Shared::UI::UIControllerTabButton> collectionButton;
    Ref<Shared::UI::UIControllerTabButton> setsButton;
    Ref<Shared::UI::UIControllerTabButton> collageViewButton;
    Ref<Shared::UI::AnimatableButton> collageCloseButton;
    Ref<engine::Image> setsNotificationRenderer;
    Ref<engine::Image> collageNotificationRenderer;
    Ref<CollectionViewPanel> panel;
    CollectionViewPanelSettings collectionPanelSettings;
    CollectionViewPanelSettings setsPanelSettings;
    Ref<Shared::CoinsBar> coinsBar;
    Ref<CollectionScrollView> collectionScrollView;
    Ref<SetsScrollView> setsScrollView;
    Asset<CollectionSetDataList> collectionSetDataList;
    Ref<CollageScrollView> collageScrollView;
    /// When so many eggs wait in the house, the view makes room for them.
    bool forceCloseAfterUnhatchedEggCount = false;
    int unhatchedEggCount = 0;

    bool isInitialized = false;
    CollectionViewMode mode = CollectionViewMode::Default;
    /// The set to which the Sets tab scrolls when it opens. May be empty.
    std::string setName;
};

}
