#include "engine/animation/AnimationReader.h"

#include <algorithm>

#include "engine/animation/AnimationParts.h"
#include "engine/animation/KeyReader.h"
#include "engine/drawing/Sprite.h"

namespace engine {

namespace {

constexpr float UnitsPerPixel = 1 / Sprite::PixelsPerUnit;

}

AnimationReader::AnimationReader(const SkeletonData& rig, AuthoringErrors& errors)
    : rig(rig), errors(errors), strengths(rig.bones.size(), 1.0f) {}

void AnimationReader::Add(const std::string& path) {
    const std::string name = "rigs/" + path + ".json";
    if (auto json = ReadAuthoredFile(name, errors)) Add(name, std::move(*json));
}

void AnimationReader::Add(const std::string& fileName, Json json) {
    file = fileName;
    files.push_back(std::make_unique<Json>(std::move(json)));
    try {
        for (const auto& [section, content] : files.back()->AsObject()) {
            if (section != "moves" && section != "animations") {
                Report(content.line, "there is no section \"" + section + "\"");
                continue;
            }
            for (const auto& [name, body] : content.AsObject())
                (section == "moves" ? moves : animations)[name] = {file, &body};
        }
    } catch (const JsonError& error) {
        Report(error.line, error.reason);
    }
}

void AnimationReader::Vary(std::string_view bone, float strength) {
    for (const Match& match : FindAll(rig.bones, bone))
        strengths[static_cast<std::size_t>(match.index)] = strength;
}

std::vector<std::shared_ptr<const Animation>> AnimationReader::ReadAll() {
    std::vector<std::shared_ptr<const Animation>> all;
    for (const auto& [name, source] : animations) {
        auto animation = std::make_shared<Animation>(Read(name));
        for (auto& keys : animation->bones) {
            const float strength = strengths[static_cast<std::size_t>(keys.bone)];
            for (auto& key : keys.move.keys) key.value *= strength;
            for (auto& key : keys.degrees.keys) key.value *= strength;
            for (auto& key : keys.scale.keys) key.value = vec2(1) + (key.value - vec2(1)) * strength;
        }
        all.push_back(std::move(animation));
    }
    return all;
}

std::string AnimationReader::WhereIs(std::string_view animation) const {
    const auto found = animations.find(animation);
    if (found == animations.end()) return "";
    return "assets/" + found->second.file + ":" + std::to_string(found->second.json->line) + ": ";
}

const Animation& AnimationReader::Read(const std::string& name) {
    if (const auto known = done.find(name); known != done.end()) return known->second;
    underWay.push_back(name);
    Animation animation;
    const Source& source = animations.at(name);
    try {
        animation = ReadBody(source);
    } catch (const JsonError& error) {
        file = source.file;
        Report(error.line, "in \"" + name + "\": " + error.reason);
    }
    underWay.pop_back();
    animation.name = name;
    return done[name] = std::move(animation);
}

Animation AnimationReader::ReadBody(const Source& source) {
    const auto original = [&](const Json& name) -> const Animation& {
        if (!animations.contains(name.AsText()))
            throw JsonError("there is no animation \"" + name.AsText() + "\"", name.line);
        if (std::find(underWay.begin(), underWay.end(), name.AsText()) != underWay.end())
            throw JsonError("\"" + name.AsText() + "\" is made from this one", name.line);
        return Read(name.AsText());
    };

    Animation basis, own;
    if (const Json* like = source.json->Find("like")) basis = original(*like);
    if (const Json* mirror = source.json->Find("mirror")) basis = Mirrored(original(*mirror), rig);
    if (const Json* with = source.json->Find("with")) ReadLater(own, source, *with);
    file = source.file;
    Animation written;
    for (const auto& [key, value] : source.json->AsObject()) {
        if (key == "like" || key == "mirror" || key == "with") continue;
        if (key == "length") {
            own.length = static_cast<float>(value.AsNumber());
        } else if (key == "events") {
            ReadEvents(written, value);
        } else if (key == "order") {
            ReadOrder(written, value);
        } else {
            ReadTarget(written, key, value);
        }
    }
    AddLater(own, written, 0);
    SortKeys(own);
    TakeOver(basis, own);
    if (own.length > 0) basis.length = own.length;
    if (basis.length == 0) basis.length = LastKeyOf(basis);
    return basis;
}

void AnimationReader::ReadLater(Animation& into, const Source& source, const Json& with) {
    for (const auto& [name, times] : with.AsObject()) {
        const auto move = moves.find(name);
        if (move == moves.end()) throw JsonError("there is no move \"" + name + "\"", times.line);
        Animation part;
        try {
            part = ReadBody(move->second);
        } catch (const JsonError& error) {
            file = move->second.file;
            Report(error.line, "in the move \"" + name + "\": " + error.reason);
        }
        const Json::Items single{times};
        for (const Json& time : times.IsList() ? times.AsList() : single)
            AddLater(into, part, static_cast<float>(time.AsNumber()));
    }
    file = source.file;
}

template <class List>
std::vector<AnimationReader::Match> AnimationReader::FindAll(const List& list, std::string_view pattern) {
    const auto star = pattern.find('*');
    std::vector<Match> matches;
    for (std::size_t i = 0; i < list.size(); ++i) {
        const std::string_view name = list[i].name;
        const int index = static_cast<int>(i);
        if (star == pattern.npos) {
            if (name == pattern) matches.push_back({index, false});
        } else if (name.starts_with(pattern.substr(0, star)) && name.ends_with(pattern.substr(star + 1))) {
            const auto middle = name.substr(star, name.size() + 1 - pattern.size());
            if (middle == "left" || middle == "right") matches.push_back({index, middle == "right"});
        }
    }
    return matches;
}

void AnimationReader::ReadTarget(Animation& into, const std::string& name, const Json& channels) {
    if (FindAll(rig.bones, name).empty() && FindAll(rig.slots, name).empty()) {
        Report(channels.line, "there is no bone or slot \"" + name + "\"");
        return;
    }
    for (const auto& [channel, keys] : channels.AsObject())
        if (!ReadBoneChannel(into, name, channel, keys) && !ReadSlotChannel(into, name, channel, keys))
            Report(keys.line,
                   "\"" + name + "\" has nothing called \"" + channel + "\" that could be animated");
}

bool AnimationReader::ReadBoneChannel(Animation& into, std::string_view name, const std::string& channel,
                                      const Json& keys) {
    const auto bones = FindAll(rig.bones, name);
    if (bones.empty()) return false;
    Animation::BoneKeys read{0, {}, {}, {}};
    if (channel == "move") {
        read.move = ReadMoves(keys, UnitsPerPixel);
    } else if (channel == "rotate") {
        read.degrees = ReadTurns(keys);
    } else if (channel == "scale") {
        read.scale = ReadScales(keys);
    } else if (channel == "squash") {
        read.scale = ReadSquashes(keys);
    } else {
        return false;
    }
    for (const Match& match : bones) {
        Animation::BoneKeys own = read;
        if (match.isMirrored) MirrorKeys(own);
        Animation::BoneKeys& target = KeysOfBone(into, match.index);
        if (!own.move.IsEmpty()) target.move = std::move(own.move);
        if (!own.scale.IsEmpty()) target.scale = std::move(own.scale);
        if (!own.degrees.IsEmpty()) target.degrees = std::move(own.degrees);
    }
    return true;
}

bool AnimationReader::ReadSlotChannel(Animation& into, std::string_view name, const std::string& channel,
                                      const Json& keys) {
    const auto slots = FindAll(rig.slots, name);
    if (slots.empty() || (channel != "color" && channel != "show")) return false;
    Animation::SlotKeys read{0, {}, {}};
    if (channel == "color") {
        read.color = ReadColors(keys);
    } else {
        read.attachment = ReadSteps<int>(keys, [&](const Json& shown) {
            if (shown.AsText().empty()) return -1;
            const int number = rig.FindAttachmentName(shown.AsText());
            if (number < 0) Report(shown.line, "no slot can show \"" + shown.AsText() + "\"");
            return number;
        });
    }
    for (const Match& match : slots) {
        Animation::SlotKeys& target = KeysOfSlot(into, match.index);
        if (!read.color.IsEmpty()) target.color = read.color;
        if (!read.attachment.IsEmpty()) target.attachment = read.attachment;
    }
    return true;
}

void AnimationReader::ReadEvents(Animation& into, const Json& keys) {
    for (const Json& row : keys.AsList()) {
        const float time = ReadKeyTime(row);
        if (row.AsList().size() != 2) throw JsonError("an event has a time and a name", row.line);
        into.events.push_back({time, row.AsList()[1].AsText()});
    }
}

void AnimationReader::ReadOrder(Animation& into, const Json& keys) {
    for (const Json& row : keys.AsList()) {
        const float time = ReadKeyTime(row);
        DrawOrder order;
        for (std::size_t i = 0; i < rig.slots.size(); ++i) order.push_back(static_cast<std::uint8_t>(i));
        if (row.AsList().size() > 1) {
            for (const auto& [name, below] : row.AsList()[1].AsObject()) {
                const int under = rig.FindSlot(below.AsText());
                const auto moved = FindAll(rig.slots, name);
                if (under < 0 || moved.empty()) {
                    Report(below.line, "there is no slot \"" + (under < 0 ? below.AsText() : name) + "\"");
                    continue;
                }
                for (const Match& slot : moved) {
                    if (slot.index == under) continue;
                    std::erase(order, static_cast<std::uint8_t>(slot.index));
                    order.insert(std::find(order.begin(), order.end(), static_cast<std::uint8_t>(under)) + 1,
                                 static_cast<std::uint8_t>(slot.index));
                }
            }
        }
        into.order.keys.push_back({time, std::move(order)});
    }
}

void AnimationReader::Report(int line, const std::string& fault) {
    errors.push_back("assets/" + file + ":" + std::to_string(line) + ": " + fault);
}

}
