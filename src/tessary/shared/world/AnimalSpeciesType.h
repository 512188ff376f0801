#pragma once

namespace Tessary {

/// The names of the members are the first half of every animal's full key.
enum class AnimalSpeciesType { Pompkins, Tinklets, Berrinos, Hopsels };

}
