#pragma once
#include <array>
#include <vector>

namespace engine {

/// What happens in a frame, in the order that everything leans on. Where the order of two subsystems matters,
/// each has a step of its own.
enum class Step {
    Window,       ///< what the platform tells of the window
    Sounds,       ///< they go on, and some end
    Messages,     ///< posted actions, finished requests, messages from native code
    SceneChange,  ///< a scene that has finished loading takes over
    Touches,      ///< the fingers of this frame are sampled
    Pointer,      ///< events of the user interface
    Motion,       ///< falling bodies move
    Contacts,     ///< overlaps of colliders: began, still
    Tweens,       ///< tweens and delayed calls, in the order in which they were started
    Updates,      ///< first-frame callbacks in order of waking, then every-frame callbacks
    Gestures,     ///< pan, pinch
    Animators,    ///< clips with their events
    Skeletons,
    Particles,
    Routines,   ///< routines and tasks that are due; conditions are tested here, once
    LatePoses,  ///< what was animated since `Skeletons` is posed with zero time
    Followers,  ///< of bones
    Trails,
    Canvases,     ///< those that follow a camera
    Notches,      ///< what keeps clear of the screen's notches and corners
    Layout,       ///< layout groups
    RectChanges,  ///< size-change events
    Hearing,      ///< where sounds and their listener are now
    Mixing,       ///< what changed goes to the thread that mixes
    Draw,         ///< cameras, canvases by sort order, immediate-mode interface
    EndOfFrame,   ///< waits for the end of the frame
    Textures,     ///< those that were destroyed are freed
    Destruction,  ///< what was marked goes
    Building,     ///< of a coming scene, in the time that is left
    Count
};

/// Makes a subsystem take part in every frame:
/// `const engine::AtStep registered{Step::Particles, &AdvanceAll};`
struct AtStep {
    AtStep(Step step, void (*run)());
};

/// Those that take part, in the order of their registration.
using RegisteredSteps = std::array<std::vector<void (*)()>, static_cast<std::size_t>(Step::Count)>;
RegisteredSteps& AllSteps();

}
