#pragma once

namespace Tessary::Collection {
class AnimalData;
}

namespace Tessary::HexGame::Tiles {

/// An animal as the cell knows it on which it stands.
class StandingAnimal {
public:
    virtual ~StandingAnimal() = default;
    /// Nothing once it had to make room for another one.
    virtual const Collection::AnimalData* AnimalData() const = 0;
};

}
