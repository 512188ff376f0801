#include "tessary/dollhouse/items/DollhouseTappableItemBase.h"

#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"

namespace Tessary::Dollhouse {

void DollhouseTappableItemBase::Init(bool) {
    ForgetClick();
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

void DollhouseTappableItemBase::ForgetClick() {
    isPlayingClickAnimation = false;
    if (clickableItem) clickableItem->CancelItemClick();
}

}
