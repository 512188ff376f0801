#pragma once
#include "engine/drawing/Camera.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/Stage.h"

namespace engine {

/// A window of 100 x 100 pixels on a black world: a pixel is 0.1 units, the origin lies in the middle.
class PixelStage : public Stage {
protected:
    PixelStage() {
        std::string error;
        if (!Window::Open({.size = {100, 100}, .isOffscreen = true}, error)) throw std::runtime_error(error);
        SceneObject& eye = SceneObject::Create("Eye");
        eye.tag = "MainCamera";
        eye.SetPosition({0, 0, -10});
        camera = &eye.Add<Camera>();
        camera->size = 5;
        camera->background = {0, 0, 0, 1};
    }

    /// A square of one colour.
    static SpriteRenderer& AddSquare(vec3 position, float size, const Color& color,
                                     SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("Square", parent);
        object.SetPosition(position);
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = White();
        renderer.size = vec2(size);
        renderer.SetColor(color);
        return renderer;
    }
    static Asset<Sprite> White() {
        static Texture& texture = Texture::FromPixels("white", {1, 1}, std::vector<std::uint8_t>(4, 255));
        return Sprite::FromTexture(texture);
    }

    /// What is seen at a point of the world after a frame: "r" for red, "gb" for cyan, "" for black.
    std::string ColorAt(vec2 point) const {
        const Picture picture = GraphicsDevice::ReadFrame();
        const ivec2 pixel(camera->WorldToScreen({point, 0}));
        const auto first =
            static_cast<std::size_t>((picture.size.y - 1 - pixel.y) * picture.size.x + pixel.x) * 4;
        std::string name;
        for (std::size_t i = 0; i < 3; ++i)
            if (picture.rgba.at(first + i) > 100) name += "rgb"[i];
        return name;
    }

    Camera* camera = nullptr;
};

}
