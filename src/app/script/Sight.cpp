#include "app/script/Sight.h"

#include <algorithm>
#include <numeric>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Json.h"
#include "engine/native/NativeScreen.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider2D.h"
#include "engine/text/Letters.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/letters/Text.h"

using namespace engine;

namespace app {

namespace {

template <class Visit>
void ForEachBelow(SceneObject& object, bool withInactive, const Visit& visit) {
    if (object.IsDoomed() || (!withInactive && !object.IsActive())) return;
    visit(object);
    for (SceneObject* child : object.Children()) ForEachBelow(*child, withInactive, visit);
}

/// A native screen hides the game.
std::vector<SceneObject*> AllObjects(bool withInactive) {
    std::vector<SceneObject*> all;
    if (SceneObject* screen = NativeScreen::Shown()) {
        ForEachBelow(*screen, withInactive, [&](SceneObject& object) { all.push_back(&object); });
        return all;
    }
    for (Scene* scene : Scenes::Loaded())
        for (SceneObject* root : scene->Roots())
            ForEachBelow(*root, withInactive, [&](SceneObject& object) { all.push_back(&object); });
    return all;
}

/// The main camera, or for what it does not show, the last one that does.
const Camera* CameraFor(const SceneObject& object) {
    const Camera* main = Camera::Main();
    if (main && (main->layers & object.LayerBit())) return main;
    const auto all = Camera::All();
    const auto found = std::find_if(all.rbegin(), all.rend(), [&](const Camera* camera) {
        return (camera->layers & object.LayerBit()) != 0;
    });
    return found == all.rend() ? nullptr : *found;
}

struct Extent {
    vec2 min{std::numeric_limits<float>::max()};
    vec2 max{std::numeric_limits<float>::lowest()};

    void Add(vec2 point) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    Rectangle Get() const { return {min, max - min}; }
};

Rectangle ElementOnScreen(const SceneObject& object, const Canvas& canvas) {
    Extent extent;
    for (const vec3& corner : object.WorldCorners()) extent.Add(canvas.WorldToScreen(corner));
    return extent.Get();
}

std::optional<Rectangle> BoundsOnScreen(const Bounds& bounds, const Camera& camera) {
    Extent extent;
    for (int corner = 0; corner < 8; ++corner) {
        const vec3 point((corner & 1) ? bounds.max.x : bounds.min.x,
                         (corner & 2) ? bounds.max.y : bounds.min.y,
                         (corner & 4) ? bounds.max.z : bounds.min.z);
        const vec3 seen = camera.WorldToScreen(point);
        if (seen.z <= 0) return {};
        extent.Add(vec2(seen));
    }
    return extent.Get();
}

/// What a finger can hit counts before what is drawn, and the object's own collider before those of its
/// children.
std::optional<Bounds> BoundsInWorld(const SceneObject& object) {
    if (const auto* collider = object.FindInChildren<Collider2D>()) return collider->WorldBounds();
    std::optional<Bounds> all;
    for (const Renderer* renderer : object.FindAllInChildren<Renderer>()) {
        const Bounds bounds = renderer->WorldBounds();
        all = all ? Bounds{glm::min(all->min, bounds.min), glm::max(all->max, bounds.max)} : bounds;
    }
    return all;
}

bool IsOnScreen(vec2 point) {
    return Rectangle{vec2(0), vec2(Screen::Size())}.Contains(point);
}

/// How many letters have to be changed, added or left out.
std::size_t Difference(std::string_view a, std::string_view b) {
    std::vector<std::size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (std::size_t i = 0; i < a.size(); ++i) {
        std::size_t diagonal = std::exchange(row[0], i + 1);
        for (std::size_t j = 0; j < b.size(); ++j) {
            const std::size_t changed = diagonal + (a[i] == b[j] ? 0 : 1);
            diagonal = row[j + 1];
            row[j + 1] = std::min({changed, diagonal + 1, row[j] + 1});
        }
    }
    return row.back();
}

/// "; near: PlayButtonIcon, PlayLabel", or nothing.
std::string NamesNear(std::string_view name) {
    const std::string wanted = InSmallLetters(name);
    std::vector<std::pair<std::size_t, std::string>> near;
    for (const SceneObject* object : Sight::ActiveObjects()) {
        const std::string other = InSmallLetters(object->name);
        const bool holds =
            !other.empty() && (other.find(wanted) != other.npos || wanted.find(other) != wanted.npos);
        const std::size_t difference = Difference(wanted, other);
        const bool isKnown = std::any_of(near.begin(), near.end(),
                                         [&](const auto& known) { return known.second == object->name; });
        if ((holds || difference <= wanted.size() / 3) && !isKnown)
            near.emplace_back(difference, object->name);
    }
    std::stable_sort(near.begin(), near.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });
    std::string text;
    constexpr std::size_t Most = 5;
    for (std::size_t i = 0; i < std::min(Most, near.size()); ++i)
        text += (i == 0 ? "; near: " : ", ") + near[i].second;
    return text;
}

bool IsCalled(const SceneObject& object, std::string_view name) {
    if (name.find('/') == name.npos) return object.name == name;
    const std::string path = object.Path();
    return path.ends_with(name) && (path.size() == name.size() || path[path.size() - name.size() - 1] == '/');
}

std::string WhySwitchedOff(const SceneObject& object) {
    const SceneObject* off = &object;
    while (off->IsActive() && off->Parent()) off = off->Parent();
    return off == &object ? object.Path() + " is switched off"
                          : object.Path() + " is off, because " + off->name + " is";
}

std::string WhyUnseen(const SceneObject& object) {
    const auto rounded = [](float a, const char* between, float b) {
        return std::to_string(std::lround(a)) + between + std::to_string(std::lround(b));
    };
    const auto rect = Sight::RectOnScreen(object);
    if (!rect) return object.Path() + " has no rectangle and lies before no camera";
    if (rect->size.x <= 0 || rect->size.y <= 0) return object.Path() + " is shrunk to nothing";
    const vec2 centre = rect->Centre();
    return object.Path() + " lies off the screen, at " + rounded(centre.x, ", ", centre.y);
}

}

std::vector<SceneObject*> Sight::ActiveObjects() {
    return AllObjects(false);
}

std::optional<Rectangle> Sight::RectOnScreen(const SceneObject& object) {
    if (object.HasRect())
        if (const auto* canvas = object.FindInAncestors<Canvas>())
            return ElementOnScreen(object, canvas->Root());
    const Camera* camera = CameraFor(object);
    const auto bounds = BoundsInWorld(object);
    if (!camera || !bounds) return {};
    return BoundsOnScreen(*bounds, *camera);
}

std::optional<vec2> Sight::CentreOnScreen(const SceneObject& object) {
    if (const auto rect = RectOnScreen(object)) {
        const bool isShrunk = rect->size.x <= 0 || rect->size.y <= 0;
        return !isShrunk && IsOnScreen(rect->Centre()) ? std::optional(rect->Centre()) : std::nullopt;
    }
    const Camera* camera = CameraFor(object);
    if (object.HasRect() || !camera) return {};
    const vec3 seen = camera->WorldToScreen(object.Position());
    return seen.z > 0 && IsOnScreen(vec2(seen)) ? std::optional(vec2(seen)) : std::nullopt;
}

std::optional<vec2> Sight::Find(std::string_view name) {
    for (const SceneObject* object : ActiveObjects())
        if (IsCalled(*object, name))
            if (const auto centre = CentreOnScreen(*object)) return centre;
    return {};
}

std::string Sight::WhyNotFound(std::string_view name) {
    const auto last = [&](const std::vector<SceneObject*>& objects) {
        const auto found = std::find_if(objects.rbegin(), objects.rend(),
                                        [&](const SceneObject* object) { return IsCalled(*object, name); });
        return found == objects.rend() ? nullptr : *found;
    };
    if (const SceneObject* unseen = last(ActiveObjects())) return WhyUnseen(*unseen);
    const SceneObject* off = last(AllObjects(true));
    return "there is no active object of that name" + (off ? "; " + WhySwitchedOff(*off) : NamesNear(name));
}

std::string Sight::Describe() {
    Json list{Json::Items()};
    for (const SceneObject* object : ActiveObjects()) {
        Json entry;
        entry["name"] = object->name;
        entry["path"] = object->Path();
        Json components{Json::Items()};
        for (const Component* component : object->Components())
            if (!component->IsDoomed()) components.Add(component->Class().name);
        entry["components"] = std::move(components);
        if (const auto rect = RectOnScreen(*object)) {
            Json& place = entry["rect"];
            place["x"] = rect->min.x;
            place["y"] = rect->min.y;
            place["width"] = rect->size.x;
            place["height"] = rect->size.y;
        }
        if (const auto* text = object->Find<Text>()) entry["text"] = text->GetText();
        list.Add(std::move(entry));
    }
    return list.Write(2) + "\n";
}

}
