#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Folds an element up and down.
class ToggleHeight : public engine::Component {
public:
    // With the new state.
    Event<bool> ExpandStateChangeStarted;
    Event<bool> ExpandStateChangeEnded;

    void Toggle() { ChangeTo(!expanded); }
    void Expand(bool expand);
    /// At once.
    void SetExpanded(bool newExpanded);
    /// Moves to the present state again, after its height has changed.
    void Refresh() { ChangeTo(expanded); }
    bool Expanded() const { return expanded; }

    float GetHeight(bool ofExpanded) const;
    void SetTargetHeight(float newHeight);
    float Time() const { return time; }

    // For whoever knows the heights only at run time.
    float ContractedHeight = 0;
    float ExpandedHeight = 0;

    void Fields(engine::FieldVisitor& field) override;

private:
    void ChangeTo(bool newExpanded);

    Ref<engine::SceneObject> target;
    float time = 0.35f;
    bool predefinedHeights = false;
    float contractedHeight = 0;
    float expandedHeight = 0;
    bool expanded = false;
    engine::TweenSlot resizing;
};

}
