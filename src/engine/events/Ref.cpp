#include "engine/events/Ref.h"

#include <cassert>
#include <string>
#include <vector>

namespace engine {

namespace lives {

std::uint32_t generations[MaximumLives];

namespace {
Referable* objects[MaximumLives];
std::uint32_t usedSlots = 1;  // slot 0 stands for nothing

std::vector<std::uint32_t>& FreeSlots() {
    static auto* slots = new std::vector<std::uint32_t>;  // outlives every static object
    return *slots;
}

LifeNumber Begin(Referable* object) {
    auto& free = FreeSlots();
    std::uint32_t slot = usedSlots;
    if (free.empty()) {
        assert(usedSlots < MaximumLives);
        ++usedSlots;
    } else {
        slot = free.back();
        free.pop_back();
    }
    // An odd generation is a life, an even one the time between two lives.
    const std::uint32_t generation = ++generations[slot];
    objects[slot] = object;
    return static_cast<LifeNumber>(generation) << 32 | slot;
}

void End(LifeNumber life) {
    const auto slot = static_cast<std::uint32_t>(life);
    ++generations[slot];
    objects[slot] = nullptr;
    FreeSlots().push_back(slot);
}
}

Referable* Find(LifeNumber life) {
    return IsAlive(life) ? objects[static_cast<std::uint32_t>(life)] : nullptr;
}

}

Referable::Referable() : life(lives::Begin(this)) {}

Referable::~Referable() {
    EndLife();
}

void Referable::EndLife() {
    if (IsAlive()) lives::End(life);
}

MissingReference::MissingReference(std::string_view type)
    : std::runtime_error("There is no " + std::string(type) + " here, or it was destroyed") {}

void MissingReference::Throw(std::string_view type) {
    throw MissingReference(type);
}

}
