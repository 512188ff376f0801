#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Keys.h"
#include "engine/authored/Asset.h"
#include "engine/maths/Maths.h"

namespace engine {

class Sprite;

/// What a clip does with one object. Places, turns, sizes and colours are changes of what was authored.
struct ClipPart {
    /// Which of `ClipSet::targets`.
    int target = 0;
    Keys<vec2> move;
    Keys<float> degrees;
    Keys<vec2> scale;
    Keys<Color> tint;
    Steps<bool> active;
    Steps<Asset<Sprite>> sprite;
};

/// A movement of an object's children. States of an animator are named after their clips.
struct Clip {
    /// An operation that one of the animator's own components takes.
    struct Call {
        float time;
        std::string operation;
        std::string argument;
    };

    std::string name;
    float length = 0;
    bool isLooping = false;
    std::vector<ClipPart> parts;
    /// Ordered by time.
    std::vector<Call> calls;
};

/// The layers, clips and switches of an animator, loaded from `assets/clips/<path>.json`, which
/// `assets/clips/README.md` describes.
class ClipSet final : public AssetBase {
public:
    struct Layer {
        /// Plays by itself; may be empty.
        std::string start;
        std::vector<Clip> clips;
    };
    /// Two states of a layer, chosen by a truth value.
    struct Switch {
        std::string name;
        int layer = 0;
        std::string on;
        std::string off;
    };

    /// Higher ones lie over lower ones.
    std::vector<Layer> layers;
    std::vector<Switch> switches;
    /// Paths from the animator's object; empty for itself.
    std::vector<std::string> targets;

    /// Nothing for an unknown name.
    const Clip* FindClip(int layer, std::string_view name) const;
};

/// Faults are told in `errors`. Nothing when the file cannot be read.
std::shared_ptr<ClipSet> ReadClipSet(const std::string& path, std::vector<std::string>& errors);

}
