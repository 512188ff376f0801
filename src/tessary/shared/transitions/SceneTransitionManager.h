#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class Image;
}

namespace Tessary::Shared {

class SceneInterlude;
class TransitionDots;
class TransitionKap;

/// The game's scenes; a member's name is also the name of its file.
enum class Scene { TitleScreen, Dollhouse, HexGame, AvatarSelection };

/// Changes from scene to scene behind a loading screen: its background covers the old scene in half a second,
/// then kap and dots appear and move while the new one loads. It uncovers the new scene once that is there
/// with its pictures and the loading screen has been fully seen, so a change takes 1.75 seconds or more. One
/// lives as long as the game.
class SceneTransitionManager : public Component {
public:
    static inline Ref<SceneTransitionManager> Instance;
    /// The loading screen has just covered the old scene, which is about to go.
    static inline Event<> SceneTransitionOutEvent;
    /// Of each fade.
    static constexpr float DEFAULT_TRANSITION_TIME = 0.5f;

    /// Switches touches off; the new scene switches them on. An advertisement may come first. Ignored while a
    /// change is under way.
    void LoadScene(Scene scene, bool tryShowAd);

    bool IsTransitioning() const { return phase != Phase::Idle; }
    /// The one that is shown or on its way.
    Scene CurrentScene() const { return currentScene; }

    /// Covers the screen and calls back when nothing else is seen any more. Ignored while a change is under
    /// way.
    void ActivateTransition(Action onTransitionOut);
    /// The same at once and without a sound.
    void ActivateQuickTransition(Action onTransitionOut);
    /// Uncovers the screen as soon as the loading screen has been fully seen, and calls back when it has
    /// gone.
    void ResumeTransition(Action onTransitionBackIn);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnDestroy() override;

private:
    enum class Phase { Idle, Covering, Covered, FullyShown };

    void LeaveScene(Scene left, bool tryShowAd);
    void LoadCurrentScene();
    void Cover(float time, Action onTransitionOut);
    void ShowForeground();
    Routine Uncover(Action onTransitionBackIn);

    void SetBackgroundAlpha(float alpha);
    void SetForegroundAlpha(float alpha);

    Ref<SceneObject> canvas;
    Asset<engine::AudioClip> transitionOutSound;
    Asset<engine::AudioClip> transitionInSound;
    Ref<engine::Image> backgroundBase;
    Ref<engine::Image> backgroundPatternOverlay;
    Ref<engine::Image> backgroundPattern;
    /// Of the two patterns, when the background is fully shown.
    float backgroundPatternAlpha = 1;
    std::vector<Ref<engine::Image>> foregroundParts;
    Ref<TransitionKap> transitionKap;
    Ref<TransitionDots> transitionDots;
    /// May be nothing.
    Ref<SceneInterlude> interlude;

    Scene currentScene = Scene::TitleScreen;
    Phase phase = Phase::Idle;
    RoutineHandle uncovering;
};

}
