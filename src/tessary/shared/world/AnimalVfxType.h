#pragma once

namespace Tessary {

/// How an animal's power looks on its way to the tiles.
enum class AnimalVfxType { None, Random, Clover, Heart, Music, Star };

}
