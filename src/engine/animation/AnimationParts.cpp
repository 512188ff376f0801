#include "engine/animation/AnimationParts.h"

#include <algorithm>

namespace engine {

namespace {

/// Calls with every list of keys of `from` and the list of `into` for the same thing.
template <class F>
void ForEachPair(Animation& into, const Animation& from, F&& call) {
    for (const auto& keys : from.bones) {
        auto& own = KeysOfBone(into, keys.bone);
        call(own.move.keys, keys.move.keys);
        call(own.scale.keys, keys.scale.keys);
        call(own.degrees.keys, keys.degrees.keys);
    }
    for (const auto& keys : from.slots) {
        auto& own = KeysOfSlot(into, keys.slot);
        call(own.color.keys, keys.color.keys);
        call(own.attachment.keys, keys.attachment.keys);
    }
    call(into.order.keys, from.order.keys);
    call(into.events, from.events);
}

std::string OtherSide(std::string name) {
    if (const auto at = name.find("left"); at != name.npos) return name.replace(at, 4, "right");
    if (const auto at = name.find("right"); at != name.npos) return name.replace(at, 5, "left");
    return name;
}

/// What has no other side is its own.
int OtherBone(const SkeletonData& rig, int bone) {
    const int other = rig.FindBone(OtherSide(rig.bones[static_cast<std::size_t>(bone)].name));
    return other < 0 ? bone : other;
}

int OtherSlot(const SkeletonData& rig, int slot) {
    const int other = rig.FindSlot(OtherSide(rig.slots[static_cast<std::size_t>(slot)].name));
    return other < 0 ? slot : other;
}

}

Animation::BoneKeys& KeysOfBone(Animation& animation, int bone) {
    for (auto& keys : animation.bones)
        if (keys.bone == bone) return keys;
    return animation.bones.emplace_back(Animation::BoneKeys{bone, {}, {}, {}});
}

Animation::SlotKeys& KeysOfSlot(Animation& animation, int slot) {
    for (auto& keys : animation.slots)
        if (keys.slot == slot) return keys;
    return animation.slots.emplace_back(Animation::SlotKeys{slot, {}, {}});
}

void AddLater(Animation& into, const Animation& part, float seconds) {
    ForEachPair(into, part, [&](auto& keys, const auto& more) {
        for (auto key : more) {
            key.time += seconds;
            keys.push_back(std::move(key));
        }
    });
}

void TakeOver(Animation& into, const Animation& other) {
    ForEachPair(into, other, [](auto& keys, const auto& instead) {
        if (!instead.empty()) keys = instead;
    });
}

void SortKeys(Animation& animation) {
    const Animation same = animation;
    ForEachPair(animation, same, [](auto& keys, const auto&) {
        std::stable_sort(keys.begin(), keys.end(),
                         [](const auto& a, const auto& b) { return a.time < b.time; });
    });
}

float LastKeyOf(const Animation& animation) {
    float last = 0;
    Animation copy = animation;
    ForEachPair(copy, animation, [&](const auto&, const auto& keys) {
        for (const auto& key : keys) last = std::max(last, key.time);
    });
    return last;
}

Animation Mirrored(const Animation& original, const SkeletonData& rig) {
    Animation mirrored = original;
    for (auto& keys : mirrored.bones) {
        keys.bone = OtherBone(rig, keys.bone);
        MirrorKeys(keys);
    }
    for (auto& keys : mirrored.slots) keys.slot = OtherSlot(rig, keys.slot);
    for (auto& key : mirrored.order.keys)
        for (std::uint8_t& slot : key.value) slot = static_cast<std::uint8_t>(OtherSlot(rig, slot));
    return mirrored;
}

void MirrorKeys(Animation::BoneKeys& keys) {
    for (auto& key : keys.move.keys) key.value.x = -key.value.x;
    for (auto& key : keys.degrees.keys) key.value = -key.value;
}

}
