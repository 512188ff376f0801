#pragma once
#include "tessary/dollhouse/tutorial/TutorialControllerBase.h"
#include "tessary/shared/progress/DollhouseTutorialProgress.h"

namespace Tessary::Dollhouse {

class DollhouseCameraController;
class DollhouseCanvas;

/// Leads a new player through the house with a pointing hand: eggs, the play button, the first level, and
/// later a hint now and then. Popups and full-screen views interrupt it. What comes next is in
/// `DollhouseTutorialProgress`.
class DollhouseTutorialController : public TutorialControllerBase {
public:
    /// Once, before the house plays anything.
    void Init();
    /// New animals have hatched: passes over every step that is done.
    void TrySkipNextTutorial();
    /// Begins the next step after its own delay and so many seconds.
    void TrySetNextTutorial(float extraDelay);

    /// Taps on something in the world until it is hidden.
    void ShowHintHand(const Shared::UI::HintPosSettings& target);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    using Step = Shared::DollhouseTutorial;
    static constexpr float DELAY_BEFORE_COLLECTION_HINT = 5;

    static bool CanSkip(Step step);
    bool CanStart(Step step) const;
    /// Seconds before a step begins.
    float DelayBefore(Step step) const;
    void Prepare(Step step, float delay);
    /// Steps that run as hints come back when whatever covered the house has gone.
    void ResumeHints();
    void CancelHints();
    void Start();
    void Complete();
    void OnGoToCoreGame();

    void HintAtPlayButton();
    /// Something in the collection waits to be seen.
    Routine HintAtCollection();

    Ref<DollhouseCanvas> canvas;
    Ref<DollhouseCameraController> cameraController;
    /// The interface's.
    Ref<engine::Camera> uiCamera;
    /// The house runs without any tutorial.
    bool ignoreTutorial = false;

    /// The one before, which a hint that comes back is compared with.
    Step lastTutorial = Step::None;
    /// Waits for its beginning, or runs.
    Step currentTutorial = Step::None;
    /// Goes on while the hint is put aside.
    float tutorialDelay = 0;
    /// What was left of the wait for the hint at the collection when it was put aside.
    float optionalTutorialDelay = DELAY_BEFORE_COLLECTION_HINT;
    RoutineHandle hinting;
};

}
