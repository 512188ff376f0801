#pragma once
#include <optional>

#include "tessary/dollhouse/items/animation/ItemAnimationsBase.h"

namespace engine {
class Animator;
}

namespace Tessary::Dollhouse {

/// For items that an animator moves. Its states have the names of their clips.
///
/// One operation at a time is waited for: whatever is played next silences the callback of the one before, so
/// a routine that waits with an `Answer` goes on instead of hanging.
class ItemAnimatorController : public ItemAnimationsBase {
public:
    void Pause() override;
    void Resume() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    /// From a share of its length; 1 is its last moment.
    void PlayAnimation(const std::string& clip, int layer = 0, float normalizedTime = 0);
    /// Calls back when the clip has played once, or after so many seconds. A pause holds that back, too.
    void PlayAnimation(const std::string& clip, Action callback, int layer = 0,
                       std::optional<float> customDuration = {});
    /// Softly, on the layer that has the clip.
    void CrossFade(const std::string& clip);
    void CrossFade(const std::string& clip, Action callback);
    void CrossFade(const std::string& clip, float time);
    void SetEmptyState(int layer);
    /// Nobody is called back for what plays now.
    void ForgetCompletion();

    /// Whether the clip calls this operation: somebody may wait for it.
    bool Calls(const std::string& clip, std::string_view operation) const;
    /// Seconds.
    float Length(const std::string& clip) const;

    Ref<engine::Animator> animator;

private:
    void CallBackAfter(float seconds, Action callback);
    Routine Complete(float remaining, Action callback);

    bool isPaused = false;
    RoutineHandle completion;
};

}
