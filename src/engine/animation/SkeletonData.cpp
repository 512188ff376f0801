/*
 * Loads rigs as assets and finds their parts by name. A rig that cannot be read turns into an
 * error message, and StandIn builds a tiny rig to show instead. The lookups go through the lists
 * from the front, so the first of two equal names wins.
 */
#include "engine/animation/SkeletonData.h"

#include "engine/animation/RigReader.h"
#include "engine/drawing/Sprite.h"

namespace engine {

namespace {

// The callers' lambdas name a reference as their return type, so no string is copied for a
// comparison.
template <class List, class Name>
int IndexByName(const List& list, std::string_view name, Name nameOf) {
    for (std::size_t i = 0; i < list.size(); ++i)
        if (nameOf(list[i]) == name) return static_cast<int>(i);
    return -1;
}

std::shared_ptr<AssetBase> LoadRig(const std::string& path, std::string& error) {
    AuthoringErrors errors;
    auto rig = RigReader(errors).Read(path);
    if (rig) {
        LogFaults(errors);
    } else {
        // Needs at least one reported fault whenever no rig comes back; the first one becomes the
        // message.
        error = errors.front();
    }
    return rig;
}

/// A checkerboard that plays nothing.
std::shared_ptr<AssetBase> StandIn() {
    auto rig = std::make_shared<SkeletonData>();
    // The zeros below are indices that tie the parts together: the slot hangs on this first bone,
    // and the skin's entry belongs to that first slot.
    rig->bones.push_back({"root", -1, vec2(0), {}});
    rig->slots.push_back({"missing", 0, {{}, 0}, true});
    rig->attachmentNames.push_back("missing");
    rig->defaultSkin.Set(0, "missing", Attachment{}.Showing(Asset<Sprite>::Load("missing")));
    return rig;
}

const RegisteredAsset<SkeletonData> registered{&LoadRig, &StandIn};

}

int SkeletonData::FindBone(std::string_view name) const {
    return IndexByName(bones, name, [](const Bone& bone) -> const std::string& { return bone.name; });
}

int SkeletonData::FindSlot(std::string_view name) const {
    return IndexByName(slots, name, [](const Slot& slot) -> const std::string& { return slot.name; });
}

int SkeletonData::FindAttachmentName(std::string_view name) const {
    return IndexByName(attachmentNames, name,
                       [](const std::string& known) -> const std::string& { return known; });
}

std::shared_ptr<const Skin> SkeletonData::FindSkin(std::string_view name) const {
    // Whole names go first, so a skin that was drawn as `red/bo` wins over the combined one.
    for (const auto& skin : skins)
        if (skin->name == name) return skin;
    const auto slash = name.find('/');
    if (slash == name.npos) return nullptr;

    // Splits at the first slash; the rest may hold more, so `red/bo/hat` lays `bo/hat` over `red`.
    // An unknown coat gives nothing, while unknown things leave the plain coat.
    const auto coat = FindSkin(name.substr(0, slash));
    if (!coat) return nullptr;
    // Works on a copy, because the coat is shared. Each such call makes a new skin.
    auto dressed = std::make_shared<Skin>(*coat);
    dressed->name = name;
    if (const auto things = FindSkin(name.substr(slash + 1))) dressed->Add(*things);
    return dressed;
}

std::shared_ptr<const Animation> SkeletonData::FindAnimation(std::string_view name) const {
    for (const auto& animation : animations)
        if (animation->name == name) return animation;
    return nullptr;
}

}
