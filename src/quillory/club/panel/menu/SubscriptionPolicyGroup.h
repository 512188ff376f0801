#pragma once
#include "quillory/club/panel/menu/SlidingGroup.h"

namespace engine {
class Image;
class Sprite;
}

namespace Quillory::Subscription::UI {

/// The ways to the privacy policy and the terms, at the upper edge or, grouped with the other buttons, at the
/// lower.
class SubscriptionPolicyGroup : public SlidingGroup {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

    engine::vec2 ShownPosition() const override;
    engine::vec2 HiddenPosition() const override;
    engine::vec2 Size() const override { return holderSize.Now(); }
    void GroupingChanged(bool isEnabled) override;

private:
    Ref<engine::Image> image;
    Ref<engine::Image> pressArea;
    Asset<engine::Sprite> topLocationTexture;
    Asset<engine::Sprite> bottomLocationTexture;
    Dynamic<float> hiddenHolderYPos;
    Dynamic<float> positionOffset;
    Dynamic<engine::vec2> holderSize;
};

}
