#include "engine/objects/SceneObject.h"

#include <cassert>

#include "engine/log/Log.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Scenes.h"

namespace engine {

namespace {
std::vector<std::string>& Layers() {
    static std::vector<std::string> layers{"Default"};
    return layers;
}
}

std::uint32_t SceneObject::parentsVersion = 0;

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    auto& object = *new SceneObject(std::move(name));
    Lifecycle::Enter(object, parent, Scenes::ForNewObjects());
    return object;
}

SceneObject::~SceneObject() {
    for (Component* component : components) delete component;
}

void SceneObject::SetActive(bool active) {
    if (isActive == active || isLeaving) return;
    isActive = active;
    Lifecycle::FlagsChanged(*this);
}

void SceneObject::Destroy() {
    Lifecycle::DestroyLater(*this);
}

void SceneObject::DestroyNow() {
    Lifecycle::DestroyNow(*this);
}

void SceneObject::Destroy(Component& component) {
    Lifecycle::DestroyLater(component);
}

void SceneObject::SetPersistent() {
    assert(!parent && "Only roots can survive scene changes");
    isPersistent = true;
    if (!scene || scene == &Scenes::Persistent()) return;
    std::erase(scene->roots, this);
    scene = &Scenes::Persistent();
    scene->roots.push_back(this);
    Lifecycle::FlagsChanged(*this);
}

Component& SceneObject::Add(const ClassInfo& type) {
    Component& component = *type.create();
    component.object = this;
    component.classInfo = &type;
    components.push_back(&component);
    Lifecycle::WakeAdded(component);
    return component;
}

void SceneObject::SetParent(SceneObject* newParent, Keep keep) {
    if (newParent == parent || isLeaving) return;
    assert(!newParent || !newParent->IsBelow(*this));
    const vec3 position = Position();
    const quat rotation = Rotation();
    const vec3 scale = WorldScale();

    if (auto* siblings = Siblings()) std::erase(*siblings, this);
    parent = newParent;
    ++parentsVersion;
    if (newParent) {
        newParent->children.push_back(this);
    } else {
        if (!scene) scene = Scenes::ForNewObjects();
        scene->roots.push_back(this);
    }
    MarkPlaceStale();
    if (keep == Keep::WorldPose) {
        const vec3 around = parent ? parent->WorldScale() : vec3(1);
        vec3 own = localScale;
        for (int i = 0; i < 3; ++i)
            if (around[i] != 0) own[i] = scale[i] / around[i];
        SetLocalScale(own);
        SetRotation(rotation);
        SetPosition(position);
    }
    Lifecycle::FlagsChanged(*this);
}

SceneObject* SceneObject::Child(std::string_view path) const {
    const auto slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (SceneObject* child : children) {
        if (child->name != first || child->isLeaving) continue;
        if (slash == path.npos) return child;
        if (SceneObject* found = child->Child(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

std::vector<SceneObject*>* SceneObject::Siblings() const {
    if (parent) return &parent->children;
    return scene ? &scene->roots : nullptr;
}

int SceneObject::SiblingIndex() const {
    const auto* siblings = Siblings();
    if (!siblings) return 0;
    return static_cast<int>(std::find(siblings->begin(), siblings->end(), this) - siblings->begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto* siblings = Siblings();
    if (!siblings) return;
    std::erase(*siblings, this);
    siblings->insert(siblings->begin() + std::clamp(index, 0, static_cast<int>(siblings->size())), this);
}

void SceneObject::SetLastSibling() {
    SetSiblingIndex(std::numeric_limits<int>::max());
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const {
    for (const SceneObject* at = this; at; at = at->parent)
        if (at == &ancestor) return true;
    return false;
}

std::string SceneObject::Path() const {
    return parent ? parent->Path() + "/" + name : name;
}

void SceneObject::SetLayer(std::string_view newLayer) {
    layer = static_cast<std::uint8_t>(std::countr_zero(LayerBit(newLayer)));
}

std::uint32_t SceneObject::LayerBit(std::string_view layer) {
    auto& layers = Layers();
    const auto found = std::find(layers.begin(), layers.end(), layer);
    const auto index = found - layers.begin();
    assert(index < 32 && "There is room for 32 layers");
    if (found == layers.end()) layers.emplace_back(layer);
    return 1u << index;
}

bool SceneObject::Call(std::string_view operation, std::string_view argument) {
    for (Component* component : components) {
        for (const ClassInfo* type : ClassInfo::All()) {
            if (type->operations.empty() || !type->isInstance(*component)) continue;
            for (const Operation& known : type->operations) {
                if (known.name != operation) continue;
                Guarded(Path() + "." + known.name, [&] { known.call(*component, argument, known); });
                return true;
            }
        }
    }
    return false;
}

std::size_t IndexOf(const Component& component) {
    const auto components = component.Object().Components();
    return static_cast<std::size_t>(std::find(components.begin(), components.end(), &component) -
                                    components.begin());
}

}
