#include "tessary/collection/popups/PieceProgress.h"

#include "engine/drawing/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessary::Collection {

void PieceProgress::Fields(engine::FieldVisitor& field) {
    field("eggImage", eggImage);
    field("progressBarObject", progressBarObject);
    field("progressBarFillImage", progressBarFillImage);
    field("progressBarText", progressBarText);
}

void PieceProgress::Show(const AnimalData& animal) const {
    eggImage->Object().SetActive(!animal.IsUnlocked);
    progressBarObject->SetActive(!animal.IsUnlocked);
    eggImage->SetSprite(animal.EggSprite);
    ShowPieces(animal.PiecesCollected, animal.RequiredPieces);
}

void PieceProgress::ShowPieces(int collected, int required) const {
    progressBarText->SetText(std::to_string(collected) + "/" + std::to_string(required));
    progressBarFillImage->SetFillAmount(static_cast<float>(collected) / static_cast<float>(required));
}

}
