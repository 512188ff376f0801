#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Roster.h"
#include "engine/authored/Fields.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

const Registered<Animator> registered{"Animator"};
constexpr double Tolerance = 1e-6;

Roster<Animator>& Running() {
    static auto* roster = new Roster<Animator>;
    return *roster;
}

}

struct AnimatorSteps {
    static void Advance() {
        Running().ForEach([](Animator& animator) { animator.Advance(Time::Delta() * animator.speed); });
    }
    static void PoseStale() {
        Running().ForEach([](Animator& animator) {
            if (animator.isPoseStale) animator.Pose();
        });
    }
};

namespace {
const AtStep advance{Step::Animators, &AnimatorSteps::Advance};
const AtStep poseStale{Step::LatePoses, &AnimatorSteps::PoseStale};
}

void Animator::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("clips", clips);
    field("speed", speed);
}

void Animator::OnWake() {
    TakeClips();
}

void Animator::OnEnable() {
    Running().Join(*this);
    isPoseStale = true;
}

void Animator::OnDisable() {
    Running().Leave(*this);
}

void Animator::TakeClips() {
    if (taken == clips.Shared()) return;
    taken = clips.Shared();
    layers.clear();
    targets.clear();
    if (!taken) return;
    for (const std::string& path : taken->targets) {
        SceneObject* object = path.empty() ? &Object() : Object().Child(path);
        if (!object)
            Log::Error(Object().Path() + ": the clips \"" + taken->AssetPath() + "\" animate \"" + path +
                       "\", which is not there");
        targets.emplace_back(object);
    }
    layers.resize(taken->layers.size());
    for (std::size_t i = 0; i < layers.size(); ++i)
        layers[i].now.clip = taken->FindClip(static_cast<int>(i), taken->layers[i].start);
}

// --- states --------------------------------------------------------------------------------------

bool Animator::Play(std::string_view state, int layer, float share) {
    TakeClips();
    const Clip* clip = taken ? taken->FindClip(layer, state) : nullptr;
    const bool isThere =
        layer >= 0 && static_cast<std::size_t>(layer) < layers.size() && (clip || state == EmptyState);
    if (!isThere) {
        Log::Error(Object().Path() + ": layer " + std::to_string(layer) + " has no state \"" +
                   std::string(state) + "\"");
        return false;
    }
    Enter(layer, clip, clip ? double{share} * clip->length : 0);
    return true;
}

void Animator::Enter(int number, const Clip* clip, double time) {
    Layer& layer = layers[static_cast<std::size_t>(number)];
    const int changes = layer.changes + 1;
    layer = {{clip, time}, {}, 0, 0, changes};
    isPoseStale = true;
}

bool Animator::CrossFade(std::string_view state, float share) {
    TakeClips();
    for (std::size_t i = 0; i < layers.size(); ++i) {
        const Clip* clip = taken->FindClip(static_cast<int>(i), state);
        if (!clip) continue;
        const Playing before = layers[i].now;
        Enter(static_cast<int>(i), clip, 0);
        layers[i].before = before;
        layers[i].fadeLength = double{share} * (before.clip ? before.clip->length : clip->length);
        return true;
    }
    Log::Error(Object().Path() + ": no layer has a state \"" + std::string(state) + "\"");
    return false;
}

void Animator::SetBool(std::string_view name, bool value) {
    TakeClips();
    bool isKnown = false;
    for (const ClipSet::Switch& known : taken ? taken->switches : std::vector<ClipSet::Switch>()) {
        if (known.name != name) continue;
        isKnown = true;
        const std::string_view state = value ? known.on : known.off;
        const std::string_view wanted = state.empty() ? EmptyState : state;
        if (CurrentState(known.layer) != wanted) Play(wanted, known.layer);
    }
    if (!isKnown) Log::Error(Object().Path() + ": the animator has no switch \"" + std::string(name) + "\"");
}

std::string_view Animator::CurrentState(int layer) const {
    const bool isThere = layer >= 0 && static_cast<std::size_t>(layer) < layers.size();
    const Clip* clip = isThere ? layers[static_cast<std::size_t>(layer)].now.clip : nullptr;
    return clip ? std::string_view(clip->name) : EmptyState;
}

float Animator::CurrentLength(int layer) const {
    const Clip* clip = taken ? taken->FindClip(layer, CurrentState(layer)) : nullptr;
    return clip ? clip->length : 0;
}

float Animator::CurrentShare(int layer) const {
    const float length = CurrentLength(layer);
    return length > 0 ? static_cast<float>(layers[static_cast<std::size_t>(layer)].now.time) / length : 0;
}

float Animator::Length(std::string_view name) const {
    if (!clips) return 0;
    for (const ClipSet::Layer& layer : clips->layers)
        for (const Clip& clip : layer.clips)
            if (clip.name == name) return clip.length;
    return 0;
}

// --- time ----------------------------------------------------------------------------------------

void Animator::Advance(float seconds) {
    TakeClips();
    // Most toys of a house wait for a finger.
    const auto isAtRest = [](const Layer& layer) {
        return !layer.now.clip && layer.faded >= layer.fadeLength;
    };
    if (!isPoseStale && std::ranges::all_of(layers, isAtRest)) return;
    const auto kept = taken;  // a call may exchange the clips
    for (std::size_t i = 0; i < layers.size(); ++i) AdvanceLayer(i, seconds);
    Pose();
}

void Animator::AdvanceLayer(std::size_t number, double seconds) {
    Layer& layer = layers[number];
    layer.faded += seconds;
    layer.before.time += seconds;
    if (!layer.now.clip || seconds <= 0) return;

    const Clip& clip = *layer.now.clip;
    const double length = clip.length;
    const int changes = layer.changes;
    double from = layer.now.time;
    const double to = from + seconds;
    layer.now.time = to;
    const auto isReplaced = [&] { return number >= layers.size() || layers[number].changes != changes; };
    // Calls are counted within each loop; they may play something else, which ends this.
    while (!isReplaced() && from < to) {
        const double loop =
            clip.isLooping && length > 0 ? std::floor((from + Tolerance) / length) * length : 0;
        const double end = loop + length;
        const bool reachesEnd = from < end - Tolerance && to + Tolerance >= end;
        CallBetween(number, from - loop, std::min(to, end) - loop, reachesEnd);
        if (!clip.isLooping || !reachesEnd || length <= 0) return;
        from = end;
    }
}

void Animator::CallBetween(std::size_t number, double from, double to, bool withEnd) {
    const int changes = layers[number].changes;
    const std::shared_ptr<const ClipSet> kept = taken;
    for (const Clip::Call& call : layers[number].now.clip->calls) {
        if (call.time < from - Tolerance ||
            (call.time >= to - Tolerance && !(withEnd && call.time <= to + Tolerance)))
            continue;
        Guarded("Animator", [&] {
            if (!Object().Call(call.operation, call.argument))
                Log::Error(Object().Path() + ": nothing here can be asked to " + call.operation);
        });
        if (number >= layers.size() || layers[number].changes != changes) return;
    }
}

float Animator::Playing::ClipTime() const {
    if (!clip || clip->length <= 0) return 0;
    if (!clip->isLooping) return static_cast<float>(std::min(time, double{clip->length}));
    return static_cast<float>(std::fmod(time, double{clip->length}));
}

// --- pose ----------------------------------------------------------------------------------------

void Animator::Pose() {
    isPoseStale = false;
    // What is switched on by a pose may ask for the next one at once.
    std::vector<ClipPose> poses = std::exchange(sparePoses, {});
    poses.assign(targets.size(), {});
    const auto add = [](std::vector<ClipPose>& to, const Playing& playing) {
        if (!playing.clip) return;
        for (const ClipPart& part : playing.clip->parts)
            to[static_cast<std::size_t>(part.target)].Add(part, playing.ClipTime());
    };
    for (const Layer& layer : layers) {
        const bool isFading = layer.faded < layer.fadeLength;
        std::vector<ClipPose> before = isFading ? poses : std::vector<ClipPose>();
        add(poses, layer.now);
        if (!isFading) continue;
        add(before, layer.before);
        for (std::size_t i = 0; i < poses.size(); ++i)
            poses[i].BlendFrom(before[i], static_cast<float>(layer.faded / layer.fadeLength));
    }
    // Switching an object on or off may bring new clips.
    for (std::size_t i = 0; i < std::min(targets.size(), poses.size()); ++i) targets[i].Apply(poses[i]);
    sparePoses = std::move(poses);
}

}
