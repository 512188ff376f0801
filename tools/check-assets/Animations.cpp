#include "Animations.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/animation/ClipSet.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/animation/SkeletonRenderer.h"

namespace {

/// Asks those who could play them for all texts whose field is about animations, but not about animals.
class UnknownAnimations : public engine::FieldVisitor {
public:
    UnknownAnimations(const engine::SceneObject& place, std::vector<std::string>& faults)
        : animators(place.FindAllInChildren<engine::Animator>(true)),
          skeletons(place.FindAllInChildren<engine::AnimatedSkeleton>(true)),
          faults(faults) {}

    /// Some skeletons get their rig only in the game.
    bool CanTell() const {
        return !(animators.empty() && skeletons.empty()) &&
               std::ranges::all_of(skeletons, [](auto* one) { return bool(one->rig); });
    }

private:
    void Visit(const char* name, const engine::FieldType& type, void* value) override {
        using enum engine::FieldType::Kind;
        if (type.kind == Record) type.visitRecord(value, *this);
        if (type.kind == List)
            for (std::size_t i = 0; i < type.count(value); ++i)
                Visit(name, type.element(), type.at(value, i));
        const std::string_view field = name;
        if (type.kind != Text || field.find("nim") == field.npos || field.find("nimal") != field.npos) return;
        const std::string& text = *static_cast<const std::string*>(value);
        if (!text.empty() && !IsKnown(text)) faults.push_back(name + (": there is no \"" + text + "\""));
    }
    bool IsKnown(const std::string& animation) const {
        return std::ranges::any_of(animators, [&](auto* one) { return one->Length(animation) > 0; }) ||
               std::ranges::any_of(skeletons, [&](auto* one) { return one->Duration(animation) > 0; });
    }

    std::vector<engine::Animator*> animators;
    std::vector<engine::AnimatedSkeleton*> skeletons;
    std::vector<std::string>& faults;
};

}

void FindUnknownAnimations(engine::Component& component, std::vector<std::string>& faults) {
    UnknownAnimations unknown(component.Object(), faults);
    if (unknown.CanTell()) component.Fields(unknown);

    const auto* animator = dynamic_cast<engine::Animator*>(&component);
    if (!animator || !animator->clips) return;
    for (const std::string& part : animator->clips->targets)
        if (!part.empty() && !component.Object().Child(part))
            faults.push_back("its clips animate \"" + part + "\", which is not there");
}
