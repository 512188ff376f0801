#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

/// All animals that wait in their eggs hatch when the house opens, and the rooms count them.
class WaitingEggs : public Component {
protected:
    void OnStart() override;

private:
    static void Hatch(const std::string& fullKey);
};

}
