#pragma once
#include "tessary/hexgame/board/tiles/TileBase.h"

namespace Tessary::HexGame {
class PuzzleMask;
}

namespace Tessary::HexGame::Tiles {

class AnimalTarget;
class StandingAnimal;

/// A free cell, on which an animal can stand. Hits never destroy it.
class EmptyTileBase : public TileBase {
public:
    void Init(TileBoard& newBoard, ivec3 cell) override;
    void SetCell(ivec3 cell) override;

    bool HasAnimal() const override { return static_cast<bool>(animal); }
    const Collection::AnimalData* AnimalData() const override;
    void PlaceAnimal(StandingAnimal& newAnimal);
    /// Hands out the one that stood here.
    Ref<StandingAnimal> RemoveAnimal() { return std::exchange(animal, nullptr); }
    /// After its move, an animal stays where it is stuck.
    virtual bool CanRemoveAnimal() const = 0;

    void EnableAnimalPlacement(bool animate);
    /// Greyed: an animal would find nothing to hit.
    void DisableAnimalPlacement(const engine::Color& color, float shadowAlpha, bool animate);
    /// A kap in the child's hand hangs over the cell.
    void ShowAnimalSelection(bool isSelected);

    void EnablePuzzleMask(bool enable);
    bool IsPuzzleMaskShown() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void DamageTile(TileCallback onDamaged, TileCallback onDestroyed) override;
    /// Shows that it was hit, then calls back.
    virtual void DamageEmptyTile(Action callback) = 0;

private:
    void FitPuzzleMask();

    Ref<AnimalTarget> animalTarget;
    Ref<PuzzleMask> puzzleMask;
    Ref<StandingAnimal> animal;
};

}
