// Draws a frame: cameras, canvases and whoever else takes part, one after the other.
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/log/Log.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

struct Guest {
    int order;
    void (*draw)();
};

std::vector<Guest>& Guests() {
    static auto* guests = new std::vector<Guest>;  // they register themselves before `main`
    return *guests;
}

void DrawCamera(const Camera& camera) {
    static DrawList list;
    list.Clear();
    list.camera = &camera;
    RenderQueue::Fill(camera, list);
    GraphicsDevice::Clear(camera.clearMode, camera.background);
    GraphicsDevice::Draw(list, camera.Projection() * camera.View());
}

const AtStep registered{Step::Draw, &DrawFrame};

}

void DrawFrame() {
    GraphicsDevice::BeginFrame();
    auto guest = Guests().begin();
    const auto drawGuestsBefore = [&](int order) {
        for (; guest != Guests().end() && guest->order < order; ++guest) Guarded("drawing", guest->draw);
    };
    for (const Camera* camera : Camera::All()) {
        if (camera->Object().IsDoomed()) continue;
        drawGuestsBefore(camera->order);
        Guarded("drawing", [&] { DrawCamera(*camera); });
    }
    drawGuestsBefore(std::numeric_limits<int>::max());
    GraphicsDevice::EndFrame();
}

AtDraw::AtDraw(int order, void (*draw)()) {
    auto& guests = Guests();
    const auto after =
        std::find_if(guests.begin(), guests.end(), [=](const Guest& other) { return other.order > order; });
    guests.insert(after, {order, draw});
}

}
