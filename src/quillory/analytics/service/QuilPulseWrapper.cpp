#include "quillory/analytics/service/QuilPulseWrapper.h"

#include <algorithm>
#include <cstring>

#include "engine/authored/Record.h"
#include "engine/files/Crypto.h"
#include "engine/net/Http.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/Settings.h"
#include "engine/text/Numbers.h"
#include "engine/time/Time.h"
#include "quillory/analytics/service/DefaultEvents.h"
#include "quillory/analytics/service/InstallIdentity.h"
#include "quillory/analytics/service/Logger.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/device/PlatformUtils.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/saved_data/Saved.h"
#include "quillory/base/versions/GeneratorConstants.h"

namespace Quillory::QuilPulsePackage {

namespace {

const engine::Registered<QuilPulseWrapper> registered{"QuilPulseWrapper"};

Ref<QuilPulseWrapper> instance;
std::optional<QuilPulseConfig> config;
bool initialized = false;
/// Recorded before the service was initialised.
std::vector<QuilPulseEvent> cachedEvents;
/// Real seconds from the start to the configuration.
float realtimeOffset = 0;

/// A whole number of 64 bits.
Saved<std::string> userId{std::string(QuilPulseWrapper::PSEUDO_ID_LONG_SAVE_KEY)};
Saved<double> eventsPercentage{std::string(QuilPulseWrapper::PERCENTAGE_KEY)};

std::string Line(std::string_view operation, std::string_view text) {
    return std::string("QuilPulseWrapper::").append(operation).append(" - ").append(text);
}

// --- sending -----------------------------------------------------------------------------------------------

std::string GeneratePostParam(std::span<const QuilPulseEvent> events) {
    std::string body = "{";
    if (!config->value_schema.empty())
        body += R"("value_schema": )" + engine::Json(config->value_schema).Write() + ",";
    body += R"("records": [)";
    for (const QuilPulseEvent& event : events) {
        body += &event == events.data() ? R"({"value":)" : R"(,{"value":)";
        event.AppendJson(body);
        body += '}';
    }
    return body + "]}";
}

/// Nobody waits for it, and it is never repeated.
Task<> RequestAsync(std::string body) {
    Logger::Log("QuilPulseWrapper::RequestAsync(String)\n" + body, Logger::Sent);
    const engine::HttpRequest answer =
        co_await engine::Http::Post(config->trackingEndpoint, std::move(body), "application/json",
                                    {.timeout = 60, .maximumSize = 64 << 10});
    Logger::Log("QuilPulseWrapper::RequestAsync(String) Response:\n" + std::string(answer.Text()),
                Logger::Progress);
}

struct Refusal {
    SendResult result;
    std::string reason;
};

/// Nothing when the event may be sent.
std::optional<Refusal> WhyNot(const QuilPulseEvent& event) {
    if (config->maxSessionLength < QuilPulseWrapper::RealtimeSinceStartup())
        return Refusal{SendResult::FailedSessionTooLong, "Session is too long!"};
    if (event.eventType == EventType::defaultEvent && !config->defaultEventsEnabled)
        return Refusal{SendResult::FailedEventTypeDisabled, "Default events disabled!"};
    if (event.eventType == EventType::customEvent && !config->customEventsEnabled)
        return Refusal{SendResult::FailedEventTypeDisabled, "Custom events disabled!"};

    EventConfig* eventConfig = QuilPulseWrapper::GetConfigForEvent(event.eventName);
    if (!eventConfig)
        return Refusal{SendResult::FailedEventConfigDoesNotExist, "Cannot send event!\nEvent config is null"};
    if (const auto result = eventConfig->WhyNot(QuilPulseWrapper::UserPercentage()))
        return Refusal{*result, "Cannot send event!\n" + std::string(engine::NameOf(*result))};
    if (eventConfig->mp >= 0 && event.eventParameters && std::ssize(*event.eventParameters) > eventConfig->mp)
        return Refusal{SendResult::FailedParameterCountExceeded,
                       "Cannot send event! Optional parameters count is higher than allowed!"};
    eventConfig->UpdateStats(event.realtimeSinceStartup, QuilPulseWrapper::RealtimeSinceStartup());
    return {};
}

bool CanSendEvent(const QuilPulseEvent& event) {
    const auto refusal = WhyNot(event);
    if (!refusal) return true;
    Logger::Log(Line("CanSendEvent(QuilPulseEvent)", event.eventName + ", " + refusal->reason),
                Logger::Failure);
    Logger::HeldBack("\"" + event.eventName + "\" is refused, " +
                     std::string(engine::NameOf(refusal->result)));
    event.InvokeResultAction(refusal->result);
    return false;
}

void SendEvent(QuilPulseEvent event) {
    if (!CanSendEvent(event)) return;
    InstallIdentity::PopulateEvent(event, *config);
    std::string body = GeneratePostParam({&event, 1});
    event.InvokeResultAction(SendResult::Success);
    Logger::Log(Line("SendEvent(QuilPulseEvent)", event.eventName + ", event sent."), Logger::Progress);
    RequestAsync(std::move(body));
}

/// The newest come first through the gate, so that limits refuse the oldest. All leave together, as recorded.
void TrySendCachedEvents() {
    std::vector<QuilPulseEvent> accepted;
    std::vector<QuilPulseEvent> waiting = std::exchange(cachedEvents, {});
    for (auto event = waiting.rbegin(); event != waiting.rend(); ++event) {
        if (!CanSendEvent(*event)) continue;
        InstallIdentity::PopulateEvent(*event, *config);
        accepted.push_back(std::move(*event));
    }
    std::ranges::reverse(accepted);
    Logger::Log(Line("TrySendCachedEvents()", "sending " + std::to_string(accepted.size()) + " events"),
                Logger::Progress);
    if (!accepted.empty()) RequestAsync(GeneratePostParam(accepted));
}

// --- starting ----------------------------------------------------------------------------------------------

/// For as long as it takes. What has not come after a second is named in the log.
Task<> WaitFor(bool (*hasCome)(), std::string what) {
    for (int looks = 0; !hasCome(); ++looks) {
        if (looks == 10) Logger::HeldBack("they wait for " + what);
        co_await Delay(0.1);
    }
}

/// An entry without all its limits lets nothing through.
void CheckLimits() {
    for (const auto* events : {&*config->defaultEvents, &config->customEvents})
        for (const EventConfig& event : *events)
            if (event.en && (event.mts == 0 || event.p <= 0))
                Logger::HeldBack("\"" + event.ev + "\" has " + (event.mts == 0 ? "no \"mts\"" : "no \"p\"") +
                                 " in the service's configuration");
}

void TakeFirstConfig(QuilPulseConfig loaded) {
    config = std::move(loaded);
    realtimeOffset = static_cast<float>(engine::Time::RealNow());
    config->UpdateEventThrottling();
    CheckLimits();
}

void Start() {
    Logger::Log(Line("OnConfigLoaded(QuilPulseConfig)", "Package initialized"), Logger::Progress);
    initialized = true;
    try {
        QuilPulseWrapper::onInitialized();
    } catch (const std::exception& error) {
        Logger::Log(Line("OnConfigLoaded(QuilPulseConfig)", std::string("OnLoad Exception\n") + error.what()),
                    Logger::Failure);
    }
    TrySendCachedEvents();
}

Task<> OnConfigLoaded(QuilPulseConfig loaded) {
    constexpr std::string_view operation = "OnConfigLoaded(QuilPulseConfig)";
    if (!loaded.IsUsable()) {
        Logger::HeldBack("the service's configuration has no default events or no endpoint");
        co_return Logger::Log(Line(operation, "Config is null"), Logger::Failure);
    }
    if (config)
        co_return Logger::Log(Line(operation, "Config is not null, package is already initialized!"),
                              Logger::Failure);
    TakeFirstConfig(std::move(loaded));
    try {
        co_await WaitFor([] { return ABTesting::state != ABTesting::STATE_INITIALIZING; },
                         "the app's configuration, which decides on the A/B test");
        InstallIdentity::Settle();
        co_await WaitFor(&InstallIdentity::IsInstallSourceLoaded,
                         "the phone to tell where this install came from");
        co_await WaitFor(&InstallIdentity::IsDeviceIdLoaded, "the phone to tell the device's id");
        Start();
    } catch (const std::exception& error) {
        Logger::HeldBack(error.what());
    }
}

Task<> LoadConfig(std::string url) {
    constexpr std::string_view operation = "LoadConfig(string)";
    Logger::Log(Line(operation, "Config Link\n" + url), Logger::Progress);
    const engine::HttpRequest answer =
        co_await engine::Http::Get(url, {.timeout = 60, .maximumSize = 1 << 20});
    if (!answer.HasSucceeded()) {
        Logger::HeldBack("the service's configuration could not be downloaded, " + answer.Error());
        co_return Logger::Log(Line(operation, "Could not download config\n" + std::string(answer.Text())),
                              Logger::Failure);
    }
    try {
        OnConfigLoaded(engine::ReadRecord<QuilPulseConfig>(answer.Text()));
        DefaultEvents::TrackQuilpulseConfigLoaded(url, static_cast<int>(realtimeOffset * 1000));
    } catch (const engine::JsonError& error) {
        Logger::HeldBack(std::string("the service's configuration cannot be read, ") + error.what());
        Logger::Log(Line(operation, error.what()), Logger::Failure);
    }
}

}

void QuilPulseWrapper::OnWake() {
    if (instance) return engine::SceneObject::Destroy(*this);
    instance = this;
    if (!SystemUtils::IsBundleIdValid()) {
        Logger::HeldBack("the app runs as " + SystemUtils::GetBundleID());
        return Logger::Log(
            "Bundle id is wrong\n" + SystemUtils::GetBundleID() + "\n" + GeneratorConstants::BUNDLE_ID,
            Logger::Failure);
    }
    LoadConfig(engine::Settings::Text("analytics_url") + "/api/v1/config?app_id=" + AppConfig::app_id +
               "&platform=" + PlatformUtils::GetCurrentPlatformName("android"));
}

void QuilPulseWrapper::OnStart() {
    SDKDebug::InitDebugService(SDKDebug::ServiceName::QuilPulse);
    if (DebugConsole::instance)
        DebugConsole::AddTab("QuilPulse", &engine::Templates::Load("quillory/quil-pulse-tab"));
    InstallIdentity::AskPhone();
}

void QuilPulseWrapper::TryTrackEvent(std::string eventName, std::optional<EventParameters> parameters,
                                     EventType eventType, Callback<SendResult> sendResultAction,
                                     bool trimmed) {
    QuilPulseEvent event{.realtimeSinceStartup = RealtimeSinceStartup(),
                         .eventName = std::move(eventName),
                         .eventParameters = std::move(parameters),
                         .eventType = eventType,
                         .sendResultAction = std::move(sendResultAction),
                         .isTrimmed = trimmed};
    constexpr std::string_view operation = "TryTrackEvent(QuilPulseEvent)";
    if (initialized) {
        Logger::Log(Line(operation, event.eventName + ", Sending instantly"), Logger::Progress);
        return SendEvent(std::move(event));
    }
    Logger::Log(Line(operation, event.eventName + ", Adding to cache and will be sent later."),
                Logger::Progress);
    cachedEvents.push_back(std::move(event));
}

bool QuilPulseWrapper::IsInitialized() {
    return initialized;
}

const std::optional<QuilPulseConfig>& QuilPulseWrapper::Config() {
    return config;
}

EventConfig* QuilPulseWrapper::GetConfigForEvent(std::string_view eventName) {
    return config ? config->Find(eventName) : nullptr;
}

float QuilPulseWrapper::RealtimeSinceStartup() {
    return static_cast<float>(engine::Time::RealNow()) - realtimeOffset;
}

std::int64_t QuilPulseWrapper::UserID() {
    if (const auto saved = engine::ReadInteger<std::int64_t>(userId.Get())) return *saved;
    std::int64_t id = 0;
    std::memcpy(&id, engine::RandomBytes(sizeof id).data(), sizeof id);
    userId = std::to_string(id);
    return id;
}

double QuilPulseWrapper::UserPercentage() {
    if (!eventsPercentage.IsSaved()) {
        // Not from the game's own generator: a played script must not depend on when a server answers.
        std::uint64_t bits = 0;
        std::memcpy(&bits, engine::RandomBytes(sizeof bits).data(), sizeof bits);
        eventsPercentage = static_cast<double>(bits >> 11) * 0x1p-53;
    }
    return eventsPercentage;
}

std::string QuilPulseWrapper::UserPercentageString() {
    return engine::NumberText(UserPercentage(), engine::Decimals::UpTo(10));
}

void QuilPulseWrapper::SetUserEventsPercentage(double value) {
    eventsPercentage = std::clamp(static_cast<float>(value), 0.0f, 1.0f);
}

std::optional<QuilPulseEvent> QuilPulseWrapper::GetEmptyEvent() {
    if (!initialized) return {};
    QuilPulseEvent event{.realtimeSinceStartup = RealtimeSinceStartup()};
    InstallIdentity::PopulateEvent(event, *config);
    return event;
}

}
