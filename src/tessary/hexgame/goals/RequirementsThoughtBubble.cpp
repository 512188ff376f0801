#include "tessary/hexgame/goals/RequirementsThoughtBubble.h"

#include <algorithm>

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/hexgame/goals/RequirementPuzzle.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<RequirementsThoughtBubble> registered{"RequirementsThoughtBubble"};
}

void RequirementsThoughtBubble::Fields(engine::FieldVisitor& field) {
    RequirementsControllerBase::Fields(field);
    field("bubble", bubble);
    field("bottomPoint", bottomPoint);
    field("itemLocalPosX", itemLocalPosX);
    field("itemOffsetFromBottom", itemOffsetFromBottom);
    field("itemOffsetFromTop", itemOffsetFromTop);
    field("itemHeight", itemHeight);
    field("itemSpacing", itemSpacing);
    field("puzzleLocalPosX", puzzleLocalPosX);
    field("puzzleOffsetFromBottom", puzzleOffsetFromBottom);
    field("puzzleOffsetFromTop", puzzleOffsetFromTop);
    field("puzzleHeight", puzzleHeight);
}

void RequirementsThoughtBubble::OnWake() {
    initScale = Object().LocalScale();
    bottomLocalPos = Object().ToLocal(bottomPoint->Position());
}

void RequirementsThoughtBubble::Show(float time, float delay) {
    Scale(initScale, time, delay, engine::Ease::OutBack);
}

void RequirementsThoughtBubble::Hide(float time, float delay) {
    Scale(vec3(0), time, delay, engine::Ease::Linear);
}

// --- layout ------------------------------------------------------------------------------------------------

void RequirementsThoughtBubble::Init(const Tiles::ColorCount& colorCount, const EnemyCount& enemyCount,
                                     Action onAllCollected) {
    RequirementsControllerBase::Init(colorCount, enemyCount, std::move(onAllCollected));
    FixBubbleForItems();
}

void RequirementsThoughtBubble::Init(int puzzlePiecesCount, Action onAllCollected) {
    RequirementsControllerBase::Init(puzzlePiecesCount, std::move(onAllCollected));
    FixBubbleForPuzzle();
}

void RequirementsThoughtBubble::Init(RequirementsType customRequirementsType,
                                     const CustomTileCount& customTilesCount, Action onAllCollected) {
    RequirementsControllerBase::Init(customRequirementsType, customTilesCount, std::move(onAllCollected));
    FixBubbleForItems();
}

void RequirementsThoughtBubble::FixBubbleForItems() {
    const float bottom = bottomLocalPos.y + itemOffsetFromBottom;
    const float step = itemHeight + itemSpacing;
    float y = bottom + itemHeight / 2;
    for (auto item = items.rbegin(); item != items.rend(); ++item, y += step)
        (*item)->Object().SetLocalPosition({itemLocalPosX, y, bottomLocalPos.z});

    const auto count = static_cast<float>(std::max<std::size_t>(items.size(), 1));
    SetHeight(bottom + count * step - itemSpacing + itemOffsetFromTop);
}

void RequirementsThoughtBubble::FixBubbleForPuzzle() {
    const float bottom = bottomLocalPos.y + puzzleOffsetFromBottom;
    Puzzle()->Object().SetLocalPosition({puzzleLocalPosX, bottom + puzzleHeight / 2, bottomLocalPos.z});
    SetHeight(bottom + puzzleHeight + puzzleOffsetFromTop);
}

void RequirementsThoughtBubble::SetHeight(float height) {
    bubble->size = {bubble->DrawnSize().x, height / bubble->Object().LocalScale().y};
}

}
