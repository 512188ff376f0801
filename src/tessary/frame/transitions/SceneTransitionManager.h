#pragma once
#include "tessary/Tessary.h"

namespace engine { class CanvasGroup; }

namespace Tessary::Shared {

/// The game's scenes; a member's name is also the name of its file.
enum class Scene { TitleScreen, Dollhouse, HexGame, AvatarSelection };

/// Changes from scene to scene behind a loading screen. One lives as long as the game.
class SceneTransitionManager : public Component {
public:
    static constexpr float DEFAULT_TRANSITION_TIME = 0.5f;
    static Ref<SceneTransitionManager> Instance;

    /// Covers the screen, loads the scene and uncovers it again. Ignored while a change is under way.
    void LoadScene(Scene scene);
    bool IsTransitioning() const { return isTransitioning; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Routine Change(Scene scene);
    void Cover(float alpha);

    Ref<SceneObject> canvas;
    Ref<engine::CanvasGroup> cover;
    bool isTransitioning = false;
};

}
