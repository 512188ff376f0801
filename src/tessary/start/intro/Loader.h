#pragma once
#include <memory>
#include <span>

#include "tessary/Tessary.h"

namespace engine {
class AnimatedSkeleton;
class AudioClip;
class AudioSource;
class SceneLoad;
class TrackEntry;
}

namespace Tessary::Start {

class ProgressBar;

/// Loads the next scene while the mascot plays. That scene takes over when it is there, the bar is full and
/// the mascot has come to its loop.
class Loader : public Component {
public:
    // Events of the mascot's animation.
    static constexpr std::string_view SPINE_EVENT_SOUND = "sound";
    /// The bar appears.
    static constexpr std::string_view SPINE_EVENT_LOADER = "loader";

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    Routine Load();
    /// No loading screen covers the next scene, so its pictures travel while the mascot plays.
    void SendPictures(std::span<SceneObject* const> scene);
    void OnAnimationEvent(engine::TrackEntry& entry, const std::string& name);
    void OnAnimationComplete(engine::TrackEntry& entry);
    void ShowBar();
    bool IsMascotInLoop() const;

    Ref<SceneObject> progressBarHolder;
    Ref<ProgressBar> progressBar;
    /// Empty for the second scene of the game.
    std::string sceneToLoad;
    Ref<engine::AudioSource> audioPlayer;
    Asset<engine::AudioClip> intro;
    Ref<engine::AnimatedSkeleton> spine_animation;
    std::string loop_animation = "introLoop";

    std::shared_ptr<engine::SceneLoad> asyncOperation;
    /// What the bar moves towards, 0 to 1, and seconds since the scene is there.
    float progressValue = 0;
    float timer = 0;
    /// The bar has said so.
    bool scene_loaded = false;
};

}
