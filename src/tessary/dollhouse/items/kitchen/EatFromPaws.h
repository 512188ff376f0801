#pragma once
#include "engine/objects/routines/Routine.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
}
namespace Tessary::Collection {
class AnimalEatingSkinData;
}

namespace Tessary::Dollhouse {

class DollhouseAnimal;

/// An animal eats what it holds. Whoever ends this early resets its skin.
Routine EatFromPaws(Ref<DollhouseAnimal> animal, Asset<Collection::AnimalEatingSkinData> skin,
                    Asset<engine::Sprite> food);

}
