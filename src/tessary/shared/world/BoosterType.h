#pragma once
#include "engine/authored/Fields.h"

namespace Tessary {

/// Saved data is keyed by these names.
enum class BoosterType { MagicWand, Hamster, Fish };

/// Boosters that a level grants.
struct BoosterCount {
    BoosterType boosterType = BoosterType::MagicWand;
    int count = 0;

    void Fields(engine::FieldVisitor& field) {
        field("boosterType", boosterType);
        field("count", count);
    }
    bool operator==(const BoosterCount&) const = default;
};

}
