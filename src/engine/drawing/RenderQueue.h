#pragma once
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/objects/SceneObject.h"

namespace engine {

class Renderer;
class SortingGroup;
class SpriteMask;

/// All renderers, sorting groups and masks that are switched on, in the order in which a camera draws them.
class RenderQueue {
public:
    static void Add(Renderer& renderer);
    static void Remove(Renderer& renderer);
    static void Add(SortingGroup& group);
    static void Remove(SortingGroup& group);
    static void Add(SpriteMask& mask);
    static void Remove(SpriteMask& mask);

    /// What lies below this object is drawn by somebody else, such as a canvas among its own elements.
    static void Exclude(const SceneObject& root);
    static void Include(const SceneObject& root);

    /// Adds everything that the camera sees, or what it sees of one thing and all below it.
    static void Fill(const Camera& camera, DrawList& list, const SceneObject* thing = nullptr);
};

/// Draws the cameras and everybody among them as they are now. Every frame does it.
void DrawFrame();

/// Draws in every frame at its place among the cameras, which are drawn by their `order`:
/// `const engine::AtDraw registered{engine::AtDraw::Canvases, &DrawCanvases};`
struct AtDraw {
    static constexpr int Canvases = 1000;
    static constexpr int ImmediateInterface = 2000;
    AtDraw(int order, void (*draw)());
};

}
