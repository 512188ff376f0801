#pragma once
#include <ranges>

#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Follows in every frame what lies inside it.
class Fitting : public engine::Component {
public:
    /// All below an object at once, from the inside outwards. By themselves they take a frame for each one
    /// that stands in another, and a new page would be seen to move.
    static void FitAll(const engine::SceneObject& page) {
        for (Fitting* fitting : page.FindAllInChildren<Fitting>() | std::views::reverse) fitting->Fit();
    }

protected:
    void OnUpdate() override { Fit(); }
    virtual void Fit() = 0;
};

}
