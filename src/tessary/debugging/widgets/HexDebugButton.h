#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Button;
class Label;
}

namespace Tessary::HexDebug {

/// A button on the game's tab of the developers' console.
class HexDebugButton : public Component {
public:
    void Init(const std::string& text, Action action);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<engine::Button> button;
    Ref<engine::Label> textMesh;
    Action onButtonClick;
};

}
