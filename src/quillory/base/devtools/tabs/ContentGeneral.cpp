#include "quillory/base/devtools/tabs/ContentGeneral.h"

#include <cmath>

#include "engine/objects/Scenes.h"
#include "engine/settings/Platform.h"
#include "engine/text/Numbers.h"
#include "engine/time/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/base/root/Quillory.h"
#include "quillory/base/saved_data/Saved.h"
#include "quillory/base/versions/GeneratorConstants.h"

namespace Quillory {

namespace {

const engine::Registered<ContentGeneral> registered{
    engine::Registered<ContentGeneral>("ContentGeneral")
        .Calls("CopyInfo", &ContentGeneral::CopyInfo)
        .Calls("IncreaseGameSpeed", &ContentGeneral::IncreaseGameSpeed)
        .Calls("DecreaseGameSpeed", &ContentGeneral::DecreaseGameSpeed)
        .Calls("TryShowAllButtonsClickArea", &ContentGeneral::TryShowAllButtonsClickArea)};

constexpr const char* TEXT_ENABLED = "Disable Pop Up";
constexpr const char* TEXT_DISABLED = "Enable Pop Up";

/// Frame rate and memory are shown over the game.
Saved<bool> isPopUpEnabled{"quil_perfomance_monitor_enabled"};

std::string BuildInfo() {
    return "Build Generator: '" + std::string(GeneratorConstants::GENERATOR_NAME) + "'\nBranch: '" +
           GeneratorConstants::BRANCH_NAME() + "'\nCommit id: '" + GeneratorConstants::COMMIT_ID() + "'";
}

void SetGameSpeed(double speed) {
    constexpr double Slowest = 0.25;
    constexpr double Fastest = 5;
    engine::Time::SetScale(static_cast<float>(std::clamp(speed, Slowest, Fastest)));
}

std::string GameSpeed() {
    return engine::NumberText(engine::Time::Scale(), engine::Decimals::UpTo(4));
}

}

void ContentGeneral::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("performanceMonitorEnableButton", performanceMonitorEnableButton);
    field("performanceMonitorEnableButtonText", performanceMonitorEnableButtonText);
    field("buildInfoText", buildInfoText);
    field("copyInfoText", copyInfoText);
    field("gameSpeedInput", gameSpeedInput);
    field("pop_up_template", pop_up_template);
    field("hitbox_template", hitbox_template);
}

void ContentGeneral::Init(Ref<engine::SceneObject> overlay) {
    popUpParent = overlay;
    if (isPopUpEnabled) EnablePopUp({});
}

void ContentGeneral::OnEnable() {
    performanceMonitorEnableButtonText->SetText(isPopUpEnabled ? TEXT_ENABLED : TEXT_DISABLED);
    buildInfoText->SetText(BuildInfo());
    gameSpeedInput->SetWithoutNotice(GameSpeed());
    Listen(performanceMonitorEnableButton->OnClick, &ContentGeneral::OnClick);
    Listen(gameSpeedInput->OnEndEdit, &ContentGeneral::ChangeGameSpeed);
}

// --- frame rate and memory

void ContentGeneral::OnClick() {
    isPopUpEnabled = !isPopUpEnabled;
    if (isPopUpEnabled) {
        EnablePopUp({});
    } else {
        DisablePopUp();
    }
    performanceMonitorEnableButtonText->SetText(isPopUpEnabled ? TEXT_ENABLED : TEXT_DISABLED);
}

void ContentGeneral::EnablePopUp(const std::string&) {
    if (!popUp) popUp = engine::Instantiate(*pop_up_template, popUpParent.Get());
    popUp->SetActive(true);
}

void ContentGeneral::DisablePopUp() {
    if (popUp) popUp->SetActive(false);
}

// --- the build

void ContentGeneral::CopyInfo() {
    Run([this]() -> Routine {
        copyInfoText->SetText("Copied!");
        engine::Platform::CopyToClipboard(buildInfoText->GetText());
        co_await Seconds(3);
        copyInfoText->SetText("Copy Info");
    });
}

// --- the game's speed

void ContentGeneral::ChangeGameSpeed(const std::string& value) {
    const auto speed = engine::Culture::Invariant().ParseNumber(value);
    if (!speed || std::isnan(*speed)) return;
    SetGameSpeed(*speed);
    gameSpeedInput->SetWithoutNotice(GameSpeed());
}

void ContentGeneral::IncreaseGameSpeed(float step) {
    SetGameSpeed(engine::Time::Scale() + step);
    gameSpeedInput->SetWithoutNotice(engine::NumberText(engine::Time::Scale(), engine::Decimals::Exactly(2)));
}

void ContentGeneral::DecreaseGameSpeed(float step) {
    IncreaseGameSpeed(step);
}

// --- where buttons can be touched

void ContentGeneral::TryShowAllButtonsClickArea() {
    for (const auto& hitbox : std::exchange(hitboxes, {}))
        if (hitbox) hitbox->Destroy();
    for (const engine::Button* button : engine::Scenes::FindAll<engine::Button>())
        if (!button->Object().FindInAncestors<Quillory>())
            hitboxes.emplace_back(engine::Instantiate(*hitbox_template, &button->Object()));
}

}
