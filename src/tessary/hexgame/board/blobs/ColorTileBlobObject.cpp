#include "tessary/hexgame/board/blobs/ColorTileBlobObject.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/hexgame/board/TileLayersSorting.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::HexGame::Tiles {

using engine::Color;

namespace {
const engine::Registered<ColorTileBlobObject> registered{"ColorTileBlobObject"};
}

void ColorTileBlobObject::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("icon", icon);
    field("animator", animator);
    field("blobEyesRenderer", blobEyesRenderer);
    field("blobBodyRenderer", blobBodyRenderer);
    field("blobShadowRenderer", blobShadowRenderer);
    field("idleAnimation", idleAnimation);
    field("appearAnimation", appearAnimation);
    field("laughAnimation", laughAnimation);
    field("laughSfx", laughSfx);
    field("layerObject", layerObject);
}

void ColorTileBlobObject::Init() {
    layerObject->SetRenderers({blobShadowRenderer, blobBodyRenderer, blobEyesRenderer});
    // Not all blink at once.
    animator->Play(idleAnimation, 0, engine::Random::Share());
}

void ColorTileBlobObject::EnableAnimator(bool isEnabled) {
    animator->SetEnabled(isEnabled);
}

void ColorTileBlobObject::SetAlpha(float alpha) {
    for (const auto& part : {blobBodyRenderer, blobEyesRenderer, blobShadowRenderer})
        part->SetColor(Color().WithAlpha(alpha));
}

void ColorTileBlobObject::Hide() {
    EnableAnimator(false);
    initScale = Object().LocalScale();
    Object().SetLocalScale(0);
}

void ColorTileBlobObject::Show(float time, const engine::Easing&) {
    EnableAnimator(true);
    const float wait = time - animator->Length(appearAnimation);
    if (wait > 0) {
        engine::After(this, wait, [this] { Appear(); });
    } else {
        Appear();
    }
}

void ColorTileBlobObject::Appear() {
    Object().SetLocalScale(initScale);
    animator->Play(appearAnimation);
    engine::After(this, animator->Length(appearAnimation), [this] { animator->Play(idleAnimation); });
}

void ColorTileBlobObject::Laugh() {
    animator->Play(laughAnimation);
    Shared::AudioController::PlayOnce(laughSfx);
    calming =
        engine::After(this, animator->Length(laughAnimation), [this] { animator->Play(idleAnimation); });
}

}
