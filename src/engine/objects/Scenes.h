#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/Event.h"
#include "engine/objects/SceneObject.h"

namespace engine {

/// The roots that live and go together.
class Scene {
public:
    std::span<SceneObject* const> Roots() const { return roots; }

private:
    friend class Lifecycle;
    friend class SceneObject;
    friend class Scenes;
    std::string name;
    std::vector<SceneObject*> roots;
    /// Nothing wakes in it any more.
    bool isLeaving = false;
};

/// A scene on its way. Its objects wake when it takes over at the start of a frame.
class SceneLoad {
public:
    /// 0 to 0.9 while loading, 1 once the scene has taken over.
    float Progress() const { return progress; }
    bool IsDone() const { return isDone; }
    /// While false, a loaded scene waits at 0.9.
    void AllowActivation(bool allow) { isAllowed = allow; }
    /// The scene's objects are there. They sleep until it takes over.
    Event<std::span<SceneObject* const>> OnLoaded;
    /// On the main thread, after the new scene has taken the old one's place.
    Event<> OnDone;

private:
    friend class Scenes;
    std::string name;
    float progress = 0;
    bool isLoaded = false;
    bool isAllowed = true;
    bool isDone = false;
};

class Scenes {
public:
    /// Loads `assets/scenes/<name>.json` in the background; frames go on.
    static std::shared_ptr<SceneLoad> Load(const std::string& name, bool allowActivation = true);
    /// A scene that cannot be read ends the game, for nobody could do anything in it. This is why, with the
    /// file's name; empty while all is well.
    static const std::string& Failure();
    /// Empty before the first scene.
    static std::string_view ActiveName();
    /// Where persistent objects live.
    static Scene& Persistent();
    /// The active scene, or the persistent one before there is any.
    static Scene* ForNewObjects();
    /// The new scene has woken; its main camera can be found.
    static Event<> SceneChanged;

    /// The first component of a class or interface on an active object of the loaded scenes.
    template <class T>
    static T* Find() {
        for (Scene* scene : Loaded())
            for (SceneObject* root : scene->Roots())
                if (!root->IsDoomed() && root->IsActive())
                    if (auto* found = root->FindInChildren<T>()) return found;
        return nullptr;
    }
    template <class T>
    static std::vector<T*> FindAll() {
        std::vector<T*> all;
        for (Scene* scene : Loaded())
            for (SceneObject* root : scene->Roots())
                if (!root->IsDoomed() && root->IsActive())
                    for (auto* found : root->FindAllInChildren<T>()) all.push_back(found);
        return all;
    }
    /// An active object by name or by its path from a root, nothing if there is none.
    static SceneObject* FindObject(std::string_view nameOrPath);
    static std::vector<Scene*> Loaded();

    /// Destroys the active scene and the persistent one, at the end of the game.
    static void UnloadAll();

private:
    /// Lets a scene that has finished loading take over.
    static void TakeOver();
    static void BuildComing();
    static const struct AtStep registered[];
};

/// Authored trees that never wake: their fields, references and rectangles can be used without copying them.
class Templates {
public:
    /// Loads `assets/templates/<path>.json` once. A missing one is logged and gives an empty object.
    static SceneObject& Load(const std::string& path);
    /// Nothing, and the reasons with file, line and key, when a file has faults.
    static SceneObject* TryLoad(const std::string& path, std::vector<std::string>& errors);
    static bool IsLoaded(const std::string& path);
};

}
