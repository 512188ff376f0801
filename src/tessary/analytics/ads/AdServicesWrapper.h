#pragma once
#include <string_view>

#include "engine/events/Callback.h"
#include "tessary/shared/objects/Singleton.h"

namespace Quillory {
struct AdLocationKeyword;
}

namespace Tessary::Analytics {

/// The game's one way to advertisements. It reports every ad that starts.
class AdServicesWrapper : public Shared::MonoSingleton<AdServicesWrapper> {
public:
    /// An ad that the child asked for, with a reward. The completion learns whether it was watched to its
    /// end. False, and a message to the child, when there is none; the completion is not called then.
    static bool PlayAdRewarded(const Quillory::AdLocationKeyword& location,
                               const engine::Callback<bool>& onAdFinished, std::string_view action,
                               std::string_view label = {});
    /// An ad between two scenes. False when there is none; the completion is not called then.
    static bool PlayAdInterstitial(const Action& onAdFinished, std::string_view action,
                                   std::string_view label);

protected:
    void OnWake() override;

private:
    void ShowInterstitial(const Action& onAdFinished);
    Routine WaitForEnd(Action onAdFinished);

    RoutineHandle cachedCoroutine;
};

}
