#include "quillory/club/controls/effects/Gradients.h"

#include "engine/drawing/Material.h"
#include "quillory/club/layout/Offsets.h"

using engine::vec2;
using engine::vec3;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ImageGradient> registeredGradient{"ImageGradient"};
const engine::Registered<ImageGradientLoadingAnimation> registeredLoading{"ImageGradientLoadingAnimation"};
const engine::Registered<ImageGradientSpin> registeredSpin{"ImageGradientSpin"};
const engine::Registered<RotateZ> registeredRotate{"RotateZ"};
}

void ImageGradient::Fields(engine::FieldVisitor& field) {
    GraphicModifier::Fields(field);
    field("topLeftColor", topLeftColor);
    field("topRightColor", topRightColor);
    field("bottomLeftColor", bottomLeftColor);
    field("bottomRightColor", bottomRightColor);
}

void ImageGradient::Modify(engine::DrawList& shape) const {
    constexpr std::size_t CORNERS = 4;
    const auto vertices = shape.Vertices();
    if (vertices.size() < CORNERS) return;
    const auto quad = vertices.first(CORNERS);
    vec2 middle{0};
    for (const auto& vertex : quad) middle += vec2(vertex.position) / static_cast<float>(CORNERS);
    for (auto& vertex : quad) {
        const bool isLeft = vertex.position.x < middle.x;
        const bool isTop = vertex.position.y > middle.y;
        vertex.color = engine::Packed(isTop ? (isLeft ? topLeftColor : topRightColor)
                                            : (isLeft ? bottomLeftColor : bottomRightColor));
    }
}

void ImageGradientLoadingAnimation::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("gradient", gradient);
    field("animTime", animTime);
    field("delay", delay);
}

void ImageGradientLoadingAnimation::OnEnable() {
    const float turn = std::abs(engine::ShortTurn(0, gradient->LocalAngles().z));
    const float extent = engine::Mix(WidthOf(*gradient), HeightOf(*gradient), std::min(turn / 90, 1.0f));
    gradientOffset = extent + WidthOf(*root) * 0.5f;
    animTimer = 0;
}

void ImageGradientLoadingAnimation::OnUpdate() {
    animTimer += engine::Time::Delta();
    if (animTimer > animTime) animTimer -= animTime + delay;
    const float way = engine::Eased(engine::Ease::InOutSine, std::clamp(animTimer / animTime, 0.0f, 1.0f));
    gradient->SetAnchoredPosition({engine::Mix(-gradientOffset, gradientOffset, way), 0});
}

void ImageGradientSpin::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("gradientMaterial", gradientMaterial);
    field("spinDuration", spinDuration);
}

void ImageGradientSpin::OnUpdate() {
    constexpr float WHOLE_TURN = 4;
    timeFactor += engine::Time::Delta() / spinDuration;
    if (timeFactor > WHOLE_TURN) timeFactor -= WHOLE_TURN;
    Show(timeFactor);
}

void ImageGradientSpin::OnDisable() {
    Show(0);
}

void ImageGradientSpin::Show(float factor) {
    static const engine::PropertyId TimeFactor("_TimeFactor");
    if (gradientMaterial) gradientMaterial->properties.Set(TimeFactor, factor);
}

void RotateZ::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("target", target);
    field("anglesPerSecond", anglesPerSecond);
}

void RotateZ::OnUpdate() {
    if (!target) return;
    const float angle = anglesPerSecond * engine::Time::Delta();
    target->SetLocalRotation(target->LocalRotation() * engine::FromAngles(vec3(0, 0, angle)));
}

}
