#include "tessary/hexgame/board/tiles/EmptyTileBase.h"

#include "tessary/collection/AnimalData.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/hexgame/board/TileLayersSorting.h"
#include "tessary/hexgame/board/tiles/AnimalTarget.h"
#include "tessary/hexgame/board/tiles/StandingAnimal.h"
#include "tessary/hexgame/board/tiles/TileBoard.h"
#include "tessary/hexgame/board/tiles/TileReferences.h"
#include "tessary/hexgame/puzzle/PuzzleMask.h"

namespace Tessary::HexGame::Tiles {

void EmptyTileBase::Fields(engine::FieldVisitor& field) {
    TileBase::Fields(field);
    field("animalTarget", animalTarget);
    field("puzzleMask", puzzleMask);
}

void EmptyTileBase::Init(TileBoard& newBoard, ivec3 cell) {
    if (TileLayerObjectBase* layer = animalTarget->LayerObject()) AddLayerObject(*layer, false);
    TileBase::Init(newBoard, cell);
    isAnimalPlacementEnabled = true;
    animalTarget->SetParticlesAngle(engine::ToAngles(References().hexTile->Rotation()).x);
    ShowAnimalSelection(false);
    FitPuzzleMask();
}

void EmptyTileBase::SetCell(ivec3 cell) {
    TileBase::SetCell(cell);
    FitPuzzleMask();
}

void EmptyTileBase::FitPuzzleMask() {
    puzzleMask->SetMaskRange(SortingOrderHelper::GetOrder(Cell(), CellSortingOrderType::PuzzleMask));
    EnablePuzzleMask(Board().TryShowPuzzleMask(Cell()));
}

void EmptyTileBase::EnablePuzzleMask(bool enable) {
    puzzleMask->Object().SetActive(enable);
}

bool EmptyTileBase::IsPuzzleMaskShown() const {
    return puzzleMask->Object().IsActive();
}

const Collection::AnimalData* EmptyTileBase::AnimalData() const {
    return animal ? animal->AnimalData() : nullptr;
}

void EmptyTileBase::PlaceAnimal(StandingAnimal& newAnimal) {
    animal = newAnimal;
}

void EmptyTileBase::EnableAnimalPlacement(bool animate) {
    isAnimalPlacementEnabled = true;
    SetInitTileColor(animate);
}

void EmptyTileBase::DisableAnimalPlacement(const engine::Color& color, float shadowAlpha, bool animate) {
    isAnimalPlacementEnabled = false;
    SetTileColor(color, shadowAlpha, animate);
}

void EmptyTileBase::ShowAnimalSelection(bool isSelected) {
    animalTarget->Object().SetActive(isSelected);
}

void EmptyTileBase::DamageTile(TileCallback onDamaged, TileCallback /*onDestroyed*/) {
    HitTile();
    DamageEmptyTile({this, [this, onDamaged] {
                         EndReaction();
                         onDamaged(this);
                         TryDeselectTile(false);
                     }});
}

}
