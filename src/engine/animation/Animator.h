#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/ClipSet.h"
#include "engine/animation/ClipTarget.h"
#include "engine/objects/Component.h"

namespace engine {

/// Plays clips on its object and what lies below it. Each layer is in one state at a time: a clip, or "New
/// State", in which nothing is animated. An object that no clip moves any more is back at its authored place.
///
/// Switched off or on an inactive object, it keeps its states and stands still.
class Animator : public Component {
public:
    /// The name of the empty state of every layer.
    static constexpr std::string_view EmptyState = "New State";

    Asset<ClipSet> clips;
    /// 0 pauses.
    float speed = 1;

    /// From its start, or from a share of its length (1 is its last moment). False, and a line in the log,
    /// for an unknown state, which changes nothing.
    bool Play(std::string_view state, int layer = 0, float share = 0);
    /// Turns into the state, on whichever layer has it, while a share of the present clip passes.
    bool CrossFade(std::string_view state, float share);
    /// Changes the states that hang on a switch of the clips, at once.
    void SetBool(std::string_view name, bool value);

    std::string_view CurrentState(int layer = 0) const;
    /// In seconds; 0 for the empty state.
    float CurrentLength(int layer = 0) const;
    /// In clips played, loops included.
    float CurrentShare(int layer = 0) const;
    /// In seconds; 0 for an unknown clip.
    float Length(std::string_view clip) const;

    void Fields(FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct AnimatorSteps;

    struct Playing {
        /// Nothing in the empty state.
        const Clip* clip = nullptr;
        double time = 0;

        float ClipTime() const;
    };
    struct Layer {
        Playing now;
        Playing before;
        double fadeLength = 0;
        double faded = 0;
        /// Counts the states it was put into, so that a call can tell that it was replaced.
        int changes = 0;
    };

    void TakeClips();
    void Enter(int layer, const Clip* clip, double time);
    void Advance(float seconds);
    void AdvanceLayer(std::size_t layer, double seconds);
    void CallBetween(std::size_t layer, double from, double to, bool withEnd);
    void Pose();

    std::shared_ptr<const ClipSet> taken;
    std::vector<Layer> layers;
    std::vector<ClipTarget> targets;
    /// Memory for the next poses.
    std::vector<ClipPose> sparePoses;
    bool isPoseStale = true;
};

}
