#pragma once
#include "engine/drawing/Screen.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/club/accounts/CognitoManager.h"
#include "quillory/club/AccountStage.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/popups/LoadingPopup.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription {

constexpr const char* ADA = "ada@example.com";
constexpr const char* PASSWORD = "Secret-1";

/// A parent with a finger and a keyboard before the club's screens, and the club's server on this machine.
class ParentStage : public AccountStage {
protected:
    ParentStage() {
        Start();
        Turn({1080, 2340});
    }

    static void Turn(engine::ivec2 size) {
        engine::Window::Resize(size);
        ScreenShape::UpdateOrientationPlacement();
        RunFrames(2);
    }
    /// Nothing when it is not there or switched off.
    static engine::SceneObject* Find(std::string_view name) { return engine::Scenes::FindObject(name); }
    static bool IsThere(std::string_view name) { return Find(name) != nullptr; }

    static void TapOn(std::string_view name) {
        const engine::SceneObject* element = Find(name);
        ASSERT_TRUE(element) << name << " is not there";
        const engine::vec2 centre(element->ToWorld(engine::vec3(element->LocalRect().Centre(), 0)));
        engine::Touches::Press(0, centre);
        RunFrames(2);
        engine::Touches::Release(0);
        RunFrames(2);
    }
    static void TypeInto(std::string_view field, std::string_view text) {
        TapOn(field);
        engine::Keyboard::Type(text);
        RunFrames(2);
    }
    static void PassGate() {
        ASSERT_TRUE(RunUntil([] { return IsThere("GateKey1"); }));
        RunFor(0.5);
        for (const char digit : {'1', '9', '8', '0'}) TapOn("GateKey" + std::string(1, digit));
        RunFor(0.5);
    }
    /// From the club's bar, through the gate.
    static void OpenParentsPage() {
        engine::SceneObject::Create("SubscriptionDataConfig").Add<SubscriptionDataConfig>();
        SubscriptionRoot::Start();
        SubscriptionRoot::Open(ContentTabType::None);
        RunFor(1);
        TapOn("ProfileTabButton");
        PassGate();
        ASSERT_TRUE(RunUntil([] { return IsThere("ProfileTab"); }));
        RunFor(0.5);
    }
    /// Until the club no longer waits for its server, and what it shows has come to rest.
    static void WaitForServer() {
        ASSERT_TRUE(RunUntil([] { return !Popups::LoadingPopup::IsOpened(); }));
        RunFor(0.6);
    }

    static std::string TextOf(std::string_view name) {
        const engine::SceneObject* object = Find(name);
        return object ? std::string(object->Get<engine::Label>().GetText()) : "nothing";
    }
    /// What the box for errors says.
    static std::string Error() {
        const engine::SceneObject* error = Find("Error");
        const engine::SceneObject* box = error ? error->Child("Box") : nullptr;
        if (!box || !box->IsActive()) return "";
        return std::string(box->Child("Text")->Get<engine::Label>().GetText());
    }

    /// As that box shows these texts of the club.
    static std::string Lines(std::initializer_list<std::string_view> keys) {
        std::string lines;
        for (const std::string_view key : keys)
            lines += "<sprite=0, tint=1>" + SubscriptionLocalizationManager::GetUIValue(key) + "\n";
        return lines;
    }

    static void Fill(std::string_view field, const std::string& text) {
        Find(field)->Get<engine::InputField>().SetText(text);
    }
    static void CloseAll() {
        for (ClubScreen* screen : engine::Scenes::FindAll<ClubScreen>()) screen->Object().DestroyNow();
    }

    static void SignUp() { Await(AmazonAWS::Cognito::CognitoManager::SignUp(ADA, PASSWORD, false, false)); }
    void Confirm() {
        EXPECT_TRUE(
            Await(AmazonAWS::Cognito::CognitoManager::ConfirmSignUp(ADA, CodeFor(ADA, "confirm"))).Data());
    }
};

}
