#pragma once
#include <string>

#include "tessary/shared/popups/PopupBase.h"

namespace Tessary::HexGame {

class LevelCompletedPopupItem;

/// Celebrates a won level and counts out the pieces that it brought, animal by animal.
class LevelCompletedPopup : public Shared::UI::PopupBase {
public:
    /// With whether the button clicked itself. They come before the actions.
    Event<bool> OnTrackHomeButtonClick;
    Event<bool> OnTrackNextButtonClick;

    /// `allRewards` names an animal once for each piece.
    void Init(bool showHome, bool showNextLevel, Action newOnGoHome, Action newOnLoadNextLevel,
              const std::vector<std::string>& allRewards);
    /// Seconds that the counting takes.
    float GetAnimationTime() const;

    Shared::UI::ButtonBase& NextLevelButton() const { return *nextLevelButton; }
    /// The one that is shown.
    Shared::UI::ButtonBase& HomeButton() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void EnableRewards(bool enable);
    void InitRewards(const std::vector<std::string>& rewards);
    std::vector<Ref<LevelCompletedPopupItem>> GetPopupItems(std::size_t count);
    Routine AnimateItems(std::vector<Ref<LevelCompletedPopupItem>> items);
    void OnHomeButtonClick();
    void OnNextLevelButtonClick();

    /// Beside the button to the next level.
    Ref<Shared::UI::ButtonBase> homeButtonRed;
    /// When home is the only way on.
    Ref<Shared::UI::ButtonBase> homeButtonGreen;
    Ref<Shared::UI::ButtonBase> nextLevelButton;
    Ref<SceneObject> noRewardsParent;
    Ref<SceneObject> rewardsParent;
    Ref<LevelCompletedPopupItem> popupItemPrefab;
    Ref<SceneObject> popupItemsParent;
    /// How much the row shrinks for each item once there are more than fit.
    float scaleReductionPerItem = 0;

    Action onGoHome;
    Action onLoadNextLevel;
    /// In use or waiting for a richer chest.
    std::vector<Ref<LevelCompletedPopupItem>> popupItems;
    bool isRewardsShown = false;
    std::vector<Ref<LevelCompletedPopupItem>> rewardItems;
    RoutineHandle itemsAnimation;
};

}
