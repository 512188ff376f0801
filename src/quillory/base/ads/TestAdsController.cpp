/*
 * Puts a test ad's screen over the game and reports how it was closed. `ShowAd` makes the screen
 * from the prefab and keeps its `TestAdsReferences`; while that is set, `OnUpdate` holds the
 * game's touch controls off. The buttons reach `CloseAd` through `TestAdsEvents` and the static
 * `instance`, and the result goes to `close_callback`.
 */
#include "quillory/base/ads/TestAdsController.h"

#include "engine/ui/Label.h"
#include "quillory/base/touch/TouchControls.h"

namespace Quillory {

namespace {

const engine::Registered<TestAdsReferences> references{"TestAdsReferences"};
const engine::Registered<TestAdsEvents> events{
    engine::Registered<TestAdsEvents>("TestAdsEvents")
        .Calls("CloseCompleted", &TestAdsEvents::CloseCompleted)
        .Calls("CloseNotCompleted", &TestAdsEvents::CloseNotCompleted)};
const engine::Registered<TestAdsController> controller{"TestAdsController"};

}

void TestAdsReferences::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("textAdLocationName", textAdLocationName);
    field("textAdTypeName", textAdTypeName);
}

void TestAdsEvents::CloseCompleted() {
    TestAdsController::instance->CloseAd(true);
}

void TestAdsEvents::CloseNotCompleted() {
    TestAdsController::instance->CloseAd(false);
}

Ref<TestAdsController> TestAdsController::instance;

void TestAdsController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("test_ad_prefab", test_ad_prefab);
}

void TestAdsController::OnWake() {
    if (instance) return Object().DestroyNow();
    instance = this;
}

void TestAdsController::OnUpdate() {
    if (testAdsReferences) KeepTouchesFromGame();
}

/// Every frame, since a new scene brings controls of its own.
void TestAdsController::KeepTouchesFromGame() {
    const Ref<TouchControls> controls = TouchControls::Instance;
    // Controls that are off already are left alone, so touches are cancelled only in a frame that
    // turns them off.
    if (!controls || !controls->IsEnabled()) return;
    controls->SetEnabled(false);
    controls->CancelActiveTouches();
}

void TestAdsController::ShowAd(const std::string& ad_type, const std::string& ad_location) {
    // Below this object, the screen outlives the scene.
    testAdsReferences = Instantiate(*test_ad_prefab, &Object()).Get<TestAdsReferences>();
    testAdsReferences->textAdLocationName->SetText(ad_location);
    testAdsReferences->textAdTypeName->SetText(ad_type);
}

void TestAdsController::CloseAd(bool completed) {
    if (!testAdsReferences) return;
    testAdsReferences->Object().Destroy();
    // Cleared before the callback runs: a second close then returns at the top, `OnUpdate` stops
    // turning the controls off, and a new ad shown from the callback keeps its reference.
    testAdsReferences = nullptr;
    if (TouchControls::Instance) TouchControls::Instance->SetEnabled(true);
    close_callback(completed);
}

}
