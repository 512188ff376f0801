#pragma once
#include "quillory/club/popups/SubscriptionPopup.h"

namespace Quillory::Subscription::UI {
class LoadingIndicatorController;
}

namespace Quillory::Subscription::Popups {

/// Shows that the club waits for a server, and keeps all fingers off meanwhile. Whoever opens it disables it,
/// whatever comes of the wait. When nothing comes of it, it goes by itself.
class LoadingPopup : public SubscriptionPopup {
public:
    static void Open();
    /// Goes when the test says so or after so many seconds.
    static void Open(std::function<bool()> isLoaded, float maxLoadTime);
    /// Something has come, and the time begins anew.
    static void GoOn();
    /// The latest wait has taken too long.
    static bool HasGivenUp() { return hasGivenUp; }
    /// Fades out.
    static void Disable();
    static void InstantDisable();
    static bool IsOpened();

    void Show() override {}
    void Close() override { Disable(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    /// Seconds in which nothing comes.
    static constexpr float LONGEST_SILENCE = 15;

    static Ref<LoadingPopup> Current;
    static inline bool hasGivenUp = false;
    Ref<UI::LoadingIndicatorController> loadingIndicatorController;
    std::function<bool()> isLoaded;
    float maxLoadTime = LONGEST_SILENCE;
    float loadTime = 0;
};

}
