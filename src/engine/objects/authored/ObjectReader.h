#pragma once
#include <span>

#include "engine/authored/FieldReader.h"

namespace engine {

class SceneObject;

/// Builds sleeping objects from their authored form, which `SceneFile` describes.
class ObjectReader {
public:
    ObjectReader(const std::string& file, AuthoringErrors& errors) : fields(file, errors) {}

    SceneObject& Build(const Json& json);
    /// To be called once, when everything in the file exists.
    void PointReferences(std::span<SceneObject* const> roots);

private:
    void ReadMembers(SceneObject& object, const Json& json);
    void ReadProperty(SceneObject& object, const std::string& key, const Json& json);
    void ReadComponents(SceneObject& object, const std::string& type, const Json& json);
    void ReadPlacement(SceneObject& object, const Json& json);
    void Set(SceneObject& root, const std::string& target, const Json& json);

    FieldReader fields;
};

/// Sets a reference field to an object or to the component of it that fits. False when nothing does.
bool PointTo(const FieldType& type, void* value, SceneObject& object, std::string_view component);

}
