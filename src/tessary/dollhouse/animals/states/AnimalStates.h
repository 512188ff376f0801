#pragma once
#include "tessary/dollhouse/animals/DollhouseAnimal.h"

namespace Tessary::Dollhouse {

/// All that this animal can be doing.
DollhouseAnimal::States MakeAnimalStates(DollhouseAnimal& animal);

}
