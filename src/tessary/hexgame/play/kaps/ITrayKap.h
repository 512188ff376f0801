#pragma once

namespace Tessary::Collection {
class AnimalData;
}

namespace Tessary::HexGame {

/// A kap of the tray, as far as a suggested move needs it.
class ITrayKap {
public:
    virtual ~ITrayKap() = default;
    virtual const Collection::AnimalData& AnimalData() const = 0;
};

}
