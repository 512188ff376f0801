#pragma once
#include <string_view>
#include <vector>

#include "quillory/Quillory.h"

namespace engine {
class GridLayout;
class Image;
}

namespace Quillory {

class ConsoleButton;
class ContentAB;
class ContentAds;
class ContentGeneral;
class ContentIntegrationTest;
class ContentSavedData;
class ContentSDKDebugging;
class ContentStats;
class ContentText;
struct DebugLog;

/// The console's window: a button for each tab, and one tab at a time. It also takes what was logged, and
/// lights a lamp for errors and warnings.
class Console : public engine::Component {
public:
    Ref<engine::SceneObject> AddTab(std::string_view name, const engine::SceneObject& tab);
    /// Nothing happens for an unknown name.
    void RemoveTab(std::string_view name);
    /// Nothing for an unknown name.
    ConsoleButton* GetButtonForTab(std::string_view tabName) const;
    void ShowCustomTab(Ref<engine::SceneObject> tab);
    void HideAllTabs();

    /// Without the buttons there is no tab either, and the game can be seen and played.
    void ShowHideButtons();
    void ClearIndicator();
    /// Takes over the strongest of the buttons' lights.
    void UpdateWarningImage();
    /// Gives the buttons and the tabs their room, for the present shape of the screen.
    void UpdateSizes();

    void LogVersion(const std::string& text);
    /// Drops it while logs are paused.
    void HandleLog(const DebugLog& log);

    // --- the tabs that every console has
    Ref<ContentAds> content_ads;
    Ref<ContentText> content_versions;
    Ref<ContentText> content_logs;
    Ref<ContentStats> content_stats;
    Ref<ContentSDKDebugging> content_sdk_debugging;
    Ref<ContentText> content_sdk_debugging_logs;
    Ref<ContentIntegrationTest> content_integration_tests;
    Ref<ContentSavedData> content_saved_data;
    Ref<ContentGeneral> content_general;
    Ref<ContentAB> content_ab;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnRectChanged() override { UpdateSizes(); }

private:
    /// On an upright screen.
    void PlaceMenuAbove(engine::vec2 size);
    void PlaceMenuBeside(engine::vec2 size);
    void LightLogsButton(const engine::Color& color, bool isError);

    Ref<engine::GridLayout> navigation_menu;
    /// What the menu scrolls in.
    Ref<engine::SceneObject> navigation_area;
    Ref<engine::SceneObject> tab_instantiate_gameobject;
    Ref<ConsoleButton> button_template;
    Ref<engine::Image> warningImage;
    Ref<engine::SceneObject> backdrop;

    std::vector<Ref<engine::SceneObject>> custom_tabs;
    std::vector<Ref<ConsoleButton>> custom_tabs_buttons;
    bool buttons_enabled = true;
    /// Since the last `ClearIndicator`.
    bool has_errors = false;
};

}
