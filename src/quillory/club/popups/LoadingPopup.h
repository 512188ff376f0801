#pragma once
#include "quillory/club/popups/SubscriptionPopup.h"

namespace Quillory::Subscription::UI {
class LoadingIndicatorController;
}

namespace Quillory::Subscription::Popups {

/// Shows that the club waits for a server, and keeps all fingers off meanwhile. Whoever opens it disables it,
/// whatever comes of the wait.
class LoadingPopup : public SubscriptionPopup {
public:
    static void Open();
    /// Also goes by itself, when the test says so or after so many seconds.
    static void Open(std::function<bool()> isLoaded, float maxLoadTime);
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
    static void Bring();

    static Ref<LoadingPopup> Current;
    Ref<UI::LoadingIndicatorController> loadingIndicatorController;
    std::function<bool()> isLoaded;
    float maxLoadTime = std::numeric_limits<float>::max();
    float loadTime = 0;
};

}
