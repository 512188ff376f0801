#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

/// An item that does a trick when it is tapped: the one of the `ItemClickAnimations` on its object. It ends
/// by itself, with the next tap, or when an animal comes. Its `clickableItem` hears the taps; it may be a
/// `GenericItemWithStates` on the same object.
class DollhouseTappableItemBase : public DollhouseItemBase {
public:
    void Init(bool isLocked) override;
    void StartInteraction(DollhouseAnimal& animal, Action onCompleted) override;

protected:
    void OnClicked(bool isClicked) final;

    virtual void PlayClickAnimation(Action onEnd);
    /// After the trick.
    virtual void PlayIdleAnimation();
    bool IsPlayingClickAnimation() const { return isPlayingClickAnimation; }

private:
    /// The next tap begins it anew.
    void ForgetClick();

    bool isPlayingClickAnimation = false;
};

}
