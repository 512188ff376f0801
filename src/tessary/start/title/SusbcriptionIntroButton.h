#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Image;
class Sprite;
}
namespace Tessary::Shared::UI {
class AnimatableButton;
}

namespace Tessary::Start {

/// A banner of the club, which can look different for members.
class SubscriptionIntroButtonBase : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override {}
    virtual void UpdateSprite() {}

    bool swapSpriteBasedOnSubscription = false;
    Asset<engine::Sprite> subscribedImageSprite;
    /// Empty unless somebody sets it.
    Action onClick;
};

/// One with an image and a button of its own.
class SusbcriptionIntroButton : public SubscriptionIntroButtonBase {
public:
    void OnClick() { onClick(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void UpdateSprite() override;

private:
    Ref<engine::Image> image;
    Ref<Shared::UI::AnimatableButton> bannerButton;
};

}
