#include "quillory/base/devtools/DebugConsole.h"

#include <deque>

#include "engine/files/Crypto.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/Platform.h"
#include "engine/settings/Settings.h"
#include "engine/time/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/base/developers/DeveloperNews.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/devtools/console/ActionButton.h"
#include "quillory/base/devtools/console/Console.h"
#include "quillory/base/devtools/console/DebugErrorText.h"
#include "quillory/base/devtools/console/Input.h"
#include "quillory/base/devtools/integration_tests/ContentIntegrationTest.h"
#include "quillory/base/devtools/integration_tests/IntegrationTestController.h"
#include "quillory/base/devtools/logs/ContentText.h"
#include "quillory/base/devtools/logs/DebugLog.h"
#include "quillory/base/devtools/logs/LogEntry.h"
#include "quillory/base/devtools/tabs/ContentAB.h"
#include "quillory/base/devtools/tabs/ContentAds.h"
#include "quillory/base/devtools/tabs/ContentGeneral.h"
#include "quillory/base/devtools/tabs/ContentSavedData.h"
#include "quillory/base/devtools/tabs/ContentSDKDebugging.h"
#include "quillory/base/devtools/tabs/ContentStats.h"
#include "quillory/base/saved_data/Saved.h"

namespace Quillory {

namespace {

const engine::Registered<DebugConsole> registered{
    engine::Registered<DebugConsole>("DebugConsole").Calls("Close", &DebugConsole::Close)};

Saved<bool> staysOpen{std::string(DebugConsole::KEY_SAVED_STATE)};

/// Of lines that wait for the console. Players never open it.
constexpr std::size_t MaximumWaitingLogs = 2000;
std::deque<DebugLog> logsQueue;

}

Ref<DebugConsole> DebugConsole::instance;
const bool& DebugConsole::console_open = DeveloperNews::isConsoleOpen;

void DebugConsole::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("console", console);
    field("input", input);
    field("input_field", input_field);
    field("consoleContainer", consoleContainer);
    field("txtGameInfo", txtGameInfo);
    field("tab_ads", tab_ads);
    field("tab_versions", tab_versions);
    field("tab_logs", tab_logs);
    field("tab_stats", tab_stats);
    field("tab_sdk_debugging", tab_sdk_debugging);
    field("tab_sdk_debugging_logs", tab_sdk_debugging_logs);
    field("tab_integration_tests", tab_integration_tests);
    field("tab_saved_data", tab_saved_data);
    field("tab_general", tab_general);
    field("tab_ab", tab_ab);
}

// --- what is logged

void DebugConsole::RegisterLogs() {
    engine::Log::OnMessage.Add(+[](const engine::LogMessage& message) {
        DebugLog log(message);
        if (DeveloperNews::isConsoleOpen && instance) return instance->console->HandleLog(log);
        logsQueue.push_back(std::move(log));
        if (logsQueue.size() > MaximumWaitingLogs) logsQueue.pop_front();
    });
}

// --- for the packages

Ref<engine::SceneObject> DebugConsole::AddTab(std::string_view name, Ref<engine::SceneObject> tab) {
    if (!instance) return {};
    return instance->console->AddTab(name, *tab);
}

void DebugConsole::RemoveTab(std::string_view name) {
    if (instance) instance->console->RemoveTab(name);
}

void DebugConsole::AddCommand(std::string_view name, std::string_view description, CommandCallback callback,
                              bool enable_on_locked_console) {
    const auto put = [&](Commands& commands) {
        auto known = std::ranges::find(commands, name, &DebugConsoleCommand::command);
        if (known == commands.end()) known = commands.insert(known, {std::string(name), {}, {}});
        known->description = description;
        known->commandCallback = callback;
    };
    if (enable_on_locked_console) put(locked_command_list);
    put(command_list);
}

void DebugConsole::AddSDKVersion(std::span<const PackageVersion> package_versions) {
    if (!instance || package_versions.empty()) return;
    std::string text;
    for (const PackageVersion& version : package_versions) text += version.ToString() + "\n";
    instance->console->LogVersion(text);
}

void DebugConsole::UpdateLastAdInfo(const std::string& ad_network, const std::string& ad_type,
                                    bool reward_given) {
    std::string text = "Last completed ad info:\nAd network: ";
    text.append(ad_network).append("\nAd type: ").append(ad_type);
    text.append("\nReward given: ").append(reward_given ? "True" : "False").append("\n");
    console->content_ads->UpdateLastAdInfo(text);
}

// --- from start to end

void DebugConsole::OnWake() {
    if (instance) return engine::SceneObject::Destroy(*this);
    Listen(DeveloperNews::AdEnded, &DebugConsole::UpdateLastAdInfo);
    Listen(DeveloperNews::Warned, [](const std::string& text) { DebugErrorText::Show(text); });
    instance = this;
    DeveloperNews::isConsoleOpen = false;
    InitDefaultTabs();
    PackageVersions::Init();
}

void DebugConsole::InitDefaultTabs() {
    const auto add = [this](std::string_view name, const Ref<engine::SceneObject>& tab) -> auto& {
        return *console->AddTab(name, *tab);
    };
    console->content_ads = add("Ads", tab_ads).Get<ContentAds>();
    console->content_versions = add("Versions", tab_versions).Get<ContentText>();
    console->content_logs = add("Logs", tab_logs).Get<ContentText>();
    console->content_stats = add("Stats", tab_stats).Get<ContentStats>();
    console->content_sdk_debugging = add("SDK Debugging", tab_sdk_debugging).Get<ContentSDKDebugging>();
    console->content_sdk_debugging_logs =
        add("SDK Debugging Logs", tab_sdk_debugging_logs).Get<ContentText>();
    console->content_integration_tests =
        add("Integration tests", tab_integration_tests).Get<ContentIntegrationTest>();
    console->content_saved_data = add("Saved Data", tab_saved_data).Get<ContentSavedData>();
    console->content_general = add("General", tab_general).Get<ContentGeneral>();
    console->content_ab = add("A/B", tab_ab).Get<ContentAB>();
    console->content_general->Init(input->Object().Parent());
    AddCommand("performance", "Enables performance graph",
               {console->content_general.Get(), &ContentGeneral::EnablePopUp}, true);
    IntegrationTestController::tab = console->content_integration_tests;
}

void DebugConsole::OnStart() {
    AddCommand("close", "Closes console", {this, &DebugConsole::Close}, false);
    AddCommand("help", "List of all commands", {this, &DebugConsole::ListAllCommands}, false);
    Listen(input_field->OnEndEdit, &DebugConsole::OnInputFieldChange);
    if (staysOpen) {
        Show();
        ShowUnlockField();
    }
}

void DebugConsole::OnUpdate() {
    if (DeveloperNews::isConsoleOpen) UpdateGameInfo();
    TryShow();
    if (!input_active || DeveloperNews::isConsoleOpen) return;
    input_timeout -= engine::Time::UnscaledDelta();
    if (input_timeout <= 0) Close({});
}

void DebugConsole::TryShow() {
    if (input_active || ActionButton::actions_couted < CLICK_THRESHOLD) return;
    ActionButton::Reset();
    ShowUnlockField();
    input_field->BeginEdit();
    input_active = true;
    input_timeout = INPUT_ACTIVATION_LIMIT;
}

void DebugConsole::ShowUnlockField() {
    if (!input_active) input->SetActive(true);
}

void DebugConsole::Show() {
    if (DeveloperNews::isConsoleOpen) return;
    consoleContainer->SetActive(true);
    DeveloperNews::isConsoleOpen = true;
    staysOpen = true;
    OnShow();
    for (const DebugLog& log : std::exchange(logsQueue, {})) console->HandleLog(log);
}

void DebugConsole::Close(const std::string&) {
    ActionButton::Reset();
    input_active = false;
    DeveloperNews::isConsoleOpen = false;
    consoleContainer->SetActive(false);
    input->SetActive(false);
    staysOpen = false;
    OnHide();
}

// --- the line

const DebugConsole::DebugConsoleCommand* DebugConsole::FindCommand(const Commands& commands,
                                                                   std::string_view line) {
    const auto found =
        std::ranges::find(commands, line.substr(0, line.find(' ')), &DebugConsoleCommand::command);
    return found == commands.end() ? nullptr : &*found;
}

void DebugConsole::OnInputFieldChange(const std::string& entered_text) {
    // Closing takes the field away in the middle of a line.
    if (!input_field->Object().IsActiveInHierarchy()) return;
    input_field->SetWithoutNotice("");

    const DebugConsoleCommand* command =
        FindCommand(DeveloperNews::isConsoleOpen ? command_list : locked_command_list, entered_text);
    if (!DeveloperNews::isConsoleOpen &&
        engine::Sha512(entered_text) == engine::Settings::Text("console_key"))
        return Show();
    if (command) return CommandCallback(command->commandCallback)(entered_text);
    if (!DeveloperNews::isConsoleOpen) return Close({});

    const std::string word = entered_text.substr(0, entered_text.find(' '));
    if (!word.empty())
        console->content_logs->Answer("Command '" + word + "' not found, use 'help' to get all commands");
}

void DebugConsole::ListAllCommands(const std::string&) {
    std::string text = "List of all available commands:";
    for (const DebugConsoleCommand& known : command_list)
        text += "\n'" + known.command + "' - " + known.description;
    console->content_logs->Answer(text);
}

void DebugConsole::UpdateGameInfo() {
    if (application_text.empty())
        application_text = "Game ID: " + SystemUtils::GetBundleID() + ", v:" + engine::Platform::Version();
    txtGameInfo->SetText(
        application_text + "\nScene ID: " + std::string(engine::Scenes::ActiveName()) +
        "\nCurrent time: " + engine::DateTime::Now().Format("yyyy-MM-dd HH:mm:ss.fff") +
        "   FPS: " + std::to_string(TimeUtils::FramesPerSecond(engine::Time::UnscaledDelta())));
}

}
