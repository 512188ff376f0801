#pragma once
#include <gtest/gtest.h>

#include "engine/objects/authored/ObjectReader.h"
#include "engine/objects/SceneObject.h"

namespace engine {

/// What a scene or template would author, asleep: `Authored(R"({ "Outline": { "width": 3 } })")`.
inline SceneObject& Authored(const std::string& json) {
    AuthoringErrors errors;
    ObjectReader reader("test", errors);
    SceneObject* const made = &reader.Build(Json::Parse(json));
    reader.PointReferences({&made, 1});
    for (const std::string& error : errors) ADD_FAILURE() << error;
    return *made;
}

/// The same awake, and the component that it is about.
template <class T>
T& Authored(const std::string& json, SceneObject* parent = nullptr) {
    return Instantiate(Authored(json), parent).template Get<T>();
}

}
