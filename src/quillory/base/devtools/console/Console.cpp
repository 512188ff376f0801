#include "quillory/base/devtools/console/Console.h"

#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "quillory/base/devtools/console/ConsoleButton.h"
#include "quillory/base/devtools/logs/ContentText.h"
#include "quillory/base/devtools/logs/DebugLog.h"
#include "quillory/base/devtools/logs/LogEntry.h"

using engine::Color;
using engine::SceneObject;
using engine::vec2;

namespace Quillory {

namespace {

const engine::Registered<Console> registered{engine::Registered<Console>("Console")
                                                 .Calls("ShowHideButtons", &Console::ShowHideButtons)
                                                 .Calls("ClearIndicator", &Console::ClearIndicator)};

constexpr std::string_view LogsTitle = "Logs";
constexpr Color ErrorColor{1, 0, 0, 1};
constexpr Color WarningColor{1, 235 / 255.0f, 4 / 255.0f, 1};

/// What a tab leaves free of its parent.
constexpr float RoomAbove = 96;
constexpr float RoomBelow = 50;
/// For the field and the tools at the upper edge.
constexpr float LineHeight = 64;

constexpr float ButtonHeight = 40;
constexpr float WideButton = 188;
constexpr float NarrowestButton = 112;
constexpr float Gap = 8;

/// Fills the parent but for margins: left, bottom, right, top.
void Stretch(SceneObject& object, engine::vec4 margins) {
    const vec2 low(margins.x, margins.y), high(margins.z, margins.w);
    object.SetPlacement({.anchorMin = vec2(0),
                         .anchorMax = vec2(1),
                         .anchoredPosition = (low - high) * 0.5f,
                         .sizeDelta = -low - high});
}

}

void Console::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("navigation_menu", navigation_menu);
    field("navigation_area", navigation_area);
    field("tab_instantiate_gameobject", tab_instantiate_gameobject);
    field("button_template", button_template);
    field("warningImage", warningImage);
    field("backdrop", backdrop);
    field("buttons_enabled", buttons_enabled);
}

void Console::OnWake() {
    Listen(ContentText::Printed, &Console::HandleLog);
    Listen(ContentText::WarningsSeen, [this] {
        if (ConsoleButton* button = GetButtonForTab(LogsTitle)) button->SetWarningEnabled(false);
    });
    UpdateSizes();
    HideAllTabs();
    UpdateWarningImage();
}

Ref<SceneObject> Console::AddTab(std::string_view name, const SceneObject& tab) {
    SceneObject& added = engine::Instantiate(tab, tab_instantiate_gameobject.Get());
    added.name = "Tab-" + std::string(name);
    auto& button = engine::Instantiate(*button_template, &navigation_menu->Object());
    button.SetButtonText(name);
    button.Object().name = "Button-" + std::string(name);
    button.OnWarningImageUpdate.Add(this, &Console::UpdateWarningImage);
    button.OnClick.Add(this, &Console::ShowCustomTab, Ref(added));

    custom_tabs.emplace_back(added);
    custom_tabs_buttons.emplace_back(button);
    button.Object().SetActive(buttons_enabled);
    added.SetActive(false);
    UpdateSizes();
    return added;
}

void Console::RemoveTab(std::string_view name) {
    const std::string title = "Tab-" + std::string(name);
    const auto tab = std::ranges::find(custom_tabs, title, [](const auto& known) { return known->name; });
    if (tab != custom_tabs.end()) {
        (*tab)->Destroy();
        custom_tabs.erase(tab);
    }
    const auto button = std::ranges::find(custom_tabs_buttons, GetButtonForTab(name));
    if (button != custom_tabs_buttons.end()) {
        (*button)->Object().Destroy();
        custom_tabs_buttons.erase(button);
    }
    UpdateSizes();
}

ConsoleButton* Console::GetButtonForTab(std::string_view tabName) const {
    const auto found = std::ranges::find(custom_tabs_buttons, tabName,
                                         [](const auto& button) { return button->ButtonText(); });
    return found == custom_tabs_buttons.end() ? nullptr : found->Get();
}

void Console::ShowCustomTab(Ref<SceneObject> tab) {
    HideAllTabs();
    tab->SetActive(true);
    for (std::size_t i = 0; i < custom_tabs.size(); ++i)
        custom_tabs_buttons[i]->SetChosen(custom_tabs[i] == tab);
}

void Console::HideAllTabs() {
    for (const auto& tab : custom_tabs) tab->SetActive(false);
    for (const auto& button : custom_tabs_buttons) button->SetChosen(false);
}

void Console::ShowHideButtons() {
    buttons_enabled = !buttons_enabled;
    for (const auto& button : custom_tabs_buttons) button->Object().SetActive(buttons_enabled);
    if (backdrop) backdrop->SetActive(buttons_enabled);
    if (!buttons_enabled) HideAllTabs();
}

void Console::ClearIndicator() {
    has_errors = false;
    warningImage->Object().SetActive(false);
}

void Console::UpdateWarningImage() {
    warningImage->Object().SetActive(false);
    for (const auto& button : custom_tabs_buttons) {
        if (!button->WarningEnabled()) continue;
        warningImage->Object().SetActive(true);
        warningImage->SetColor(button->WarningColor());
        if (button->HasError) return;
    }
}

void Console::UpdateSizes() {
    const vec2 size = Object().LocalRect().size;
    if (size.x < size.y) {
        PlaceMenuAbove(size);
    } else {
        PlaceMenuBeside(size);
    }
    for (const auto& tab : custom_tabs) Stretch(*tab, {0, RoomBelow, 0, RoomAbove});
}

void Console::PlaceMenuAbove(vec2 size) {
    const float width = size.x - 2 * Gap;
    const int columns = std::max(static_cast<int>(width / NarrowestButton), 1);
    const int rows = (static_cast<int>(custom_tabs.size()) + columns - 1) / columns;
    navigation_menu->cellSize = {(width + Gap) / static_cast<float>(columns) - Gap, ButtonHeight};
    navigation_menu->spacing = vec2(Gap);
    const float menuHeight = static_cast<float>(rows) * (ButtonHeight + Gap);
    Stretch(*navigation_area, {Gap, size.y - LineHeight - menuHeight, Gap, LineHeight});
    Stretch(*tab_instantiate_gameobject, {Gap, 0, Gap, LineHeight + menuHeight - RoomAbove});
}

void Console::PlaceMenuBeside(vec2 size) {
    navigation_menu->cellSize = {WideButton, ButtonHeight};
    navigation_menu->spacing = vec2(2);
    Stretch(*navigation_area, {Gap, RoomBelow, size.x - Gap - WideButton, LineHeight});
    Stretch(*tab_instantiate_gameobject, {WideButton + 2 * Gap, 0, Gap, LineHeight - RoomAbove});
}

void Console::LogVersion(const std::string& text) {
    content_versions->AddLog(text, 0);
}

void Console::HandleLog(const DebugLog& log) {
    using engine::LogLevel;
    if (!ContentText::logsActive) return;
    if (log.type == LogLevel::Error || log.type == LogLevel::Exception) {
        has_errors = true;
        LightLogsButton(ErrorColor, true);
    } else if (log.type == LogLevel::Warning && !has_errors) {
        LightLogsButton(WarningColor, false);
    }
    content_logs->AddLog(log);
}

void Console::LightLogsButton(const Color& color, bool isError) {
    ConsoleButton* button = GetButtonForTab(LogsTitle);
    if (!button) return;
    button->HasError = isError;
    button->SetWarningColor(color);
    button->SetWarningEnabled(true);
}

}
