#pragma once
#include <string>
#include <vector>

namespace engine {
class Component;
}

/// What the parents' club would miss without a word. In a component: operations that nobody has registered,
/// and texts that nobody has written.
void FindClubFaults(engine::Component& component, std::vector<std::string>& faults);
/// What its code asks for by name: popups and views for both orientations, and texts.
std::vector<std::string> CheckClubCode();
