#pragma once
#include "tessary/shared/ui/hints/HintHandDragLine.h"

namespace engine {
class Sprite;
}

namespace Tessary::HexGame {

/// The line from a kap to a tile that it would hit. It moves by showing one picture after the other.
class KapHintLine : public Shared::UI::HintHandDragLine {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    void ShowCurrentSprite();

    std::vector<Asset<engine::Sprite>> sprites;
    /// Seconds for each.
    float spriteChangeTimer = 0.1f;
    float timer = 0;
    std::size_t currentSpriteIndex = 0;
};

}
