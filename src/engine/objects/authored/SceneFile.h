#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/authored/FieldReader.h"

namespace engine {

class SceneObject;

/// A scene on its way from its file to sleeping objects.
///
/// A lower-case key is a property of the object, a capitalised one a component with its fields. `"template"`
/// starts from a copy of another file's root, which `"set"` changes: `"Tray/Slots:Label.text"` is a field of
/// a component of an object below, `"Tray:active"` a property. References name objects from the file's root,
/// `"#Tray/Slots"` or `"#Tray/Slots:ScrollView"`; without `#` they name templates.
class SceneFile {
public:
    /// The path below `assets`, without ".json". The text is read and parsed on another thread.
    explicit SceneFile(std::string path);
    ~SceneFile();

    /// Builds for so many real seconds; the last step may take a little longer. True when everything is
    /// there.
    bool BuildSome(double seconds);
    /// Why there is nothing to build, with the file's name. Empty for a scene that could be read, faults or
    /// not.
    std::string Failure() const;
    /// 0 to 1.
    float Progress() const;
    std::span<SceneObject* const> Roots() const;
    /// Hands over the objects; they wake when they enter a scene.
    std::vector<SceneObject*> TakeRoots();

    /// All faults of a scene's file.
    static std::vector<std::string> Check(const std::string& path);

private:
    struct State;
    std::shared_ptr<State> state;
};

/// Sets a reference field to a template's root or to a component of it. False when neither fits.
bool PointToTemplate(const FieldType& type, void* value, const std::string& path);

}
