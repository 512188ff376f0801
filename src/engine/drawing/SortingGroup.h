#pragma once
#include "engine/objects/Component.h"

namespace engine {

/// Draws everything below its object as one unit: others lie before all of it or behind all of it. Groups
/// nest. While one is switched off, its parts take part in the group around it.
class SortingGroup : public Component {
public:
    int order = 0;
    /// Takes its place among the outermost things, whatever groups lie around it.
    bool isAtRoot = false;

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}
