#pragma once
#include <string_view>

namespace Tessary::HexGame {

class Animal;

/// What a lesson has to know of the level that it teaches.
class TaughtLevel {
public:
    virtual ~TaughtLevel() = default;
    /// Some hit has not landed, or an enemy answers.
    virtual bool IsMoveUnderWay() const = 0;
    /// The one on the board with this full key; nothing when it is not there.
    virtual Animal* TryGetAnimal(std::string_view animalKey) const = 0;
};

}
