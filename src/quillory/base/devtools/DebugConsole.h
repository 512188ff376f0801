#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "quillory/base/versions/PackageVersion.h"
#include "quillory/Quillory.h"

namespace engine {
class InputField;
class Label;
}

namespace Quillory {

class Console;
class Input;

/// Receives the whole line that was entered.
using CommandCallback = Callback<const std::string&>;

/// The hidden console of those who build, test and support the game. Seven taps on a corner of the screen
/// raise a field for one line, and a phrase opens the window with its tabs. It stays open from start to start
/// until somebody closes it.
///
/// Packages meet here: they add tabs and commands, report their versions, and ask whether it is open before
/// they produce what only a developer reads.
class DebugConsole : public engine::Component {
public:
    /// Nothing before the console has woken.
    static Ref<DebugConsole> instance;
    static const bool& console_open;
    static inline Event<> OnShow;
    static inline Event<> OnHide;

    /// Adds a copy of a template to the window, with a button of this name, and returns it. It wakes when it
    /// is first looked at, and is switched off whenever another tab is shown. Nothing without a console. The
    /// parts that tabs are made of lie in `assets/templates/quillory/console`.
    static Ref<engine::SceneObject> AddTab(std::string_view name, Ref<engine::SceneObject> tab);
    static void RemoveTab(std::string_view name);

    /// A command is the first word of an entered line. One of the same name is replaced. Some can be used
    /// without the phrase, as soon as the field is up.
    static void AddCommand(std::string_view name, std::string_view description, CommandCallback callback,
                           bool enable_on_locked_console);
    static void AddSDKVersion(std::span<const PackageVersion> package_versions);

    /// From now on it keeps what is logged, to show it once it is open.
    static void RegisterLogs();

    void Show();
    /// Also takes the field away. The argument lets it serve as a command.
    void Close(const std::string& command);
    void UpdateLastAdInfo(const std::string& ad_network, const std::string& ad_type, bool reward_given);

    Ref<Console> console;
    Ref<Input> input;

    static constexpr std::string_view KEY_SAVED_STATE = "debug_console_enabled";
    static constexpr int CLICK_THRESHOLD = 7;
    /// In seconds.
    static constexpr int INPUT_ACTIVATION_LIMIT = 15;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    struct DebugConsoleCommand {
        std::string command;
        std::string description;
        CommandCallback commandCallback;
    };
    /// In the order in which their names were first used.
    using Commands = std::vector<DebugConsoleCommand>;
    static const DebugConsoleCommand* FindCommand(const Commands& commands, std::string_view line);

    void InitDefaultTabs();
    void ShowUnlockField();
    void TryShow();
    void OnInputFieldChange(const std::string& entered_text);
    void ListAllCommands(const std::string& entered_text);
    void UpdateGameInfo();

    Ref<engine::InputField> input_field;
    Ref<engine::SceneObject> consoleContainer;
    Ref<engine::Label> txtGameInfo;

    Ref<engine::SceneObject> tab_ads;
    Ref<engine::SceneObject> tab_versions;
    Ref<engine::SceneObject> tab_logs;
    Ref<engine::SceneObject> tab_stats;
    Ref<engine::SceneObject> tab_sdk_debugging;
    Ref<engine::SceneObject> tab_sdk_debugging_logs;
    Ref<engine::SceneObject> tab_integration_tests;
    Ref<engine::SceneObject> tab_saved_data;
    Ref<engine::SceneObject> tab_general;
    Ref<engine::SceneObject> tab_ab;

    static inline Commands command_list;
    static inline Commands locked_command_list;

    /// The taps have raised the field.
    bool input_active = false;
    double input_timeout = 0;
    std::string application_text;
};

}
