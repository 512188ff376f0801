#pragma once
#include <optional>

#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
class SpriteRenderer;
class WorldLabel;
}

namespace Tessary::HexGame {

/// One goal of a level: an icon, "2/5", and a checkmark once it is reached. The count is taken when something
/// is destroyed; the label and the checkmark follow with `UpdateText`, when it has arrived.
class RequirementItem : public Component {
public:
    struct Icon {
        Asset<engine::Sprite> sprite;
        float scaleMultiplier = 1;
        /// Of the tile behind a sign; other icons stand alone.
        std::optional<engine::Color> tileColor = {};
    };

    /// `onCollected` comes with the checkmark.
    void Init(int targetCount, Action onCollected, const Icon& icon);

    /// False when it is complete already.
    bool TryIncrementCount(int count, bool updateText);
    void UpdateText();
    /// It may have been complete; then it no longer is.
    void IncreaseTargetCount(int countToAdd);

    bool IsCollected() const { return currentCount == targetCount; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Complete();
    void UpdateCountText(int value, bool animate, Action callback = {});
    void ShowCount(int value);
    void EnableCheckmark(bool enable, bool animate);

    Ref<SceneObject> checkmark;
    Ref<engine::SpriteRenderer> spriteRenderer;
    Ref<engine::SpriteRenderer> tileRenderer;
    Ref<engine::WorldLabel> countText;

    vec3 initCheckmarkScale{1};
    int visibleCount = 0;
    int currentCount = 0;
    int targetCount = 0;
    engine::TweenSlot countTweenId;
    engine::TweenSlot checkmarkTweenId;
    Action onCollected;
    /// The checkmark has been shown for this target.
    bool wasCollected = false;
};

}
