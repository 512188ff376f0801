#include "engine/objects/Scenes.h"

#include <limits>

#include "engine/log/Log.h"
#include "engine/objects/authored/SceneFile.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/routines/Task.h"
#include "engine/time/Pace.h"
#include "engine/time/Steps.h"

namespace engine {

Event<> Scenes::SceneChanged;

namespace {

std::unique_ptr<Scene> active;

struct Coming {
    std::shared_ptr<SceneLoad> load;
    std::unique_ptr<SceneFile> file;
    bool isBuilt = false;
};
std::vector<Coming> coming;

constexpr float LoadedProgress = 0.9f;

std::string failure;

}

Scene& Scenes::Persistent() {
    static Scene scene;
    return scene;
}

Scene* Scenes::ForNewObjects() {
    return active ? active.get() : &Persistent();
}

std::string_view Scenes::ActiveName() {
    return active ? std::string_view(active->name) : std::string_view();
}

std::vector<Scene*> Scenes::Loaded() {
    std::vector<Scene*> loaded{&Persistent()};
    if (active) loaded.push_back(active.get());
    return loaded;
}

std::shared_ptr<SceneLoad> Scenes::Load(const std::string& name, bool allowActivation) {
    auto load = std::make_shared<SceneLoad>();
    load->name = name;
    load->isAllowed = allowActivation;
    coming.push_back({load, std::make_unique<SceneFile>("scenes/" + name)});
    return load;
}

const std::string& Scenes::Failure() {
    return failure;
}

/// Piece by piece, so that frames go on.
void Scenes::BuildComing() {
    if (coming.empty() || coming.front().isBuilt) return;
    Coming& next = coming.front();
    // Before the first scene nothing moves that could stand still.
    next.isBuilt =
        next.file->BuildSome(active ? Pace::SecondsToSpare() : std::numeric_limits<double>::infinity());
    next.load->progress = LoadedProgress * next.file->Progress();
}

void Scenes::TakeOver() {
    if (coming.empty() || !coming.front().isBuilt) return;
    const auto load = coming.front().load;
    SceneFile& file = *coming.front().file;
    load->progress = LoadedProgress;
    if (failure.empty()) failure = file.Failure();
    if (!std::exchange(load->isLoaded, true)) load->OnLoaded(file.Roots());
    if (!load->isAllowed) return;

    const auto finished = std::move(coming.front().file);
    coming.erase(coming.begin());
    // What was destroyed may still ask for its scene until the end of the frame.
    static std::unique_ptr<Scene> previous;
    if (active) Lifecycle::Unload(*active);
    previous = std::exchange(active, std::make_unique<Scene>());
    active->name = load->name;
    Lifecycle::Enter(finished->TakeRoots(), *active, Persistent());

    load->progress = 1;
    load->isDone = true;
    Guarded("Scenes::SceneChanged", [] { SceneChanged(); });
    load->OnDone();
}

void Scenes::UnloadAll() {
    coming.clear();
    // What the last calls of persistent objects make belongs to them.
    const std::unique_ptr<Scene> last = std::move(active);
    if (last) Lifecycle::Unload(*last);
    Lifecycle::Unload(Persistent());
}

SceneObject* Scenes::FindObject(std::string_view nameOrPath) {
    const auto findBelow = [&](auto&& self, SceneObject& object) -> SceneObject* {
        if (object.IsDoomed() || !object.IsActive()) return nullptr;
        if (object.name == nameOrPath) return &object;
        if (nameOrPath.starts_with(object.name + "/"))
            if (SceneObject* found = object.Child(nameOrPath.substr(object.name.size() + 1)))
                if (found->IsActiveInHierarchy()) return found;
        for (SceneObject* child : object.Children())
            if (SceneObject* found = self(self, *child)) return found;
        return nullptr;
    };
    for (Scene* scene : Loaded())
        for (SceneObject* root : scene->Roots())
            if (SceneObject* found = findBelow(findBelow, *root)) return found;
    return nullptr;
}

const AtStep Scenes::registered[] = {{Step::SceneChange, &Scenes::TakeOver},
                                     {Step::Building, &Scenes::BuildComing}};

}
