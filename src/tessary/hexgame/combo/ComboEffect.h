#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class ParticleSystem;
class SortingGroup;
class Text;
}

namespace Tessary::HexGame {

class RainbowTextEffect;
struct ComboSettings;

/// The cheer that pops up beside a move that hit many tiles.
class ComboEffect : public Component {
public:
    static constexpr float SHOW_TIME = 0.3f;
    static constexpr float HIDE_TIME = 0.3f;
    static constexpr float HIDE_DELAY = 0.5f;

    void ShowCombo(int count, const ComboSettings& settings, float delay, Action onShown, Action onHidden);
    void Show(Action callback, float delay, float scaleMultiplier);
    void Hide(Action callback);
    void SetSortingOrder(int order);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SortingGroup> sortingGroup;
    Ref<engine::Text> text;
    Ref<RainbowTextEffect> textEffect;
    Ref<engine::ParticleSystem> particles;
    engine::TweenSlot scaleTweenId;
};

}
