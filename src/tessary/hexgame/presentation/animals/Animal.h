#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Collection {
class AnimalData;
}

namespace Tessary::HexGame {

/// An animal that stands on the board.
class Animal : public Component {
public:
    /// Nothing before it is given one.
    const Collection::AnimalData* AnimalData() const { return animalData.Get(); }
    void SetAnimalData(Asset<Collection::AnimalData> data) { animalData = std::move(data); }

private:
    Asset<Collection::AnimalData> animalData;
};

}
