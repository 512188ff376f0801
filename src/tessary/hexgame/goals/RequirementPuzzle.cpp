#include "tessary/hexgame/goals/RequirementPuzzle.h"

#include <algorithm>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/routines/Tween.h"
#include "engine/time/Random.h"

namespace Tessary::HexGame {

namespace {

const engine::Registered<RequirementPuzzle> registeredPuzzle{"RequirementPuzzle"};
const engine::Registered<RequirementPuzzlePiece> registeredPiece{"RequirementPuzzlePiece"};

/// The sparks come first.
constexpr float MASK_DELAY = 0.1f;

}

// --- PuzzleSprite ------------------------------------------------------------------------------------------

void PuzzleSprite::Fields(engine::FieldVisitor& field) {
    field("puzzleSprite", puzzleSprite);
    field("puzzlePieceColors", puzzlePieceColors);
}

engine::Color PuzzleSprite::GetRandomPuzzlePieceColor() const {
    return puzzlePieceColors.At(engine::Random::Share());
}

// --- RequirementPuzzlePiece --------------------------------------------------------------------------------

void RequirementPuzzlePiece::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("particles", particles);
    field("mask", mask);
}

void RequirementPuzzlePiece::Hide() {
    Object().SetActive(false);
    mask->SetEnabled(false);
}

void RequirementPuzzlePiece::Show() {
    Object().SetActive(true);
    particles->Play();
    engine::After(this, MASK_DELAY, [this] { mask->SetEnabled(true); });
}

// --- RequirementPuzzleItem ---------------------------------------------------------------------------------

void RequirementPuzzleItem::Collect(bool update) {
    isCollected = true;
    if (!update) return;
    for (const auto& piece : puzzlePieces) piece->Show();
    onCollected();
}

// --- RequirementPuzzle -------------------------------------------------------------------------------------

void RequirementPuzzle::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("puzzle", puzzle);
    field("puzzleShadow", puzzleShadow);
    field("puzzlePieces", puzzlePieces);
    field("puzzleSprites", puzzleSprites);
}

void RequirementPuzzle::Init(int newTargetCount, Action newOnAllPuzzlePiecesCollected) {
    puzzleSprite = engine::Random::Pick(puzzleSprites);
    puzzle->sprite = puzzleShadow->sprite = puzzleSprite.GetPuzzleSprite();
    for (const auto& piece : puzzlePieces) piece->Hide();

    auto pieces = puzzlePieces;
    engine::Random::Shuffle(pieces);
    collectedCount = currentCount = 0;
    targetCount = std::min(newTargetCount, static_cast<int>(pieces.size()));
    onAllPuzzlePiecesCollected = std::move(newOnAllPuzzlePiecesCollected);

    requirementItems.clear();
    if (targetCount <= 0) return;
    for (int i = 0; i < targetCount; ++i)
        requirementItems.push_back(
            std::make_unique<RequirementPuzzleItem>(Action(this, &RequirementPuzzle::OnPuzzlePieceCollected),
                                                    *pieces[i], puzzleSprite.GetRandomPuzzlePieceColor()));
    for (int i = targetCount; i < std::ssize(pieces); ++i)
        requirementItems[i % targetCount]->AddPuzzlePiece(*pieces[i]);
}

RequirementPuzzleItem* RequirementPuzzle::TryCollectPiece(bool update) {
    if (IsCollected()) return nullptr;
    ++currentCount;
    const auto next =
        std::ranges::find_if(requirementItems, [](const auto& item) { return !item->IsCollected(); });
    (*next)->Collect(update);
    return next->get();
}

void RequirementPuzzle::OnPuzzlePieceCollected() {
    if (++collectedCount == targetCount) onAllPuzzlePiecesCollected();
}

}
