#pragma once
#include "tessary/hexgame/goals/RequirementsControllerBase.h"

namespace engine {
class SpriteRenderer;
}

namespace Tessary::HexGame {

/// What a goal character thinks of: the goals, one above the other, or the picture of a puzzle. The bubble is
/// as high as they need.
class RequirementsThoughtBubble : public RequirementsControllerBase {
public:
    void Show(float time, float delay) override;
    void Hide(float time, float delay) override;

    void Init(const Tiles::ColorCount& colorCount, const EnemyCount& enemyCount,
              Action onAllCollected) override;
    void Init(int puzzlePiecesCount, Action onAllCollected) override;
    void Init(RequirementsType customRequirementsType, const CustomTileCount& customTilesCount,
              Action onAllCollected) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void FixBubbleForItems();
    void FixBubbleForPuzzle();
    void SetHeight(float height);

    Ref<engine::SpriteRenderer> bubble;
    /// On the lower inner edge.
    Ref<SceneObject> bottomPoint;
    float itemLocalPosX = 0;
    float itemOffsetFromBottom = 0;
    float itemOffsetFromTop = 0;
    float itemHeight = 0;
    float itemSpacing = 0;
    float puzzleLocalPosX = 0;
    float puzzleOffsetFromBottom = 0;
    float puzzleOffsetFromTop = 0;
    float puzzleHeight = 0;

    vec3 initScale{1};
    vec3 bottomLocalPos{0};
};

}
