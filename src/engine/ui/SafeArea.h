#pragma once
#include "engine/objects/Component.h"

namespace engine {

/// Keeps its rectangle, a child of the canvas, within what no notch or rounded corner covers.
class SafeArea : public Component {
protected:
    void OnWake() override;

private:
    void Fit();
};

}
