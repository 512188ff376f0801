#pragma once
#include "tessary/collection/AnimalData.h"

namespace engine {
class Image;
class Label;
}

namespace Tessary::Collection {

/// The egg of a locked animal over a bar that says how many pieces of it there are. Both are hidden for an
/// unlocked one.
struct PieceProgress {
    Ref<engine::Image> eggImage;
    Ref<SceneObject> progressBarObject;
    Ref<engine::Image> progressBarFillImage;
    Ref<engine::Label> progressBarText;

    void Show(const AnimalData& animal) const;
    void ShowPieces(int collected, int required) const;

    void Fields(engine::FieldVisitor& field);
};

}
