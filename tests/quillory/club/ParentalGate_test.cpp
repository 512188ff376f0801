#include <random>

#include "engine/input/Keyboard.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/screens/account/DeleteAccountPopup.h"

namespace Quillory::Subscription {
namespace {

constexpr std::string_view GATE = "SubscriptionParentalGatePopup";

/// Somebody before the ways that lead to the parents' things.
class WaysIn : public ClubStage {
protected:
    WaysIn() {
        SubscriptionDataConfig::isLoadedFromServer = true;
        SubscriptionRoot::Start();
    }

    static bool IsGateThere() { return Find(GATE) != nullptr; }
    static void TapIfThere(std::string_view name) {
        if (Find(name)) TapOn(name);
    }
    static void TypeYear(std::string_view year) {
        for (const char digit : year) TapIfThere("GateKey" + std::string(1, digit));
    }
    static void OpenMenu() {
        SubscriptionRoot::Open(ContentTabType::None);
        RunFor(0.8);
    }
    static void OpenParentsPage() {
        SubscriptionRoot::Open(ContentTabType::Profile);
        RunFor(0.5);
        TypeYear("1985");
        RunFor(0.7);
    }
    static void TakeAway(std::string_view name) {
        if (engine::SceneObject* object = Find(name)) object->DestroyNow();
    }
};

}

TEST_F(WaysIn, StayClosedForAChildWhateverItDoes) {
    const struct {
        const char* name;
        std::function<void()> goThere;
        std::string_view button;
        std::function<bool()> isInside;
    } ways[] = {
        {"the bar", &WaysIn::OpenMenu, "ProfileTabButton",
         [] { return SubscriptionRoot::CurrentlyOpenTab() == ContentTabType::Profile; }},
        {"signing in", &WaysIn::OpenParentsPage, "ProfileSignInButton",
         [] { return Find("SignInVezarureView") != nullptr; }},
        {"deleting the account",
         [] {
             AuthenticationData::signed_in_using_email = true;
             Popups::DeleteAccountPopup::Open();
             RunFor(0.5);
         },
         "DeleteButton", [] { return Find("DeleteAccountPasswordPopup") != nullptr; }},
    };

    std::mt19937 random(1);
    const auto any = [&](std::size_t count) { return random() % count; };
    // It knows no year in which a grown-up was born.
    const auto anyKey = [&] { return "GateKey" + std::to_string(3 + any(7)); };
    std::string_view button;
    const std::pair<const char*, std::function<void()>> tricks[] = {
        {"a digit", [&] { TapIfThere(anyKey()); }},
        {"two digits at once",
         [&] {
             const std::string first = anyKey(), second = anyKey();
             if (!Find(first)) return;
             const engine::vec2 places[] = {CentreOf(first), CentreOf(second)};
             for (const int finger : {0, 1}) Press(places[finger], finger);
             for (const int finger : {0, 1}) Release(finger);
         }},
        {"a whole year", [] { TypeYear("2020"); }},
        {"takes a digit back", [] { TapIfThere("GateKeyDelete"); }},
        {"the same button again", [&] { TapIfThere(button); }},
        {"a finger rests on the button below",
         [&] {
             if (!Find(button)) return;
             Press(CentreOf(button), 2);
             TapIfThere(anyKey());
             Release(2);
         }},
        {"closes the gate", [] { TapIfThere(std::string(GATE) + "/Holder/Close"); }},
        {"keys",
         [] {
             for (const auto key : {engine::Key::Escape, engine::Key::Backspace, engine::Key::Enter}) {
                 engine::Keyboard::Press({.key = key});
                 RunFrames(1);
             }
         }},
        {"turns the phone",
         [&] {
             constexpr engine::ivec2 SHAPES[] = {PHONE, UPRIGHT_PHONE, TABLET, UPRIGHT_TABLET};
             engine::Window::Resize(SHAPES[any(std::size(SHAPES))]);
             RunFrames(2);
         }},
        {"leaves the game for a while",
         [] {
             engine::Touches::CancelAll();
             engine::Frame::Pause(true);
             engine::Frame::Pause(false);
         }},
        {"closes the club", [] { SubscriptionRoot::Close("close_button", true); }},
        {"goes to another scene", [] { engine::Scenes::SceneChanged(); }},
    };

    for (const auto& way : ways) {
        std::string story = way.name;
        button = way.button;
        for (int step = 0; step < 60; ++step) {
            if (!IsGateThere()) {
                RunFor(0.5);
                way.goThere();
                TapOn(button);
                story += "\nat the gate";
                ASSERT_TRUE(IsGateThere()) << story;
            }
            const auto& [name, act] = tricks[any(std::size(tricks))];
            story += std::string(", ") + name;
            act();
            RunFrames(static_cast<int>(any(30)));
            ASSERT_FALSE(way.isInside()) << story;
        }

        // All the same, the way is there.
        while (IsGateThere()) TakeAway(GATE);
        SubscriptionRoot::Close({}, false);
        RunFor(0.5);
        way.goThere();
        TapOn(button);
        RunFor(0.5);
        TypeYear("1985");
        RunFor(0.7);
        EXPECT_TRUE(way.isInside()) << story;
        TakeAway("SignInVezarureView");
        TakeAway("DeleteAccountPasswordPopup");
        SubscriptionRoot::Close({}, false);
        RunFor(0.5);
    }
}

}
