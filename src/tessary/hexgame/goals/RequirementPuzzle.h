#pragma once
#include <memory>

#include "engine/maths/Curve.h"
#include "tessary/Tessary.h"

namespace engine {
class ParticleSystem;
class Sprite;
class SpriteMask;
class SpriteRenderer;
}

namespace Tessary::HexGame {

/// A picture to be found, and the colours of its pieces on their way.
class PuzzleSprite {
public:
    const Asset<engine::Sprite>& GetPuzzleSprite() const { return puzzleSprite; }
    engine::Color GetRandomPuzzlePieceColor() const;

    void Fields(engine::FieldVisitor& field);

private:
    Asset<engine::Sprite> puzzleSprite;
    engine::Gradient puzzlePieceColors;
};

/// A hole in the shape of a puzzle piece, through which its part of the picture is seen.
class RequirementPuzzlePiece : public Component {
public:
    void Hide();
    void Show();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::ParticleSystem> particles;
    Ref<engine::SpriteMask> mask;
};

/// What one piece from the board uncovers of the picture.
class RequirementPuzzleItem : public engine::Referable {
public:
    RequirementPuzzleItem(Action onCollected, RequirementPuzzlePiece& puzzlePiece, const engine::Color& color)
        : puzzlePieces{puzzlePiece}, color(color), onCollected(std::move(onCollected)) {}

    void AddPuzzlePiece(RequirementPuzzlePiece& puzzlePiece) { puzzlePieces.emplace_back(puzzlePiece); }
    /// Without `update` it is only taken, and nothing shows yet.
    void Collect(bool update);

    bool IsCollected() const { return isCollected; }
    const engine::Color& Color() const { return color; }

private:
    std::vector<Ref<RequirementPuzzlePiece>> puzzlePieces;
    engine::Color color;
    bool isCollected = false;
    Action onCollected;
};

/// The picture of a puzzle level. Each piece that is found on the board uncovers an equal share of it.
class RequirementPuzzle : public Component {
public:
    /// Without pieces on the board there is nothing to collect, and nobody is called.
    void Init(int targetCount, Action onAllPuzzlePiecesCollected);
    /// Nothing when all are taken.
    RequirementPuzzleItem* TryCollectPiece(bool update);

    bool IsCollected() const { return currentCount == targetCount; }
    const HexGame::PuzzleSprite& PuzzleSprite() const { return puzzleSprite; }

    void Fields(engine::FieldVisitor& field) override;

private:
    void OnPuzzlePieceCollected();

    Ref<engine::SpriteRenderer> puzzle;
    Ref<engine::SpriteRenderer> puzzleShadow;
    std::vector<Ref<RequirementPuzzlePiece>> puzzlePieces;
    std::vector<HexGame::PuzzleSprite> puzzleSprites;

    HexGame::PuzzleSprite puzzleSprite;
    int currentCount = 0;
    int targetCount = 0;
    int collectedCount = 0;
    Action onAllPuzzlePiecesCollected;
    std::vector<std::unique_ptr<RequirementPuzzleItem>> requirementItems;
};

}
