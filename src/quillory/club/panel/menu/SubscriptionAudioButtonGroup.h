#pragma once
#include "quillory/club/panel/menu/SlidingGroup.h"

namespace Quillory::Subscription::UI {

class SubscriptionAudioButton;
enum class SubscriptionAudioType;

/// The switches for sounds, music and vibration, at the left edge.
class SubscriptionAudioButtonGroup : public SlidingGroup {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

    engine::vec2 ShownPosition() const override;
    engine::vec2 HiddenPosition() const override;
    engine::vec2 Size() const override;
    void OnHolderShown() override { ShowStates(); }
    void OnTransition(float progress) override;

private:
    void OnButtonClicked(SubscriptionAudioType type);
    void ShowStates();

    Dynamic<float> hiddenHolderXPos;
    Dynamic<engine::vec2> holderSize2Items;
    Dynamic<engine::vec2> holderSize3Items;
    Dynamic<float> holderExtraHeightWithButtonGroup;
    engine::vec2 startingAnchoredPosition{0};
    std::vector<Ref<SubscriptionAudioButton>> buttons;
};

}
