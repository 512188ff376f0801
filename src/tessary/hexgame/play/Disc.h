#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "tessary/Tessary.h"

namespace engine { class AudioClip; }

namespace Tessary::HexGame {

class Board;

/// An animal on a disc that a finger carries from the edge of the screen to a cell of the board.
class Disc : public Component, public engine::IBeginDrag, public engine::IDrag, public engine::IEndDrag {
public:
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    void Follow(vec2 finger);
    void LandOn(SceneObject& tile);
    void Return();

    Ref<Board> board;
    Asset<engine::AudioClip> picked;
    Asset<engine::AudioClip> landed;
    Asset<engine::AudioClip> returned;
    vec2 home{0};
    /// The tile it lies on.
    Ref<SceneObject> rest;
};

}
