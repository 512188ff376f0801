#pragma once
#include <string>
#include <vector>

namespace engine {
class Component;
}

/// Clips and animations that a component names and nobody has, and parts that its clips move and that are not
/// there: it would stand still without a word.
void FindUnknownAnimations(engine::Component& component, std::vector<std::string>& faults);
