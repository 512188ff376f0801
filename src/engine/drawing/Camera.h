#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"
#include "engine/objects/Component.h"

namespace engine {

struct Ray {
    vec3 origin;
    vec3 direction;
};

enum class ClearMode { Nothing, Depth, Color };

/// Sees the world from its object: x to the right, y up, z away from it. Cameras draw one after the other by
/// `order`. Screen points are pixels from the lower left; viewport points go from 0 to 1; their z is the
/// distance.
class Camera : public Component {
public:
    bool isOrthographic = true;
    /// Half the height of what an orthographic camera sees.
    float size = 3.6f;
    /// Degrees from bottom to top.
    float fieldOfView = 40;
    float nearPlane = 0.1f;
    float farPlane = 2000;
    int order = 0;
    ClearMode clearMode = ClearMode::Color;
    Color background;
    /// The layers it draws, as bits; see `SceneObject::LayerBit`.
    std::uint32_t layers = ~0u;
    /// Authored: taken out of `layers` when the camera wakes.
    std::vector<std::string> hiddenLayers;

    /// Width to height of the screen.
    float Aspect() const;
    mat4 View() const;
    mat4 Projection() const;

    vec3 WorldToScreen(vec3 point) const;
    vec3 ScreenToWorld(vec3 point) const;
    vec3 WorldToViewport(vec3 point) const;
    vec3 ViewportToWorld(vec3 point) const;
    Ray ScreenToRay(vec2 point) const;

    /// The first enabled camera whose object has the tag "MainCamera", nothing if there is none.
    static Camera* Main();
    /// Enabled ones in the order of drawing.
    static std::span<Camera* const> All();

    void Fields(FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    vec2 HalfExtent(float distance) const;
};

}
