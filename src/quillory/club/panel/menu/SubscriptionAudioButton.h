#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/base/indicators/IndicatorManager.h"
#include "quillory/Quillory.h"

namespace engine {
class Image;
class Sprite;
}

namespace Quillory::Subscription::UI {

enum class SubscriptionAudioType { Sound = 0, Music = 1, Vibrations = 2 };

/// Shows one of the player's settings and tells of taps.
class SubscriptionAudioButton : public engine::Component, public engine::IPointerUp {
public:
    Event<SubscriptionAudioType> OnClick;

    SubscriptionAudioType Type() const { return type; }
    static IndicatorController& IndicatorOf(SubscriptionAudioType type);

    void SetState(bool isOn);
    /// 0 beyond the edge of the screen, 1 in its place.
    void UpdateShowHidePos(float progress);

    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    SubscriptionAudioType type = SubscriptionAudioType::Sound;
    Ref<engine::SceneObject> root;
    Ref<engine::SceneObject> holder;
    Ref<engine::Image> image;
    Asset<engine::Sprite> enabledSprite;
    Asset<engine::Sprite> disabledSprite;
};

}
