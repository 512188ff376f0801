#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory {

/// What a test-ad screen tells about itself.
class TestAdsReferences : public engine::Component {
public:
    Ref<engine::Label> textAdLocationName;
    Ref<engine::Label> textAdTypeName;

    void Fields(engine::FieldVisitor& field) override;
};

/// The two ways to close a test ad, for its buttons.
class TestAdsEvents : public engine::Component {
public:
    void CloseCompleted();
    void CloseNotCompleted();
};

/// Shows test ads: one screen at a time, over everything. The game goes on under it and gets no touch.
class TestAdsController : public engine::Component {
public:
    /// The first one that woke; the objects of later ones vanish.
    static Ref<TestAdsController> instance;

    void ShowAd(const std::string& ad_type, const std::string& ad_location);
    /// Does nothing without an ad: two fingers on two buttons close it once.
    void CloseAd(bool completed);
    /// Receives whether the ad was closed as watched.
    void SetCloseCallback(Callback<bool> callback) { close_callback = std::move(callback); }

    void ShowPanelAd() { showPanel = true; }
    void HidePanelAd() { showPanel = false; }
    /// A panel lies on the screen, as far as the game can tell.
    bool showPanel = false;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    void KeepTouchesFromGame();

    Ref<engine::SceneObject> test_ad_prefab;
    Ref<TestAdsReferences> testAdsReferences;
    Callback<bool> close_callback;
};

}
