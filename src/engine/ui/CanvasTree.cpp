// Walks through the elements of a canvas in the order of drawing, to paint them or to find those under a
// finger.
#include "engine/ui/CanvasTree.h"

#include <optional>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ClippingRect.h"
#include "engine/ui/Graphic.h"

namespace engine {

namespace {

enum class Role { None, Graphic, Renderer, Canvas, Group, Clip, Sorting };

/// What a component is to its canvas. Asked once for each class, since every element is visited in every
/// frame.
Role RoleOf(const Component& component) {
    static std::unordered_map<const ClassInfo*, Role> known;
    const auto [entry, isNew] = known.try_emplace(&component.Class(), Role::None);
    if (isNew) {
        if (dynamic_cast<const Graphic*>(&component)) entry->second = Role::Graphic;
        if (dynamic_cast<const Renderer*>(&component)) entry->second = Role::Renderer;
        if (dynamic_cast<const Canvas*>(&component)) entry->second = Role::Canvas;
        if (dynamic_cast<const CanvasGroup*>(&component)) entry->second = Role::Group;
        if (dynamic_cast<const ClippingRect*>(&component)) entry->second = Role::Clip;
        if (dynamic_cast<const SortingGroup*>(&component)) entry->second = Role::Sorting;
    }
    return entry->second;
}

/// What an element takes over from the groups and clipping rectangles around it.
struct Surroundings {
    float alpha = 1;
    bool blocksTouches = true;
    /// In pixels.
    std::optional<Rectangle> clip;
    /// Before (or behind) all elements of order 0, by the outermost sorting group.
    int order = 0;
};

struct Element {
    Component* component;
    Role role;
    Surroundings around;
};

Rectangle Common(const Rectangle& a, const Rectangle& b) {
    const vec2 min = glm::max(a.min, b.min);
    return {min, glm::max(glm::min(a.Max(), b.Max()) - min, vec2(0))};
}

class Walk {
public:
    explicit Walk(const Canvas& canvas) : canvas(canvas) {
        Surroundings around;
        for (const SceneObject* at = canvas.Object().Parent(); at; at = at->Parent())
            for (const Component* component : at->Components())
                if (Counts(*component) && RoleOf(*component) == Role::Group)
                    TakeOver(*component, Role::Group, around);
        Visit(canvas.Object(), around);
        if (isSorted) return;
        std::stable_sort(elements.begin(), elements.end(),
                         [](const Element& a, const Element& b) { return a.around.order < b.around.order; });
    }

    std::span<const Element> Elements() const { return elements; }

private:
    static bool Counts(const Component& component) { return component.IsRunning() && !component.IsDoomed(); }

    void Visit(const SceneObject& object, Surroundings around) {
        const std::size_t first = elements.size();
        for (Component* component : object.Components()) {
            if (!Counts(*component)) continue;
            const Role role = RoleOf(*component);
            if (role == Role::Canvas && component != &canvas &&
                static_cast<Canvas*>(component)->StandsAlone()) {
                elements.resize(first);
                return;
            }
            if (role == Role::Graphic || role == Role::Renderer) {
                elements.push_back({component, role, {}});
            } else if (role != Role::None) {
                TakeOver(*component, role, around);
            }
        }
        for (std::size_t i = first; i < elements.size(); ++i) Place(elements[i], around);
        for (const SceneObject* child : object.Children())
            if (child->IsActive() && !child->IsDoomed()) Visit(*child, around);
    }

    void Place(Element& element, const Surroundings& around) {
        element.around = around;
        if (element.role == Role::Renderer && around.order == 0)
            element.around.order = static_cast<const Renderer*>(element.component)->order;
        isSorted &= element.around.order == 0;
    }

    void TakeOver(const Component& component, Role role, Surroundings& around) const {
        if (role == Role::Group) {
            const auto& group = static_cast<const CanvasGroup&>(component);
            around.alpha *= group.alpha;
            around.blocksTouches &= group.blocksTouches;
        } else if (role == Role::Clip) {
            const Rectangle pixels = PixelsOf(component.Object());
            around.clip = around.clip ? Common(*around.clip, pixels) : pixels;
        } else if (role == Role::Sorting && around.order == 0) {
            around.order = static_cast<const SortingGroup&>(component).order;
        }
    }

    Rectangle PixelsOf(const SceneObject& object) const {
        vec2 min(std::numeric_limits<float>::max());
        vec2 max(std::numeric_limits<float>::lowest());
        for (const vec3& corner : object.WorldCorners()) {
            const vec2 pixel = canvas.WorldToScreen(corner);
            min = glm::min(min, pixel);
            max = glm::max(max, pixel);
        }
        return {min, max - min};
    }

    const Canvas& canvas;
    std::vector<Element> elements;
    bool isSorted = true;
};

bool IsFlat(const mat4& place) {
    return vec3(place[0]) == vec3(0) || vec3(place[1]) == vec3(0);
}

}

/// Copies the kept shapes of the graphics to their places.
class CanvasPainter {
public:
    CanvasPainter(const Canvas& canvas, DrawList& list)
        : list(list),
          isOverScreen(!canvas.Root().camera),
          usualPixels(canvas.ScaleFactor()),
          pixelsPerWorldUnit(usualPixels / glm::length(vec3(canvas.Root().Object().World()[1]))) {}

    void Paint(const Element& element) {
        const auto& clip = element.around.clip;
        if (element.around.alpha <= 0 || (clip && (clip->size.x <= 0 || clip->size.y <= 0))) return;
        if (element.role == Role::Graphic) {
            Paint(static_cast<Graphic&>(*element.component), element.around);
        } else {
            Paint(static_cast<Renderer&>(*element.component), element.around);
        }
    }

private:
    void Paint(Graphic& graphic, const Surroundings& around) {
        Color tint = graphic.Tint() * Color().WithAlpha(around.alpha);
        mat4 place = graphic.Object().World();
        if (tint.a <= 0 || IsFlat(place) || graphic.IsTransparent()) return;
        const float pixelsPerUnit = glm::length(vec3(place[1])) * pixelsPerWorldUnit;
        const KeptShape& shape = graphic.Shape(pixelsPerUnit, usualPixels);
        if (isOverScreen && graphic.RestsAt(vec3(place[3]))) place[3] = glm::round(place[3]);
        if (!graphic.isModified) tint = tint * graphic.PaintColor();
        shape.AppendTo(list, place, tint, ClipFor(around), graphic.shade);
    }

    void Paint(Renderer& renderer, const Surroundings& around) {
        DrawState state = renderer.State();
        state.clip = ClipFor(around);
        Guarded(renderer.Class().name, [&] {
            if (around.alpha >= 1) return renderer.Draw(list, state);
            KeptShape faded;
            renderer.Draw(faded.Begin(), state);
            faded.AppendTo(list, mat4(1), Color().WithAlpha(around.alpha), state.clip, state.shade);
        });
    }

    int ClipFor(const Surroundings& around) {
        if (!around.clip) return -1;
        if (lastClip < 0 || around.clip->min != lastArea.min || around.clip->size != lastArea.size) {
            lastArea = *around.clip;
            lastClip = list.AddClip(lastArea);
        }
        return lastClip;
    }

    DrawList& list;
    bool isOverScreen;
    float usualPixels;
    float pixelsPerWorldUnit;
    Rectangle lastArea;
    int lastClip = -1;
};

void PaintCanvas(const Canvas& canvas, DrawList& list) {
    CanvasPainter painter(canvas, list);
    const Walk walk(canvas);
    for (const Element& element : walk.Elements()) painter.Paint(element);
}

void AddHits(const Canvas& canvas, vec2 pixel, std::vector<Graphic*>& hits) {
    const vec3 point = canvas.ScreenToWorld(pixel);
    const Walk walk(canvas);
    for (const Element& element : walk.Elements()) {
        if (element.role != Role::Graphic || !element.around.blocksTouches) continue;
        if (element.around.clip && !element.around.clip->Contains(pixel)) continue;
        auto& graphic = static_cast<Graphic&>(*element.component);
        if (!graphic.catchesTouches || IsFlat(graphic.Object().World())) continue;
        if (graphic.Covers(vec2(graphic.Object().ToLocal(point)))) hits.push_back(&graphic);
    }
}

}
