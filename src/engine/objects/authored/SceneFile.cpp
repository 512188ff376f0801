#include "engine/objects/authored/SceneFile.h"

#include <atomic>
#include <chrono>
#include <set>

#include "engine/log/Log.h"
#include "engine/objects/authored/ObjectReader.h"
#include "engine/objects/authored/Preparation.h"
#include "engine/objects/Builder.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Threads.h"

namespace engine {

struct SceneFile::State {
    explicit State(std::string path) : file(std::move(path) + ".json"), reader(file, errors) {}

    std::string file;
    AuthoringErrors errors;

    // Made by the other thread, read once `isParsed` is set.
    std::atomic<bool> isParsed = false;
    std::optional<Json> json;
    AuthoringErrors parsingErrors;

    ObjectReader reader;
    std::vector<SceneObject*> roots;
    std::size_t built = 0;
    bool isComplete = false;
    /// Of the next root.
    Preparation preparation;
    bool areNeedsKnown = false;

    void Parse() {
        json = ReadAuthoredFile(file, parsingErrors);
        isParsed = true;
    }

    const Json::Items* Children() const {
        const Json* children = json ? json->Find("children") : nullptr;
        return children && children->IsList() ? &children->AsList() : nullptr;
    }

    void BuildNext() {
        const auto* children = Children();
        if (!children || built == children->size()) return Finish();
        roots.push_back(&reader.Build((*children)[built++]));
        areNeedsKnown = false;
    }

    /// Less than `BuildNext`: what the next root needs is loaded first, file by file.
    void BuildSome() {
        const auto* children = Children();
        if (!std::exchange(areNeedsKnown, true) && children && built < children->size())
            preparation.AddNeeds((*children)[built]);
        if (!preparation.LoadNext()) BuildNext();
    }

    void Finish() {
        errors.insert(errors.begin(), parsingErrors.begin(), parsingErrors.end());
        if (json && !Children())
            errors.push_back("assets/" + file + ": a scene lists its objects as \"children\"");
        reader.PointReferences(roots);
        isComplete = true;
    }
};

SceneFile::SceneFile(std::string path) : state(std::make_shared<State>(std::move(path))) {
    RunInBackground([state = state] { state->Parse(); });
}

SceneFile::~SceneFile() = default;

bool SceneFile::BuildSome(double seconds) {
    if (state->isComplete) return true;
    if (!state->isParsed) return false;
    const auto start = std::chrono::steady_clock::now();
    do state->BuildSome();
    while (!state->isComplete &&
           std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() < seconds);
    if (state->isComplete) LogFaults(state->errors);
    return state->isComplete;
}

std::string SceneFile::Failure() const {
    return state->isComplete && !state->Children() ? state->errors.front() : "";
}

float SceneFile::Progress() const {
    const auto* children = state->isParsed ? state->Children() : nullptr;
    if (!children || children->empty()) return 0;
    return static_cast<float>(state->built) / static_cast<float>(children->size());
}

std::span<SceneObject* const> SceneFile::Roots() const {
    return state->roots;
}

std::vector<SceneObject*> SceneFile::TakeRoots() {
    return std::exchange(state->roots, {});
}

std::vector<std::string> SceneFile::Check(const std::string& path) {
    State state(path);
    state.Parse();
    while (!state.isComplete) state.BuildNext();
    return state.errors;
}

namespace {

std::map<std::string, SceneObject*>& LoadedTemplates() {
    static std::map<std::string, SceneObject*> templates;
    return templates;
}

std::set<std::string> templatesUnderWay;

}

SceneObject* Templates::TryLoad(const std::string& path, std::vector<std::string>& errors) {
    const auto found = LoadedTemplates().find(path);
    if (found != LoadedTemplates().end()) return found->second;

    const std::string file = "templates/" + path + ".json";
    if (!templatesUnderWay.insert(path).second) {
        errors.push_back("assets/" + file + ": this template contains itself");
        return nullptr;
    }
    SceneObject* root = nullptr;
    if (const auto json = ReadAuthoredFile(file, errors)) {
        ObjectReader reader(file, errors);
        root = &reader.Build(*json);
        reader.PointReferences({&root, 1});
        LoadedTemplates().emplace(path, root);
    }
    templatesUnderWay.erase(path);
    return root;
}

bool Templates::IsLoaded(const std::string& path) {
    return LoadedTemplates().contains(path);
}

SceneObject& Templates::Load(const std::string& path) {
    std::vector<std::string> errors;
    SceneObject* root = TryLoad(path, errors);
    LogFaults(errors);
    if (root) return *root;
    return *LoadedTemplates().emplace(path, &Builder::New("missing " + path)).first->second;
}

bool PointToTemplate(const FieldType& type, void* value, const std::string& path) {
    std::vector<std::string> errors;
    SceneObject* root = Templates::TryLoad(path, errors);
    LogFaults(errors);
    return root && PointTo(type, value, *root, {});
}

}
