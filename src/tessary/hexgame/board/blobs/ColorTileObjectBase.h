#pragma once
#include "engine/maths/Easing.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
}

namespace Tessary::HexGame::Tiles {

/// What shows the colour of a colour tile.
class ColorTileObjectBase : public Component {
public:
    virtual Asset<engine::Sprite> Icon() const = 0;
    virtual void Init() = 0;
    /// Ice freezes it.
    virtual void EnableAnimator(bool isEnabled) = 0;
    virtual void SetAlpha(float alpha) = 0;
    /// Its colour cannot be seen until it is shown again.
    virtual void Hide() = 0;
    virtual void Show(float time, const engine::Easing& ease) = 0;
    /// A finger tickles it.
    virtual void Laugh() {}
};

}
