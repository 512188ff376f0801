/*
 * Shows an animated skeleton as a canvas element by joining Graphic with AnimatedSkeleton. Each
 * new pose asks for a redraw, and Fill then hands over the pictures. Updates begin after Graphic
 * is enabled and end before it is disabled.
 */
#include "engine/animation/SkeletonGraphic.h"

#include "engine/drawing/Sprite.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
const Registered<SkeletonGraphic> registered{"SkeletonGraphic"};
}

float SkeletonGraphic::Units() const {
    return Sprite::PixelsPerUnit;
}

void SkeletonGraphic::Fields(FieldVisitor& field) {
    Graphic::Fields(field);
    SkeletonFields(field);
}

void SkeletonGraphic::OnEnable() {
    Graphic::OnEnable();
    BeginUpdates();
}

void SkeletonGraphic::OnDisable() {
    EndUpdates();
    Graphic::OnDisable();
}

void SkeletonGraphic::OnDestroy() {
    ForgetEntries();
    Graphic::OnDestroy();
}

void SkeletonGraphic::OnPosed(const Skeleton&) {
    Redraw();
}

void SkeletonGraphic::Fill(DrawList& list, DrawState state, float) {
    DrawPictures(list, state, mat4(1), Color());
}

}
