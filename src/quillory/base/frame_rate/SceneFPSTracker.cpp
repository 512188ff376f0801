#include "quillory/base/frame_rate/SceneFPSTracker.h"

#include <algorithm>

#include "engine/authored/Fields.h"
#include "engine/objects/routines/Tween.h"
#include "engine/objects/Scenes.h"
#include "engine/text/Placeholders.h"
#include "engine/ui/Label.h"
#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/base/developers/DeveloperNews.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

namespace {

const engine::Registered<SceneFPSTracker> registered{"SceneFPSTracker"};

bool IsDefault(std::string_view location) {
    const std::size_t begin = std::min(location.find_first_not_of(" \t"), location.size());
    location = location.substr(begin, location.find_last_not_of(" \t") + 1 - begin);
    return std::ranges::equal(location, std::string_view("default"), [](char c, char lower) {
        return (c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c) == lower;
    });
}

}

Ref<SceneFPSTracker> SceneFPSTracker::instance;

void SceneFPSTracker::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("autoStart", autoStart);
    field("locationName", locationName);
}

void SceneFPSTracker::OnWake() {
    if (instance) {
        QuilLogger::LogWarning("Found another SceneFPSTracker instance, destroying this script...");
        return engine::SceneObject::Destroy(*this);
    }
    instance = this;
}

void SceneFPSTracker::OnDestroy() {
    if (instance == this) instance = nullptr;
}

void SceneFPSTracker::OnStart() {
    if (autoStart) StartMeasuring();
}

void SceneFPSTracker::StartMeasuring(float delay) {
    engine::After(this, delay, [this] { Begin(); });
}

void SceneFPSTracker::StartMeasuring(float delay, std::string location) {
    locationName = std::move(location);
    StartMeasuring(delay);
}

void SceneFPSTracker::Begin() {
    if (IsAlreadyTracked()) return QuilLogger::Log("FPS already tracked in '" + GetTrackingLocation() + "'");
    QuilLogger::Log("Started measuring FPS for '" + GetTrackingLocation() + "'");
    measuringInProgress = true;
}

void SceneFPSTracker::OnUpdate() {
    if (!measuringInProgress) return;
    if (measureTime >= DEFAULT_MEASURE_DURATION) return StopMeasuring(true);
    ++framesElapsed;
    measureTime += TimeUtils::capped_unscaled_delta_time();
}

void SceneFPSTracker::StopMeasuring(bool shouldTrack) {
    if (!measuringInProgress) return;
    if (shouldTrack && framesElapsed > 0) Report();
    measuringInProgress = false;
    framesElapsed = 0;
    measureTime = 0;
}

void SceneFPSTracker::Report() {
    const int average = engine::RoundToEven(static_cast<float>(framesElapsed) / measureTime);
    FpsTracked(average);
    if (DeveloperNews::isConsoleOpen) return Show(average);

    const std::string location = GetTrackingLocation();
    if (IsAlreadyTracked())
        return QuilLogger::Log("FPS already tracked in '" + location + "'. This should never happen.");
    QuilPulseListener::TrackLocationFPS(location, average);
    SavedData::SetInt(GetFormattedSaveKey(), 1);
    QuilLogger::Log("FPS tracked successfully for '" + location + "'");
}

void SceneFPSTracker::Show(int average) {
    if (!debugText)
        debugText = engine::Instantiate(engine::Templates::Load("quillory/frame-rate"))
                        .FindInChildren<engine::Label>(true);
    const std::string text = engine::FillIn(
        "'{0}' average FPS: {1}. Measure duration: {2}s.",
        {GetTrackingLocation(), std::to_string(average), std::to_string(int(DEFAULT_MEASURE_DURATION))});
    debugText->SetText(text);
    debugText->Object().SetActive(true);
    QuilLogger::Log(text);
    engine::After(debugText, DEFAULT_TEXT_SHOW_DURATION,
                  [label = debugText] { label->Object().SetActive(false); });
}

bool SceneFPSTracker::IsAlreadyTracked() const {
    return SavedData::HasKey(GetFormattedSaveKey());
}

std::string SceneFPSTracker::GetTrackingLocation() const {
    return IsDefault(locationName) ? std::string(engine::Scenes::ActiveName()) : locationName;
}

std::string SceneFPSTracker::GetFormattedSaveKey() const {
    return "tracked FPS_" + GetTrackingLocation();
}

}
