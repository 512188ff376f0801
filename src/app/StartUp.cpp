#include "app/StartUp.h"

#include "engine/objects/routines/Task.h"
#include "engine/objects/Scenes.h"
#include "quillory/ads/ironsource/IronSourceWrapper.h"
#include "quillory/ads/kidoz/KidozWrapper.h"
#include "quillory/ads/quil_ads/QuilAdsWrapper.h"
#include "quillory/ads/super_awesome/SuperAwesomeWrapper.h"
#include "quillory/analytics/attribution/SingularAdTracking.h"
#include "quillory/analytics/attribution/SingularWrapper.h"
#include "quillory/analytics/events/BasePackageConnector.h"
#include "quillory/analytics/events/DefaultEventsTracker.h"
#include "quillory/analytics/events/FPSTrackerListener.h"
#include "quillory/analytics/events/QuilPulseAdTracker.h"
#include "quillory/analytics/mobile/FirebaseAdTrackingListener.h"
#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"
#include "quillory/base/ads/TestAdsWrapper.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"
#include "quillory/base/snapshots/GameSnapshotController.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/start/BasePackageConnector.h"
#include "tessary/start/BuildScenes.h"

namespace app {

namespace {

using Hook = void (*)();

/// Before anything else.
constexpr std::initializer_list<Hook> Earliest = {
    &Quillory::SavedDataManager::GameSnapshotController::CleanUp,
    &Quillory::Subscription::AuthenticationData::Init,
};

/// The packages find each other.
constexpr std::initializer_list<Hook> BeforeSplash = {
    &Quillory::DebugConsole::RegisterLogs,
    &Quillory::Ads::QuilAdsWrapper::Register,
    &Quillory::IronSourceWrapper::Register,
    &Quillory::KidozWrapper::Register,
    &Quillory::SuperAwesomeWrapper::Register,
    &Quillory::TestAdsWrapper::Register,
    &Quillory::ISAdsQualitySdkWrapper::Init,
    &Quillory::QuilPulsePackage::BasePackageConnector::Init,
    &Quillory::QuilPulsePackage::QuilPulseAdTracker::Init,
    &Quillory::QuilPulsePackage::FPSTrackerListener::Init,
    &Quillory::SingularWrapper::AddInitEvent,
    &Quillory::SingularAdTracking::Init,
    &Quillory::FirebaseAdTrackingListener::Init,
    &Quillory::Subscription::BasePackageConnector::Init,
    &Quillory::Subscription::SubscriptionAssets::Start,
};

/// What lives as long as the game wakes in this order, each template from top to bottom, before the first
/// scene.
constexpr std::initializer_list<const char*> Services = {
    "quillory/services",  // reads the saved data
    "club/services",      // may ask for the device's id
    "quillory/test-ads",  // must be there when a configuration asks for them
    "frame/game-root",    // brings the saved data up to date and starts the game
};

/// The first scene is there.
constexpr std::initializer_list<Hook> AfterFirstScene = {
    &Quillory::MainThreadExecutor::Init,
    &Quillory::QuilPulsePackage::DefaultEventsTracker::Init,
    &Quillory::Subscription::SubscriptionRoot::Start,
};

/// In that frame the services begin their work, and all shaders are compiled. Nothing moves yet that could
/// stand still.
engine::Task<> BeginAfterFirstFrame(std::shared_ptr<engine::SceneLoad> scene) {
    co_await engine::NextFrame;
    scene->AllowActivation(true);
}

void RunAll(std::initializer_list<Hook> hooks) {
    for (const Hook hook : hooks) hook();
}

}

void StartUp::Run() {
    const engine::Ref<engine::SceneObject> firstPicture =
        engine::Instantiate(engine::Templates::Load("frame/first-picture"));
    RunAll(Earliest);
    RunAll(BeforeSplash);
    for (const char* service : Services) engine::Instantiate(engine::Templates::Load(service));
    const auto scene = engine::Scenes::Load(Tessary::Start::BuildScenes[0], false);
    scene->OnDone.Add(engine::Forever, [firstPicture] {
        firstPicture->Destroy();
        RunAll(AfterFirstScene);
    });
    BeginAfterFirstFrame(scene);
}

}
