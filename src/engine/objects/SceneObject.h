#pragma once
#include <array>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Maths.h"
#include "engine/objects/ClassInfo.h"
#include "engine/objects/Component.h"
#include "engine/objects/Rect.h"

namespace engine {

class Scene;

/// Where and how an instance appears, meant in the world whatever its parent.
struct Pose {
    vec3 position{0};
    quat rotation{1, 0, 0, 0};
};

enum class Keep { WorldPose, LocalValues };

/// A thing in a scene: a place, components, and ordered children that move with it.
///
/// Activation is synchronous: `SetActive(true)`, `Instantiate` and `Add` wake and enable the whole subtree
/// before they return, parent before child. Destruction is at the end of the frame with `Destroy`, at once
/// with `DestroyNow`; both are legal inside any callback of the object itself.
class SceneObject final : public Referable {
public:
    /// A new active object, in the active scene or under a parent.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);

    std::string name;
    std::string tag;

    // --- activity ---
    void SetActive(bool active);
    /// Its own flag.
    bool IsActive() const { return isActive; }
    /// Its own flag and all its ancestors', in a scene.
    bool IsActiveInHierarchy() const { return isActiveInHierarchy; }

    void Destroy();
    void DestroyNow();
    /// Waits for its destruction and no longer counts for layout, look-ups, hits, contacts or drawing.
    bool IsDoomed() const { return isDoomed; }
    static void Destroy(Component& component);
    /// Survives scene changes. Only roots can.
    void SetPersistent();

    // --- components ---
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(ClassOf<T>()));
    }
    Component& Add(const ClassInfo& type);
    std::span<Component* const> Components() const { return components; }

    /// The first component of a class or interface on this object, nothing if there is none.
    template <class T>
    T* Find() const {
        for (Component* component : components)
            if (auto* found = As<T>(component)) return found;
        return nullptr;
    }
    /// The same, for what must be there.
    template <class T>
    T& Get() const {
        if (auto* found = Find<T>()) return *found;
        MissingReference::Throw(TypeName<T>());
    }
    template <class T>
    T* FindInAncestors(bool withSelf = true) const {
        for (auto* at = withSelf ? this : parent; at; at = at->parent)
            if (auto* found = at->Find<T>()) return found;
        return nullptr;
    }
    /// This object's first, then its children's in order.
    template <class T>
    T* FindInChildren(bool withInactive = false) const {
        if (auto* found = Find<T>()) return found;
        for (SceneObject* child : children)
            if (child->CountsFor(withInactive))
                if (auto* found = child->FindInChildren<T>(withInactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> FindAllInChildren(bool withInactive = false) const {
        std::vector<T*> found;
        Collect<T>(withInactive, found);
        return found;
    }

    // --- tree ---
    SceneObject* Parent() const { return parent; }
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldPose);
    /// Grows whenever any object that was in a tree gets another parent, for those who keep what follows.
    static std::uint32_t ParentsVersion() { return parentsVersion; }
    std::span<SceneObject* const> Children() const { return children; }
    /// By name, inactive ones included; "Tray/Slots" goes down two levels.
    SceneObject* Child(std::string_view path) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling();
    bool IsBelow(const SceneObject& ancestor) const;
    /// Names joined by "/", for messages.
    std::string Path() const;

    /// Cameras draw the layers they are told to. Children have layers of their own.
    void SetLayer(std::string_view layer);
    std::uint32_t LayerBit() const { return 1u << layer; }
    static std::uint32_t LayerBit(std::string_view layer);

    // --- place ---
    vec3 LocalPosition() const;
    void SetLocalPosition(vec3 position);
    vec3 Position() const { return vec3(World()[3]); }
    void SetPosition(vec3 position);
    const quat& LocalRotation() const { return localRotation; }
    void SetLocalRotation(const quat& rotation);
    quat Rotation() const;
    void SetRotation(const quat& rotation);
    /// Degrees, 0 to 360.
    vec3 LocalAngles() const { return ToAngles(localRotation); }
    void SetLocalAngles(vec3 degrees) { SetLocalRotation(FromAngles(degrees)); }
    vec3 LocalScale() const { return localScale; }
    void SetLocalScale(vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale(vec3(scale)); }
    /// The product of all scales from the root down.
    vec3 WorldScale() const;

    const mat4& World() const {
        if (isPlaceStale) RefreshPlace();
        return world;
    }
    vec3 ToWorld(vec3 localPoint) const { return vec3(World() * vec4(localPoint, 1)); }
    /// Finite even where a scale is zero.
    vec3 ToLocal(vec3 worldPoint) const;
    /// Grows whenever the place in the world or the rectangle changes, for those who keep what follows.
    std::uint32_t PlaceVersion() const {
        if (isPlaceStale) RefreshPlace();
        return placeVersion;
    }

    // --- rectangle (elements of the user interface) ---
    bool HasRect() const { return rect != nullptr; }
    /// Gives the object a rectangle if it has none.
    const RectPlacement& Placement() const;
    void SetPlacement(const RectPlacement& placement);
    void SetAnchoredPosition(vec2 position);
    /// The resolved size; the anchors stay.
    void SetRectSize(vec2 size);
    /// A panel that lies `inset` inside an edge of its parent and is `size` wide (or high).
    void SetInsetFromEdge(Edge edge, float inset, float size);
    /// Relative to the object's own pivot. Empty without a rectangle.
    Rectangle LocalRect() const;
    /// Bottom left, top left, top right, bottom right.
    std::array<vec3, 4> WorldCorners() const;

    /// Calls that animation clips, templates' buttons and native code make by name. The first component that
    /// knows the operation takes it.
    bool Call(std::string_view operation, std::string_view argument = {});

private:
    friend class Component;
    friend class Lifecycle;
    friend class Scene;
    friend class Builder;
    friend class Copier;

    struct RectState {
        RectPlacement placement;
        mutable vec2 size{0};
    };

    explicit SceneObject(std::string name) : name(std::move(name)) {}
    ~SceneObject() override;

    template <class T>
    static T* As(Component* component) {
        if (component->isDoomed) return nullptr;
        if constexpr (std::is_same_v<T, Component>) {
            return component;
        } else {
            return dynamic_cast<T*>(component);
        }
    }
    bool CountsFor(bool withInactive) const { return !isDoomed && (withInactive || isActive); }
    template <class T>
    void Collect(bool withInactive, std::vector<T*>& found) const {
        for (Component* component : components)
            if (auto* match = As<T>(component)) found.push_back(match);
        for (SceneObject* child : children)
            if (child->CountsFor(withInactive)) child->Collect(withInactive, found);
    }

    /// The list this object stands in; nothing for the root of a template.
    std::vector<SceneObject*>* Siblings() const;
    void MarkPlaceStale();
    void RefreshPlace() const;
    vec2 AnchorPoint() const;
    vec2 ParentSize() const;

    static std::uint32_t parentsVersion;

    SceneObject* parent = nullptr;
    Scene* scene = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;

    vec3 localPosition{0};
    vec3 localScale{1};
    quat localRotation{1, 0, 0, 0};
    mutable mat4 world{1};
    std::unique_ptr<RectState> rect;
    mutable std::uint32_t placeVersion = 0;
    mutable bool isPlaceStale = true;

    std::uint8_t layer = 0;
    bool isActive = true;
    bool isActiveInHierarchy = false;
    bool isDoomed = false;
    bool isMarkedForDestruction = false;
    bool isLeaving = false;
    bool isPersistent = false;
};

/// Copies a template or a live object with everything below it; references inside the tree point into the
/// copy. Parent and pose are in place before the copy wakes, and it has woken before this returns. Without a
/// pose the local values are kept.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr);
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent, const Pose& pose);

/// The same for a component's object; returns the copy's component.
template <class T>
    requires std::derived_from<T, Component>
T& Instantiate(const T& original, SceneObject* parent = nullptr) {
    return static_cast<T&>(*Instantiate(original.Object(), parent).Components()[IndexOf(original)]);
}
template <class T>
    requires std::derived_from<T, Component>
T& Instantiate(const T& original, SceneObject* parent, const Pose& pose) {
    return static_cast<T&>(*Instantiate(original.Object(), parent, pose).Components()[IndexOf(original)]);
}
std::size_t IndexOf(const Component& component);

}
