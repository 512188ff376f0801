#pragma once
#include <string>

#include "tessary/Tessary.h"

namespace engine {
class Label;
class Toggle;
}

namespace Tessary::HexDebug {

/// A switch on the game's tab of the developers' console.
class HexDebugToggle : public Component {
public:
    void Init(const std::string& text, bool value, engine::Callback<bool> action);
    /// Without running the action.
    void Toggle(bool value);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    void ShowState();

    Ref<engine::Toggle> toggle;
    Ref<engine::Label> textMesh;
    /// Shown while it is on.
    Ref<SceneObject> toggleObject;
    engine::Callback<bool> onToggleValueChanged;
};

}
