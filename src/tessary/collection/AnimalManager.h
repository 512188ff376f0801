#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Collection {

/// The animals that can be collected.
class AnimalManager : public Component {
public:
    /// After the saved data was brought up to date.
    void Initialize() {}
};

}
