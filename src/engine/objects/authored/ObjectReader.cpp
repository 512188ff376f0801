#include "engine/objects/authored/ObjectReader.h"

#include <sstream>

#include "engine/objects/authored/SceneFile.h"
#include "engine/objects/Builder.h"
#include "engine/objects/Scenes.h"

namespace engine {

namespace {

vec3 ReadVector(const Json& json, vec3 otherwise) {
    const auto& items = json.AsList();
    if (items.size() < 2 || items.size() > 3)
        throw JsonError("two or three numbers are expected here", json.line);
    for (std::size_t i = 0; i < items.size(); ++i)
        otherwise[static_cast<int>(i)] = static_cast<float>(items[i].AsNumber());
    return otherwise;
}

vec2 ReadPair(const Json& json) {
    if (json.AsList().size() != 2) throw JsonError("two numbers are expected here", json.line);
    return vec2(ReadVector(json, vec3(0)));
}

bool IsComponent(const std::string& key) {
    return !key.empty() && key.front() >= 'A' && key.front() <= 'Z';
}

/// "top right", "centre", "stretch", "top stretch" (as wide as the parent), "left stretch" (as high).
void ReadAnchor(const Json& json, RectPlacement& placement) {
    if (json.IsList()) {
        const auto& items = json.AsList();
        if (items.size() != 4) throw JsonError("an anchor is a text or four numbers", json.line);
        const auto at = [&](int i) {
            return static_cast<float>(items[static_cast<std::size_t>(i)].AsNumber());
        };
        placement.anchorMin = {at(0), at(1)};
        placement.anchorMax = {at(2), at(3)};
        return;
    }
    std::istringstream words(json.AsText());
    bool isStretched = false;
    std::optional<float> x, y;
    for (std::string word; words >> word;) {
        if (word == "left")
            x = 0.0f;
        else if (word == "right")
            x = 1.0f;
        else if (word == "bottom")
            y = 0.0f;
        else if (word == "top")
            y = 1.0f;
        else if (word == "stretch")
            isStretched = true;
        else if (word != "centre")
            throw JsonError("\"" + word + "\" is no anchor", json.line);
    }
    const auto along = [&](std::optional<float> share, int axis) {
        placement.anchorMin[axis] = share.value_or(isStretched ? 0.0f : 0.5f);
        placement.anchorMax[axis] = share.value_or(isStretched ? 1.0f : 0.5f);
    };
    along(x, 0);
    along(y, 1);
}

}

SceneObject& ObjectReader::Build(const Json& json) {
    SceneObject* object = nullptr;
    if (const Json* base = json.Find("template"); base && base->IsText()) {
        std::vector<std::string> errors;
        const SceneObject* original = Templates::TryLoad(base->AsText(), errors);
        for (const std::string& error : errors) fields.Report(base->line, error);
        if (original) object = &Builder::Copy(*original);
    }
    if (!object) object = &Builder::New("object");
    if (json.IsObject()) {
        ReadMembers(*object, json);
    } else {
        fields.Report(json.line, "an object in braces is expected here");
    }
    return *object;
}

void ObjectReader::ReadMembers(SceneObject& object, const Json& json) {
    for (const auto& [key, value] : json.AsObject()) {
        try {
            if (IsComponent(key)) {
                ReadComponents(object, key, value);
            } else if (key == "children") {
                for (const Json& child : value.AsList()) Builder::Adopt(object, Build(child));
            } else if (key == "set") {
                for (const auto& [target, change] : value.AsObject()) Set(object, target, change);
            } else if (key != "template") {
                ReadProperty(object, key, value);
            }
        } catch (const JsonError& error) {
            fields.Report(value.line, key + ": " + error.reason);
        }
    }
}

void ObjectReader::ReadProperty(SceneObject& object, const std::string& key, const Json& json) {
    if (key == "name")
        object.name = json.AsText();
    else if (key == "tag")
        object.tag = json.AsText();
    else if (key == "layer")
        object.SetLayer(json.AsText());
    else if (key == "active")
        object.SetActive(json.AsBool());
    else if (key == "persistent") {
        if (json.AsBool()) object.SetPersistent();
    } else if (key == "position")
        object.SetLocalPosition(ReadVector(json, object.LocalPosition()));
    else if (key == "rotation")
        object.SetLocalAngles(json.IsNumber() ? vec3(0, 0, json.AsNumber()) : ReadVector(json, vec3(0)));
    else if (key == "scale")
        object.SetLocalScale(json.IsNumber() ? vec3(static_cast<float>(json.AsNumber()))
                                             : ReadVector(json, vec3(1)));
    else if (key == "rect")
        ReadPlacement(object, json);
    else
        fields.Report(json.line, "objects have no property \"" + key + "\"");
}

void ObjectReader::ReadPlacement(SceneObject& object, const Json& json) {
    RectPlacement placement = object.Placement();
    if (const Json* anchor = json.Find("anchor")) {
        ReadAnchor(*anchor, placement);
        for (int axis = 0; axis < 2; ++axis)
            if (placement.anchorMin[axis] != placement.anchorMax[axis]) placement.sizeDelta[axis] = 0;
    }
    if (const Json* pivot = json.Find("pivot")) placement.pivot = ReadPair(*pivot);
    if (const Json* size = json.Find("size")) placement.sizeDelta = ReadPair(*size);
    if (const Json* margins = json.Find("margins")) {
        const auto& items = margins->AsList();
        if (items.size() != 4) throw JsonError("margins are left, bottom, right, top", margins->line);
        for (int axis = 0; axis < 2; ++axis) {
            const auto low = static_cast<float>(items[static_cast<std::size_t>(axis)].AsNumber());
            const auto high = static_cast<float>(items[static_cast<std::size_t>(axis) + 2].AsNumber());
            placement.sizeDelta[axis] = -low - high;
            placement.anchoredPosition[axis] = low + placement.sizeDelta[axis] * placement.pivot[axis];
        }
    }
    if (const Json* position = json.Find("position")) placement.anchoredPosition = ReadPair(*position);
    for (const auto& [key, value] : json.AsObject())
        if (key != "anchor" && key != "pivot" && key != "size" && key != "margins" && key != "position")
            fields.Report(value.line, "a rect has no \"" + key + "\"");
    object.SetPlacement(placement);
}

/// Several components of one class are a list. Those that came with the template are changed.
void ObjectReader::ReadComponents(SceneObject& object, const std::string& name, const Json& json) {
    const ClassInfo* type = ClassInfo::Find(name);
    if (!type) return fields.Report(json.line, "there is no component class \"" + name + "\"");

    std::vector<Component*> existing;
    for (Component* component : object.Components())
        if (&component->Class() == type) existing.push_back(component);

    const std::span<const Json> items =
        json.IsList() ? std::span<const Json>(json.AsList()) : std::span(&json, 1);
    for (std::size_t i = 0; i < items.size(); ++i) {
        Component& component = i < existing.size() ? *existing[i] : object.Add(*type);
        const Json* enabled = items[i].Find("enabled");
        if (enabled) component.SetEnabled(enabled->AsBool());
        Json own = items[i];
        if (enabled) own.Remove("enabled");
        fields.ReadInto([&](FieldVisitor& field) { component.Fields(field); }, own);
    }
}

void ObjectReader::Set(SceneObject& root, const std::string& target, const Json& json) {
    const auto colon = target.find(':');
    SceneObject* object = colon == target.npos ? &root : root.Child(target.substr(0, colon));
    if (!object)
        return fields.Report(json.line, "there is no object \"" + target.substr(0, colon) + "\" here");

    const std::string what = colon == target.npos ? target : target.substr(colon + 1);
    if (!IsComponent(what)) return ReadProperty(*object, what, json);

    const auto dot = what.find('.');
    if (dot == what.npos) return ReadComponents(*object, what, json);
    Json member;
    member[what.substr(dot + 1)] = json;
    member.line = json.line;
    ReadComponents(*object, what.substr(0, dot), member);
}

bool PointTo(const FieldType& type, void* value, SceneObject& object, std::string_view component) {
    if (component.empty() && type.setReference(value, &object)) return true;
    for (Component* candidate : object.Components())
        if (component.empty() || candidate->Class().name == component)
            if (type.setReference(value, candidate)) return true;
    return false;
}

void ObjectReader::PointReferences(std::span<SceneObject* const> roots) {
    const auto find = [&](std::string_view path) -> SceneObject* {
        // A template's root has no name in its own file, a scene has many roots.
        if (roots.size() == 1 && path.empty()) return roots.front();
        if (roots.size() == 1)
            if (SceneObject* found = roots.front()->Child(path)) return found;
        const auto slash = path.find('/');
        for (SceneObject* root : roots) {
            if (root->name != path.substr(0, slash)) continue;
            if (slash == path.npos) return root;
            if (SceneObject* found = root->Child(path.substr(slash + 1))) return found;
        }
        return nullptr;
    };
    for (const auto& reference : fields.references) {
        const std::string_view target = reference.target;
        if (!target.starts_with('#')) {
            if (!PointToTemplate(*reference.type, reference.value, reference.target))
                fields.Report(reference.line, "there is no template \"" + reference.target +
                                                  "\" of the class that is wanted");
            continue;
        }
        const auto colon = target.find(':');
        SceneObject* object = find(target.substr(1, colon == target.npos ? colon : colon - 1));
        const std::string_view component =
            colon == target.npos ? std::string_view() : target.substr(colon + 1);
        if (!object) {
            fields.Report(reference.line, "there is no object \"" + reference.target + "\" in this file");
        } else if (!PointTo(*reference.type, reference.value, *object, component)) {
            fields.Report(reference.line,
                          "\"" + reference.target + "\" has nothing of the class that is wanted");
        }
    }
}

}
