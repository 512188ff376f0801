#pragma once
#include "engine/objects/Pool.h"
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/shared/ui/hints/HintHandDragLine.h"

namespace engine {
class Camera;
}

namespace Tessary::HexGame::Tiles {

/// The lines from a thing in the child's hand to the tiles that it would hit. The thing keeps them.
class TileHintLines {
public:
    bool IsEmpty() const { return lines.empty(); }

private:
    friend class TilesTargetingVfxController;
    struct Line {
        Ref<TileBase> tile;
        Ref<Shared::UI::HintHandDragLine> line;
    };
    std::vector<Line> lines;
};

/// Shows what a kap or a booster in the child's hand would hit: a line leads to each of these tiles, and they
/// tremble.
class TilesTargetingVfxController : public Component {
public:
    /// What is dragged hangs before one camera, the tiles lie before the other.
    void SetReferences(engine::Camera& newUICamera, engine::Camera& newSceneCamera);
    /// To be called whenever the targets change. Lines to tiles that are no longer among them go at once, new
    /// ones come over `time`.
    void TrySpawnHintLines(const SceneObject& dragged, SceneObject* lineParent, TileHintLines& hintLines,
                           const TileList<TileBase>& targetTiles, float time);
    /// Lets the lines begin where the thing is now.
    void UpdateHintLines(const SceneObject& dragged, TileHintLines& hintLines) const;
    void TryDestroyHintLines(TileHintLines& hintLines, float time);

    void Fields(engine::FieldVisitor& field) override;

private:
    /// Where it is seen, in the world of the canvas.
    engine::vec2 OnCanvas(const TileBase& tile) const;

    Ref<engine::Camera> uiCamera;
    Ref<engine::Camera> sceneCamera;
    Ref<Shared::UI::HintHandDragLine> hintLinePrefab;
    engine::Pool<Shared::UI::HintHandDragLine> hintLinePool;
};

}
