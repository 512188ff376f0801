#pragma once
#include <optional>

#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class FallingBody;
class SortingGroup;
}

namespace Tessary::Shared {

/// A coin that pops out of something, hangs in the air and flies to a counter.
class Coin : public Component {
public:
    struct Way {
        float appearDelay = 0;
        float appearTime = 0;
        /// One push as it appears.
        vec2 force{0};
        float moveDelay = 0;
        float moveTime = 0;
        Ref<SceneObject> target;
        /// Into which its own turns on the way.
        std::optional<int> targetSortingOrder;
        Action onMoved;
    };
    void AppearAndMoveTo(const Way& way);
    void Appear(float time, float delay, Action callback = {});
    void Hide(float time);
    void SetSortingOrder(int order);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Routine Fly(Way way);
    void ChangeGravity(float gravityScale, float time);

    Ref<engine::SortingGroup> sortingGroup;
    Ref<engine::FallingBody> rigidbody;
    vec3 initScale{1};
    engine::TweenSlot scaleTweenId;
};

}
