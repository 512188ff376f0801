#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// Starts the base services of the packages and drives them frame by frame, each in a fixed order. The first
/// one that wakes stays for the whole run; later copies vanish while they wake.
///
/// Inside the namespace this name hides the namespace's own: include this header only where the root itself
/// is meant.
class Quillory : public engine::Component {
public:
    /// Shows the child "AdOverlay", which keeps touches off the game while an ad plays.
    static void SetOverlay(bool active);

protected:
    void OnWake() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

private:
    static void Init();

    static Ref<Quillory> instance;
    static Ref<engine::SceneObject> adOverlay;
};

}
