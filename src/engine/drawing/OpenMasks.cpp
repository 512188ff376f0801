#include "engine/drawing/OpenMasks.h"

#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteShape.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

void Draw(const SpriteMask& mask, std::uint8_t level, DrawList& list) {
    const Sprite& sprite = *mask.sprite;
    const DrawState state{
        .texture = sprite.GetTexture(), .maskLevel = level, .isMask = true, .maskCutoff = mask.cutoff};
    if (!state.texture) return;
    const Rectangle area{(sprite.drawn.min - sprite.pivot) / Sprite::PixelsPerUnit,
                         sprite.drawn.size / Sprite::PixelsPerUnit};
    list.AddQuad(state, Corners(mask.Object().World(), area), sprite.uvMin, sprite.uvMax, ~0u);
}

}

void OpenMasks::Clear() {
    open.clear();
    drawn.clear();
}

void OpenMasks::Add(SpriteMask& mask, int order) {
    if (!mask.sprite || mask.Object().IsDoomed()) return;
    if (!mask.hasRange || (order > mask.backOrder && order < mask.frontOrder)) open.push_back(&mask);
}

bool OpenMasks::Test(DrawList& list, MaskTest test, DrawState& state) {
    if (open.empty()) return test != MaskTest::VisibleInside;
    if (open != drawn) {
        drawn = open;
        level = list.BeginMask();
        for (const SpriteMask* mask : drawn) Draw(*mask, level, list);
    }
    state.mask = test;
    state.maskLevel = level;
    return true;
}

}
