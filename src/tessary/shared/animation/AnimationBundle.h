#pragma once
#include <numeric>
#include <optional>
#include <string>
#include <vector>

#include "engine/authored/Fields.h"
#include "engine/log/Log.h"
#include "engine/time/Random.h"

namespace Tessary::Shared {

template <class TAnim>
struct WeightedAnimationBase {
    TAnim animation{};
    int weight = 100;

    void Fields(engine::FieldVisitor& field) {
        field("animation", animation);
        field("weight", weight);
    }
};

/// Animations of which any will do: one is picked at random, by weight.
template <class TAnim, class TAnimBundle>
class AnimationBundleBase {
public:
    AnimationBundleBase() = default;
    AnimationBundleBase(TAnimBundle bundle, std::vector<WeightedAnimationBase<TAnim>> animations,
                        int totalWeight = 0)
        : bundle(bundle), animations(std::move(animations)), totalWeight(totalWeight) {}

    TAnimBundle Bundle() const { return bundle; }

    /// As authored, or else the sum of all weights.
    int TotalWeight() const {
        if (totalWeight != 0) return totalWeight;
        return std::accumulate(animations.begin(), animations.end(), 0,
                               [](int sum, const auto& candidate) { return sum + candidate.weight; });
    }

    /// Draws from 0 to the total weight, both included, so the first one has a chance even without a weight.
    std::optional<TAnim> GetWeightedAnimation() const {
        const int total = TotalWeight();
        if (total <= 0) {
            engine::Log::Error("Missing References");
            return {};
        }
        const int target = engine::Random::Int(0, total + 1);
        int sum = 0;
        for (const auto& candidate : animations) {
            sum += candidate.weight;
            if (sum >= target) return candidate.animation;
        }
        engine::Log::Info("Animation not found");
        engine::Log::Info("Target weight: " + std::to_string(target));
        engine::Log::Info("Total weight: " + std::to_string(total));
        return {};
    }

    void Fields(engine::FieldVisitor& field) {
        field("bundle", bundle);
        field("animations", animations);
        field("totalWeight", totalWeight);
    }

private:
    TAnimBundle bundle{};
    std::vector<WeightedAnimationBase<TAnim>> animations;
    int totalWeight = 0;
};

}
