#include "engine/drawing/Camera.h"

#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/drawing/Screen.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

std::vector<Camera*> cameras;

/// What lies in the camera's own plane has no place on the screen; it is taken as just before it.
float AwayFromZero(float depth) {
    constexpr float Least = 1e-5f;
    return std::abs(depth) < Least ? std::copysign(Least, depth) : depth;
}

const Registered<Camera> registered{"Camera"};

}

void Camera::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("isOrthographic", isOrthographic);
    field("size", size);
    field("fieldOfView", fieldOfView);
    field("nearPlane", nearPlane);
    field("farPlane", farPlane);
    field("order", order);
    field("clearMode", clearMode);
    field("background", background);
    field("hiddenLayers", hiddenLayers);
}

void Camera::OnWake() {
    for (const std::string& layer : hiddenLayers) layers &= ~SceneObject::LayerBit(layer);
}

void Camera::OnEnable() {
    cameras.push_back(this);
}

void Camera::OnDisable() {
    std::erase(cameras, this);
}

Camera* Camera::Main() {
    const auto main = std::find_if(cameras.begin(), cameras.end(), [](const Camera* camera) {
        return camera->Object().tag == "MainCamera" && !camera->Object().IsDoomed();
    });
    return main == cameras.end() ? nullptr : *main;
}

std::span<Camera* const> Camera::All() {
    std::stable_sort(cameras.begin(), cameras.end(),
                     [](const Camera* a, const Camera* b) { return a->order < b->order; });
    return cameras;
}

float Camera::Aspect() const {
    return Screen::Aspect();
}

mat4 Camera::View() const {
    return glm::translate(glm::mat4_cast(glm::conjugate(Object().Rotation())), -Object().Position());
}

/// Half of what is seen at a distance, in world units.
vec2 Camera::HalfExtent(float distance) const {
    const float half = isOrthographic ? size : distance * std::tan(glm::radians(fieldOfView) / 2);
    return {half * Aspect(), half};
}

mat4 Camera::Projection() const {
    const vec2 half = HalfExtent(nearPlane);
    return isOrthographic ? glm::orthoLH_NO(-half.x, half.x, -half.y, half.y, nearPlane, farPlane)
                          : glm::frustumLH_NO(-half.x, half.x, -half.y, half.y, nearPlane, farPlane);
}

vec3 Camera::WorldToViewport(vec3 point) const {
    const vec3 seen = glm::conjugate(Object().Rotation()) * (point - Object().Position());
    const vec2 share = vec2(seen) / HalfExtent(AwayFromZero(seen.z));
    return {share * 0.5f + 0.5f, seen.z};
}

vec3 Camera::ViewportToWorld(vec3 point) const {
    const vec2 share = vec2(point) * 2.0f - 1.0f;
    return Object().Position() + Object().Rotation() * vec3(share * HalfExtent(point.z), point.z);
}

vec3 Camera::WorldToScreen(vec3 point) const {
    const vec3 viewport = WorldToViewport(point);
    return {vec2(viewport) * vec2(Screen::Size()), viewport.z};
}

vec3 Camera::ScreenToWorld(vec3 point) const {
    return ViewportToWorld({vec2(point) / vec2(Screen::Size()), point.z});
}

Ray Camera::ScreenToRay(vec2 point) const {
    const vec3 origin = ScreenToWorld({point, nearPlane});
    return {origin, glm::normalize(ScreenToWorld({point, nearPlane + 1}) - origin)};
}

}
