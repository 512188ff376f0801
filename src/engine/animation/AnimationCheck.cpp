#include "engine/animation/AnimationCheck.h"

#include <set>

#include "engine/animation/ClipSet.h"
#include "engine/animation/RigReader.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

/// Paths below a folder of the assets, as assets are loaded by.
std::vector<std::string> AllIn(const std::string& folder) {
    const auto root = AssetsFolder() / folder;
    std::vector<std::string> paths;
    for (const auto& file : Files::List(root))
        if (file.extension() == ".json")
            paths.push_back(file.lexically_relative(root).replace_extension().generic_string());
    return paths;
}

}

AuthoringErrors CheckAnimationAssets() {
    AuthoringErrors errors;
    for (const std::string& path : AllIn("rigs")) {
        // What rigs have in common lies between them and is read with each.
        const auto json = ReadAuthoredFile("rigs/" + path + ".json", errors);
        if (json && json->Find("art")) RigReader(errors).Read(path);
    }
    for (const std::string& path : AllIn("clips")) ReadClipSet(path, errors);

    // A fault in a shared file is found by every rig that uses it.
    std::set<std::string> known;
    std::erase_if(errors, [&](const std::string& error) { return !known.insert(error).second; });
    return errors;
}

}
