#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Debugging {

/// Adds the game's tab to the developers' console, once in a run.
class DebugTab : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Ref<SceneObject> debugTabPrefab;
    static inline bool tabAdded = false;
};

}
