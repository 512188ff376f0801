#include "tessary/shared/popups/CountPopups.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/shared/animation/AnimationsHelper.h"

namespace Tessary::Shared::UI {

namespace {

const engine::Registered<BoosterCountPopup> registeredBoosters{"BoosterCountPopup"};
const engine::Registered<RefreshCountPopup> registeredRefreshes{"RefreshCountPopup"};

/// Until the popup has come and the child has seen the old number.
constexpr float TIME_TO_LOOK = 0.5f;

}

// --- CountPopupBase ----------------------------------------------------------------------------------------

void CountPopupBase::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("currentCountText", currentCountText);
    field("notification", notification);
    field("notificationText", notificationText);
    field("notificationAppearDelay", notificationAppearDelay);
    field("notificationAppearTime", notificationAppearTime);
    field("notificationShowTime", notificationShowTime);
}

void CountPopupBase::SetCountText(int count) {
    if (currentCountText) currentCountText->SetText(GetCountText(count));
}

void CountPopupBase::Hide(float time) {
    Stop(std::exchange(counting, {}));
    PopupBase::Hide(time);
}

void CountPopupBase::ChangeCount(int currentCount, int change, Action onCountUpdated, Action onPopupClosed) {
    Stop(counting);
    counting =
        Run(ChangeCountSequence(currentCount, change, std::move(onCountUpdated), std::move(onPopupClosed)));
}

Routine CountPopupBase::ChangeCountSequence(int currentCount, int change, Action onCountUpdated,
                                            Action onPopupClosed) {
    using Shared::AnimationsHelper::Scale;
    SetCountText(currentCount);
    Scale(*notification, notificationTweenId, vec3(0), 0);
    notificationText->SetText((change > 0 ? "+" : "") + std::to_string(change));
    co_await Seconds(notificationAppearDelay + TIME_TO_LOOK);

    Scale(*notification, notificationTweenId, vec3(1), notificationAppearTime,
          {.easing = engine::Ease::OutBack});
    co_await Seconds(notificationAppearTime);

    SetCountText(currentCount + change);
    onCountUpdated();
    co_await Seconds(notificationShowTime);

    // Whoever is called now may count again.
    Close();
    onPopupClosed();
}

// --- the two kinds -----------------------------------------------------------------------------------------

void BoosterCountPopup::Fields(engine::FieldVisitor& field) {
    CountPopupBase::Fields(field);
    field("boosterIcon", boosterIcon);
}

void BoosterCountPopup::InitCountIncrease(Asset<engine::Sprite> icon, int currentBoosterCount, int countToAdd,
                                          Action onBoosterAdded, Action onPopupClosed) {
    boosterIcon->SetSprite(std::move(icon));
    ChangeCount(currentBoosterCount, countToAdd, std::move(onBoosterAdded), std::move(onPopupClosed));
}

void RefreshCountPopup::InitRefreshCountIncrease(int currentRefreshCount, int countToAdd,
                                                 Action onRefreshAdded, Action onPopupClosed) {
    ChangeCount(currentRefreshCount, countToAdd, std::move(onRefreshAdded), std::move(onPopupClosed));
}

void RefreshCountPopup::InitRefreshCountDecrease(int currentRefreshCount, Action onRefreshRemoved,
                                                 Action onPopupClosed, Action onNotEnoughRefreshes) {
    if (currentRefreshCount > 0) {
        ChangeCount(currentRefreshCount, -1, std::move(onRefreshRemoved), std::move(onPopupClosed));
    } else {
        onNotEnoughRefreshes();
    }
}

}
