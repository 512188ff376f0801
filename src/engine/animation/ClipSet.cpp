#include "engine/animation/ClipSet.h"

#include <algorithm>

#include "engine/animation/KeyReader.h"
#include "engine/authored/FieldReader.h"
#include "engine/drawing/Sprite.h"

namespace engine {

namespace {

/// Animated lengths are waited for, so none is longer.
constexpr float LongestClip = 30;

class ClipReader {
public:
    ClipReader(ClipSet& set, std::string file, AuthoringErrors& errors)
        : set(set), file(std::move(file)), errors(errors) {}

    void ReadAll(const Json& json) {
        for (const auto& [key, value] : json.AsObject()) {
            if (key == "layers") {
                for (const Json& layer : value.AsList()) ReadLayer(layer);
            } else if (key == "switches") {
                for (const auto& [name, states] : value.AsObject()) ReadSwitch(name, states);
            } else {
                Report(value.line, "a set of clips has nothing called \"" + key + "\"");
            }
        }
    }

private:
    void ReadLayer(const Json& json) {
        ClipSet::Layer& layer = set.layers.emplace_back();
        for (const auto& [key, value] : json.AsObject()) {
            if (key == "start") {
                layer.start = value.AsText();
            } else if (key == "clips") {
                for (const auto& [name, clip] : value.AsObject()) layer.clips.push_back(ReadClip(name, clip));
            } else {
                Report(value.line, "a layer has nothing called \"" + key + "\"");
            }
        }
        const int number = static_cast<int>(set.layers.size()) - 1;
        if (!layer.start.empty() && !set.FindClip(number, layer.start))
            Report(json.line, "the layer has no clip \"" + layer.start + "\" to start with");
    }

    Clip ReadClip(const std::string& name, const Json& json) {
        Clip clip;
        clip.name = name;
        float lastKey = 0;
        for (const auto& [key, value] : json.AsObject()) {
            if (key == "length") {
                clip.length = static_cast<float>(value.AsNumber());
            } else if (key == "loop") {
                clip.isLooping = value.AsBool();
            } else if (key == "calls") {
                for (const Json& row : value.AsList()) clip.calls.push_back(ReadCall(row));
            } else {
                clip.parts.push_back(ReadPart(key, value, lastKey));
            }
        }
        std::stable_sort(clip.calls.begin(), clip.calls.end(),
                         [](const Clip::Call& a, const Clip::Call& b) { return a.time < b.time; });
        if (!clip.calls.empty()) lastKey = std::max(lastKey, clip.calls.back().time);
        if (clip.length == 0) clip.length = lastKey;
        if (clip.length <= 0 || clip.length > LongestClip)
            Report(json.line, "the clip \"" + name + "\" lasts " + std::to_string(clip.length) + " s");
        if (!clip.calls.empty() && clip.calls.back().time > clip.length)
            Report(json.line,
                   "the clip \"" + name + "\" ends before its call of " + clip.calls.back().operation);
        return clip;
    }

    Clip::Call ReadCall(const Json& row) {
        const auto& values = row.AsList();
        if (values.size() != 2 && values.size() != 3)
            throw JsonError("a call has a time, the name of an operation and perhaps an argument", row.line);
        return {ReadKeyTime(row), values[1].AsText(), values.size() == 3 ? values[2].AsText() : ""};
    }

    ClipPart ReadPart(const std::string& path, const Json& json, float& lastKey) {
        ClipPart part;
        part.target = TargetNumber(path == "." ? "" : path);
        const auto noteLast = [&](const auto& keys) {
            if (!keys.keys.empty()) lastKey = std::max(lastKey, keys.keys.back().time);
        };
        for (const auto& [channel, keys] : json.AsObject()) {
            if (channel == "move") {
                noteLast(part.move = ReadMoves(keys, 1));
            } else if (channel == "rotate") {
                noteLast(part.degrees = ReadTurns(keys));
            } else if (channel == "scale") {
                noteLast(part.scale = ReadScales(keys));
            } else if (channel == "squash") {
                noteLast(part.scale = ReadSquashes(keys));
            } else if (channel == "tint") {
                noteLast(part.tint = ReadColors(keys));
            } else if (channel == "active") {
                noteLast(part.active =
                             ReadSteps<bool>(keys, [](const Json& value) { return value.AsBool(); }));
            } else if (channel == "sprite") {
                noteLast(part.sprite = ReadSteps<Asset<Sprite>>(
                             keys, [&](const Json& name) { return ReadSprite(name); }));
            } else {
                Report(keys.line,
                       "\"" + path + "\" has nothing called \"" + channel + "\" that could be animated");
            }
        }
        return part;
    }

    Asset<Sprite> ReadSprite(const Json& name) {
        std::string fault;
        if (!Assets::TryLoad(TypeName<Sprite>(), name.AsText(), fault))
            Report(name.line, "the picture \"" + name.AsText() + "\" is missing: " + fault);
        return Asset<Sprite>::Load(name.AsText());
    }

    int TargetNumber(const std::string& path) {
        const auto known = std::find(set.targets.begin(), set.targets.end(), path);
        if (known != set.targets.end()) return static_cast<int>(known - set.targets.begin());
        set.targets.push_back(path);
        return static_cast<int>(set.targets.size()) - 1;
    }

    void ReadSwitch(const std::string& name, const Json& json) {
        ClipSet::Switch read{name, 0, "", ""};
        for (const auto& [key, value] : json.AsObject()) {
            if (key == "layer") {
                read.layer = static_cast<int>(value.AsInteger());
            } else if (key == "on") {
                read.on = value.AsText();
            } else if (key == "off") {
                read.off = value.AsText();
            } else {
                Report(value.line, "a switch has nothing called \"" + key + "\"");
            }
        }
        for (const std::string& state : {read.on, read.off})
            if (!state.empty() && !set.FindClip(read.layer, state))
                Report(json.line, "the switch \"" + name + "\" leads to the clip \"" + state +
                                      "\", which its layer lacks");
        set.switches.push_back(std::move(read));
    }

    void Report(int line, const std::string& fault) {
        errors.push_back("assets/" + file + ":" + std::to_string(line) + ": " + fault);
    }

    ClipSet& set;
    std::string file;
    AuthoringErrors& errors;
};

std::shared_ptr<AssetBase> Load(const std::string& path, std::string& error) {
    AuthoringErrors errors;
    auto set = ReadClipSet(path, errors);
    if (set) {
        LogFaults(errors);
    } else {
        error = errors.front();
    }
    return set;
}

const RegisteredAsset<ClipSet> registered{&Load, [] { return std::make_shared<ClipSet>(); }};

}

const Clip* ClipSet::FindClip(int layer, std::string_view name) const {
    if (layer < 0 || static_cast<std::size_t>(layer) >= layers.size()) return nullptr;
    for (const Clip& clip : layers[static_cast<std::size_t>(layer)].clips)
        if (clip.name == name) return &clip;
    return nullptr;
}

std::shared_ptr<ClipSet> ReadClipSet(const std::string& path, std::vector<std::string>& errors) {
    const std::string file = "clips/" + path + ".json";
    const auto json = ReadAuthoredFile(file, errors);
    if (!json) return nullptr;
    auto set = std::make_shared<ClipSet>();
    try {
        ClipReader(*set, file, errors).ReadAll(*json);
    } catch (const JsonError& error) {
        errors.push_back("assets/" + file + ":" + std::to_string(error.line) + ": " + error.reason);
    }
    return set;
}

}
