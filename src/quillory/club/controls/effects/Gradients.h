#pragma once
#include "engine/ui/GraphicModifier.h"
#include "quillory/Quillory.h"

namespace engine {
class Material;
}

namespace Quillory::Subscription::UI {

/// Colours the corners of an image in place of its own colour; of a stretchable one, those of its first
/// piece.
class ImageGradient : public engine::GraphicModifier {
public:
    void Modify(engine::DrawList& shape) const override;
    void Fields(engine::FieldVisitor& field) override;

private:
    engine::Color topLeftColor;
    engine::Color topRightColor{0, 0, 0, 1};
    engine::Color bottomLeftColor;
    engine::Color bottomRightColor{0, 0, 0, 1};
};

/// Lets a gleam cross an element from left to right, with a rest between.
class ImageGradientLoadingAnimation : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> root;
    Ref<engine::SceneObject> gradient;
    float animTime = 1;
    float delay = 1;
    float gradientOffset = 0;
    float animTimer = 0;
};

/// Turns the gradient of a material.
class ImageGradientSpin : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Show(float factor);

    Asset<engine::Material> gradientMaterial;
    float spinDuration = 5;
    /// 0 to 4. It goes on from here when it is switched on again.
    float timeFactor = 0;
};

class RotateZ : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> target;
    float anglesPerSecond = 1;
};

}
