#pragma once
#include <array>

#include "quillory/Quillory.h"

namespace engine {
class ClippingRect;
class RawImage;
class Texture;
}

namespace Quillory::PerformanceMonitor {

/// Draws the length of every frame as a green column, and the frame rate in the upper left corner, where a
/// touch hides and shows the columns. One that is put into a scene moves to a canvas of its own and stays for
/// the whole run. Not for scenes that players see.
class PerformanceMonitor : public engine::Component {
public:
    /// The frame that fills a column.
    float maxDeltaTime = 0.1f;
    /// How often in a second the frame rate is counted.
    float fpsUpdateRate = 1;
    int maxMsCount = 300;

    float FramesPerSecond() const { return fps; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void MakeImages();
    void CountFrame();
    void DrawColumn();
    void FollowTouch();
    void Scroll();
    void DrawLabel() const;

    struct Half {
        Ref<engine::RawImage> image;
        Ref<engine::Texture> texture;
    };
    std::array<Half, 2> halves;
    std::size_t current = 1;
    Ref<engine::ClippingRect> rectMask2D;
    int msCount = 0;

    float fps = 0;
    float deltaTime = 0;
    int frameCount = 0;
    /// Lives on the overlay's canvas.
    bool created = false;
};

}
