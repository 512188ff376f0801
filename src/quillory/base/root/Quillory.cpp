#include "quillory/base/root/Quillory.h"

#include "engine/settings/Platform.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/ads/AdsPerMinuteTracker.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/frame_rate/FPSTrackerController.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

namespace {

constexpr std::string_view AD_OVERLAY_NAME = "AdOverlay";

const engine::Registered<Quillory> registered{"Quillory"};

}

Ref<Quillory> Quillory::instance;
Ref<engine::SceneObject> Quillory::adOverlay;

void Quillory::OnWake() {
    if (instance) return Object().DestroyNow();
    adOverlay = Object().Child(AD_OVERLAY_NAME);
    SetOverlay(false);
    instance = this;
    Object().SetParent(nullptr);
    Object().SetPersistent();
    Init();
}

void Quillory::Init() {
    QuilLogger::Log("Bundle ID: " + SystemUtils::GetBundleID() +
                    ", platform: " + std::string(engine::Platform::Name) + ", package version: 2021-02-25");
    SavedData::Init(false);
    AppConfig::Init();
    ABTesting::Init();
    AdServices::Init();
    AdsPerMinuteTracker::Init();
    FPSTrackerController::Init();
    SDKDebug::InitDebugService(SDKDebug::ServiceName::StatsTracker);
}

void Quillory::OnUpdate() {
    SavedData::Update();
    AppConfig::Update();
    AdServices::Update();
    AdsPerMinuteTracker::Update();
    FPSTrackerController::Update();
    SetOverlay(AdServices::state == AdServices::STATE_SHOWING_AD);
}

void Quillory::OnPause(bool paused) {
    AdsPerMinuteTracker::OnApplicationQuit();
    AdServices::OnApllicationPause(paused);
    if (paused) SavedData::SaveAtOnce();
}

void Quillory::OnQuit() {
    AdsPerMinuteTracker::OnApplicationQuit();
    SavedData::Save();
}

void Quillory::SetOverlay(bool active) {
    if (adOverlay && adOverlay->IsActive() != active) adOverlay->SetActive(active);
}

}
