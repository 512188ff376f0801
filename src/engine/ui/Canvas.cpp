#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/authored/Fields.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Screen.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Steps.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/letters/Font.h"

namespace engine {

namespace {

const Registered<Canvas> registered{"Canvas"};

/// The enabled ones, the latest last.
std::vector<Canvas*> enabled;

// It is the first to hear of changes, so that everybody after it finds the new sizes.
const bool hearsFirst = [] {
    Screen::OnChanged.Add(+[] {
        Font::ForgetImages();
        Canvas::FollowAll();
    });
    return true;
}();
// After the cameras have moved, for those who look where an element is.
const AtStep follows{Step::Canvases, &Canvas::FollowAll};

void Place(SceneObject& object, vec3 position, const quat& rotation, float scale, vec2 size) {
    const SceneObject* parent = object.Parent();
    const vec3 around = parent ? parent->WorldScale() : vec3(1);
    const vec3 localScale = vec3(scale) / glm::max(around, vec3(1e-6f));
    const RectPlacement placement{.anchoredPosition = object.Placement().anchoredPosition, .sizeDelta = size};
    if (object.HasRect() && object.Placement() == placement && object.Position() == position &&
        object.Rotation() == rotation && object.LocalScale() == localScale)
        return;
    object.SetPlacement(placement);
    object.SetLocalScale(localScale);
    object.SetRotation(rotation);
    object.SetPosition(position);
}

}

void Canvas::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("camera", camera);
    field("planeDistance", planeDistance);
    field("referenceResolution", referenceResolution);
    field("match", match);
    field("showsWholeReference", showsWholeReference);
    field("ignoresStrayTaps", ignoresStrayTaps);
    field("order", order);
}

void Canvas::OnWake() {
    RenderQueue::Exclude(Object());
    Follow();
}

void Canvas::OnEnable() {
    enabled.push_back(this);
    Follow();
}

void Canvas::OnDisable() {
    std::erase(enabled, this);
}

void Canvas::OnDestroy() {
    RenderQueue::Include(Object());
}

const Canvas* Canvas::Parent() const {
    const SceneObject* above = Object().Parent();
    return above ? above->FindInAncestors<Canvas>() : nullptr;
}

const Canvas& Canvas::Root() const {
    const Canvas* root = this;
    while (const Canvas* above = root->Parent()) root = above;
    return *root;
}

bool Canvas::StandsAlone() const {
    return order != AsParent || !Parent();
}

int Canvas::Order() const {
    if (order != AsParent) return order;
    const Canvas* above = Parent();
    return above ? above->Order() : 0;
}

float Canvas::ScaleFactor() const {
    const Canvas& root = Root();
    if (root.referenceResolution.x <= 0 || root.referenceResolution.y <= 0) return 1;
    if (root.showsWholeReference) {
        const vec2 factors = vec2(Screen::Size()) / root.referenceResolution;
        return std::min(factors.x, factors.y);
    }
    // Between the two sides, twice as large on one and half as large on the other must be as large as before.
    const vec2 factors = glm::log2(vec2(Screen::Size()) / root.referenceResolution);
    return std::exp2(Mix(factors.x, factors.y, root.match));
}

Rectangle Canvas::PixelRect() const {
    return {vec2(0), vec2(Screen::Size())};
}

void Canvas::Follow() {
    if (Parent()) return;
    const vec2 pixels(Screen::Size());
    const float factor = ScaleFactor();
    if (const Camera* eye = camera.Get()) {
        PlaceBefore(*eye, pixels, factor);
    } else {
        Place(Object(), vec3(pixels * 0.5f, 0), quat(1, 0, 0, 0), factor, pixels / factor);
    }
}

void Canvas::PlaceBefore(const Camera& eye, vec2 pixels, float factor) {
    const SceneObject& at = eye.Object();
    const float height = eye.isOrthographic
                             ? 2 * eye.size
                             : 2 * planeDistance * std::tan(glm::radians(eye.fieldOfView) * 0.5f);
    const quat rotation = at.Rotation();
    Place(Object(), at.Position() + rotation * vec3(0, 0, planeDistance), rotation,
          height / pixels.y * factor, pixels / factor);
}

void Canvas::FollowAll() {
    for (Canvas* canvas : std::vector(enabled)) canvas->Follow();
}

vec3 Canvas::ScreenToWorld(vec2 pixel) const {
    const Canvas& root = Root();
    return root.Object().ToWorld(vec3((pixel - vec2(Screen::Size()) * 0.5f) / ScaleFactor(), 0));
}

vec2 Canvas::WorldToScreen(vec3 point) const {
    const Canvas& root = Root();
    return vec2(root.Object().ToLocal(point)) * ScaleFactor() + vec2(Screen::Size()) * 0.5f;
}

/// Not if one around it is switched off, or if its camera is.
bool Canvas::IsShown() const {
    const Canvas* outermost = this;
    for (const Canvas* above = Parent(); above; above = above->Parent()) {
        if (!above->IsRunning()) return false;
        outermost = above;
    }
    const Camera* eye = outermost->camera.Get();
    return !eye || (eye->IsRunning() && (eye->layers & outermost->Object().LayerBit()));
}

std::vector<Canvas*> Canvas::InDrawingOrder() {
    struct Entry {
        Canvas* canvas;
        int order;
        int depth;
    };
    std::vector<Entry> shown;
    for (Canvas* canvas : enabled) {
        if (canvas->IsDoomed() || canvas->Object().IsDoomed() || !canvas->StandsAlone() || !canvas->IsShown())
            continue;
        int depth = 0;
        for (const Canvas* above = canvas->Parent(); above; above = above->Parent()) ++depth;
        shown.push_back({canvas, canvas->Order(), depth});
    }
    std::stable_sort(shown.begin(), shown.end(), [](const Entry& a, const Entry& b) {
        return a.order != b.order ? a.order < b.order : a.depth < b.depth;
    });
    std::vector<Canvas*> canvases;
    for (const Entry& entry : shown) canvases.push_back(entry.canvas);
    return canvases;
}

std::vector<Graphic*> Canvas::ElementsAt(vec2 pixel) const {
    FollowAll();
    std::vector<Graphic*> hits;
    for (Canvas* canvas : InDrawingOrder())
        if (canvas->Object().IsBelow(Object())) AddHits(*canvas, pixel, hits);
    std::reverse(hits.begin(), hits.end());
    return hits;
}

std::vector<Graphic*> Canvas::AllElementsAt(vec2 pixel) {
    FollowAll();
    std::vector<Graphic*> hits;
    for (Canvas* canvas : InDrawingOrder()) AddHits(*canvas, pixel, hits);
    std::reverse(hits.begin(), hits.end());
    return hits;
}

}
