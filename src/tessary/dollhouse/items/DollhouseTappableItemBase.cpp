#include "tessary/dollhouse/items/DollhouseTappableItemBase.h"

#include "tessary/dollhouse/items/animation/ItemAnimationsBase.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"

namespace Tessary::Dollhouse {

void DollhouseTappableItemBase::Init(bool isLocked) {
    ForgetClick();
    DollhouseItemBase::Init(isLocked);
}

void DollhouseTappableItemBase::StartInteraction(DollhouseAnimal& animal, Action onCompleted) {
    ForgetClick();
    DollhouseItemBase::StartInteraction(animal, std::move(onCompleted));
}

void DollhouseTappableItemBase::OnClicked(bool isClicked) {
    if (isClicked == isPlayingClickAnimation) return;
    isPlayingClickAnimation = isClicked;
    if (!isClicked) return PlayIdleAnimation();
    PlayClickAnimation({this, [this] {
                            ForgetClick();
                            PlayIdleAnimation();
                        }});
}

void DollhouseTappableItemBase::PlayClickAnimation(Action onEnd) {
    Object().Get<ItemClickAnimations>().PlayClickAnimation(std::move(onEnd));
}

void DollhouseTappableItemBase::PlayIdleAnimation() {
    Object().Get<ItemAnimationsBase>().PlayIdleAnimation();
}

void DollhouseTappableItemBase::ForgetClick() {
    isPlayingClickAnimation = false;
    if (clickableItem) clickableItem->CancelItemClick();
}

}
