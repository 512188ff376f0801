// Loads every authored file and tells each unknown key, missing reference and missing animation with its file
// and line.
#include <filesystem>
#include <iostream>
#include <set>

#include "Animations.h"
#include "Club.h"
#include "engine/animation/AnimationCheck.h"
#include "engine/drawing/Material.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/objects/authored/ContentCheck.h"
#include "engine/objects/authored/DataAsset.h"
#include "engine/objects/authored/SceneFile.h"
#include "engine/objects/Scenes.h"
#include "House.h"

namespace {

using Faults = std::vector<std::string>;
namespace fs = std::filesystem;

/// Paths below a folder of `assets`, without ".json", by name.
std::vector<std::string> FilesIn(const std::string& folder) {
    const fs::path top = engine::AssetsFolder() / folder;
    std::vector<std::string> paths;
    if (!fs::exists(top)) return paths;
    for (const auto& entry : fs::recursive_directory_iterator(top))
        if (entry.path().extension() == ".json")
            paths.push_back(entry.path().lexically_relative(top).replace_extension().generic_string());
    std::sort(paths.begin(), paths.end());
    return paths;
}

void Add(Faults& all, const Faults& more) {
    all.insert(all.end(), more.begin(), more.end());
}

Faults CheckMaterials() {
    Faults faults;
    for (const std::string& path : FilesIn("materials")) {
        std::string fault;
        if (!engine::Assets::TryLoad(engine::TypeName<engine::Material>(), path, fault))
            faults.push_back(fault);
    }
    return faults;
}

/// What the components of a tree miss, with their place in it.
Faults CheckContent(const engine::SceneObject& tree, const std::string& file) {
    Faults faults;
    for (auto* component : tree.FindAllInChildren<engine::Component>(true)) {
        Faults found;
        if (auto* check = dynamic_cast<engine::ContentCheck*>(component)) check->FindFaults(found);
        FindClubFaults(*component, found);
        FindUnknownAnimations(*component, found);
        for (const std::string& fault : found)
            faults.push_back(file + ".json: " + component->Object().Path() + ": " + fault);
    }
    return faults;
}

Faults CheckTemplate(const std::string& path) {
    Faults faults;
    const engine::SceneObject* const tree = engine::Templates::TryLoad(path, faults);
    if (tree) Add(faults, CheckContent(*tree, "templates/" + path));
    return faults;
}

Faults CheckScene(const std::string& path) {
    Faults faults = engine::SceneFile::Check(path);
    engine::SceneFile file(path);
    while (!file.BuildSome(1)) {
    }
    for (const engine::SceneObject* root : file.TakeRoots()) Add(faults, CheckContent(*root, path));
    return faults;
}

/// Each is named somewhere in an authored file.
Faults CheckSounds() {
    std::set<std::string> unused;
    const fs::path sounds = engine::ContentFolder() / "sounds";
    for (const auto& entry : fs::recursive_directory_iterator(sounds))
        if (entry.is_regular_file() && entry.path().has_extension())
            unused.insert(entry.path().lexically_relative(sounds).replace_extension().generic_string());
    for (const std::string& path : FilesIn("")) {
        const auto text = engine::Files::Read(engine::AssetsFolder() / (path + ".json"));
        std::erase_if(unused, [&](const std::string& sound) {
            return text && text->find('"' + sound + '"') != std::string::npos;
        });
    }
    Faults faults;
    for (const std::string& sound : unused) faults.push_back("sounds/" + sound + ": nothing plays it");
    return faults;
}

}

int main() {
    Faults faults = engine::CheckAnimationAssets();
    Add(faults, CheckMaterials());
    for (const std::string& path : FilesIn("templates")) Add(faults, CheckTemplate(path));
    for (const std::string& path : FilesIn("data")) Add(faults, engine::CheckDataAsset(path));
    for (const std::string& path : FilesIn("scenes")) Add(faults, CheckScene("scenes/" + path));

    Add(faults, CheckHouse());
    Add(faults, CheckSounds());
    Add(faults, CheckClubCode());

    // A template that others use reports its faults to each of them.
    std::sort(faults.begin(), faults.end());
    faults.erase(std::unique(faults.begin(), faults.end()), faults.end());
    for (const std::string& fault : faults) std::cerr << fault << '\n';
    return faults.empty() ? 0 : 1;
}
