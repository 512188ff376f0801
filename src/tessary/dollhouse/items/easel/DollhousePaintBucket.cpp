#include "tessary/dollhouse/items/easel/DollhousePaintBucket.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using engine::Random;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhousePaintBucket> registered{"DollhousePaintBucket"};
}

void DollhousePaintBucket::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("button", button);
    field("spriteRenderers", spriteRenderers);
    field("paintGradient", paintGradient);
    field("bucketClickSfx", bucketClickSfx);
    field("sfxVolume", sfxVolume);
}

void DollhousePaintBucket::OnWake() {
    currentGradientEvaluation = Random::Share();
    SetColor(paintGradient.At(currentGradientEvaluation));
}

void DollhousePaintBucket::OnEnable() {
    Listen(button->OnClick, &DollhousePaintBucket::OnPaintBucketClicked);
}

void DollhousePaintBucket::OnPaintBucketClicked() {
    constexpr float CHANGE_TIME = 0.1f;
    Shared::AudioController::PlayOnce(bucketClickSfx, sfxVolume);
    currentGradientEvaluation += Random::Float(0.05f, 0.2f);
    if (currentGradientEvaluation >= 1) currentGradientEvaluation = 0;
    changing =
        engine::Tween::Value(this, currentColor, paintGradient.At(currentGradientEvaluation), CHANGE_TIME,
                             engine::Callback<engine::Color>(this, &DollhousePaintBucket::SetColor));
}

void DollhousePaintBucket::SetColor(const engine::Color& color) {
    currentColor = color;
    for (const auto& sprite : spriteRenderers) sprite->SetColor(color);
}

}
