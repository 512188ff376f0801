#pragma once
#include <optional>

#include "engine/time/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class FallingBody;
class SortingGroup;
}

namespace Tessary::Shared {

/// A coin that pops out of something, hangs in the air and flies to a counter.
class Coin : public Component {
public:
    /// `force` is one push as it appears. On the way its sorting order turns into the target's.
    void AppearAndMoveTo(float appearDelay, vec2 force, float appearTime, float moveDelay, float moveTime,
                         Ref<SceneObject> target, Action onMoved, std::optional<int> targetSortingOrder);
    void Appear(float time, float delay, Action callback = {});
    void Hide(float time);
    void SetSortingOrder(int order);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Routine MoveTo(float moveTime, Ref<SceneObject> target, int targetSortingOrder, Action onMoved);
    void ChangeGravity(float gravityScale, float time);

    Ref<engine::SortingGroup> sortingGroup;
    Ref<engine::FallingBody> rigidbody;
    vec3 initScale{1};
    engine::TweenSlot scaleTweenId;
};

}
