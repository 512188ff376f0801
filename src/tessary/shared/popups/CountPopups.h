#pragma once
#include <string>

#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class Image;
class Label;
class Sprite;
}

namespace Tessary::Shared::UI {

/// Shows how something that the player holds becomes more or less, and closes by itself.
class CountPopupBase : public PopupBase {
public:
    void SetCountText(int count);
    /// Nobody is called any more, should it still have been counting.
    void Hide(float time) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    /// `onCountUpdated` comes when the new number appears.
    void ChangeCount(int currentCount, int change, Action onCountUpdated, Action onPopupClosed);
    virtual std::string GetCountText(int count) const = 0;

private:
    Routine ChangeCountSequence(int currentCount, int change, Action onCountUpdated, Action onPopupClosed);

    Ref<engine::Label> currentCountText;
    /// The badge with the change.
    Ref<SceneObject> notification;
    Ref<engine::Label> notificationText;
    float notificationAppearDelay = 0;
    float notificationAppearTime = 0.25f;
    float notificationShowTime = 0.5f;

    RoutineHandle counting;
    engine::TweenSlot notificationTweenId;
};

class BoosterCountPopup : public CountPopupBase {
public:
    void InitCountIncrease(Asset<engine::Sprite> icon, int currentBoosterCount, int countToAdd,
                           Action onBoosterAdded, Action onPopupClosed);

    void Fields(engine::FieldVisitor& field) override;

protected:
    std::string GetCountText(int count) const override { return std::to_string(count); }

private:
    Ref<engine::Image> boosterIcon;
};

class RefreshCountPopup : public CountPopupBase {
public:
    void InitRefreshCountIncrease(int currentRefreshCount, int countToAdd, Action onRefreshAdded,
                                  Action onPopupClosed);
    /// With nothing to take, only the last one is called.
    void InitRefreshCountDecrease(int currentRefreshCount, Action onRefreshRemoved, Action onPopupClosed,
                                  Action onNotEnoughRefreshes);

protected:
    std::string GetCountText(int count) const override { return "x" + std::to_string(count); }
};

}
