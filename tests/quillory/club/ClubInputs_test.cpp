#include "engine/input/Keyboard.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/controls/inputs/InputOnFocusUpdate.h"
#include "quillory/club/controls/inputs/NumberInputController.h"
#include "quillory/club/controls/inputs/SwipeDetector.h"
#include "quillory/club/controls/inputs/Switches.h"
#include "quillory/club/texts/ErrorMessage.h"
#include "quillory/club/texts/TextURLLink.h"

namespace Quillory::Subscription::UI {

using engine::InputField;
using engine::vec2;
using testing::ElementsAre;

class ClubInputs : public ClubStage {};

TEST_F(ClubInputs, ALongAddressEndsInDotsUntilItIsTyped) {
    auto& made = Make(
        R"({ "rect": { "size": [300, 80] }, "Image": {}, "InputField": { "label": "#Text", "content": "Email" },
        "InputOnFocusUpdate": { "inputField": "#", "seperatorImage": "#Line" },
        "children": [{ "name": "Text", "rect": { "anchor": "stretch" }, "Label": { "size": 30 } }, { "name": "Line", "rect": {}, "Image": {} }] })");
    auto& input = made.Get<InputField>();
    const auto shown = [&] { return made.Child("Text")->Get<engine::Label>().GetText(); };
    for (const std::string address : {"ada@example.com", "somebody-with-a-long-name@example.com"}) {
        input.BeginEdit();
        input.SetText(address);
        EXPECT_EQ(shown(), address);
        input.EndEdit();
        EXPECT_EQ(shown().ends_with("…"), address.size() > 20) << shown();
        input.BeginEdit();
        EXPECT_EQ(shown(), address);
        input.EndEdit();
        EXPECT_EQ(input.GetText(), address);
    }
}

TEST_F(ClubInputs, APasswordShowsOnlyWhileItsEyeIsOpen) {
    auto& made = Make(
        R"({ "rect": { "size": [400, 80] }, "Image": {}, "InputField": { "label": "#Text", "content": "Password" },
        "PasswordAsteriskUpdate": { "inputField": "#", "seperatorImage": "#Line", "showPasswordButton": "#Eye", "eyeIconImage": "#Eye/Icon",
            "showIconSprite": "ui/disc", "hideIconSprite": "ui/white", "hiddenCharSize": 50, "visibleCharSize": 30 },
        "children": [{ "name": "Text", "rect": { "anchor": "stretch" }, "Label": {} }, { "name": "Line", "rect": {}, "Image": {} },
            { "name": "Eye", "rect": {}, "Image": {}, "Button": {}, "children": [{ "name": "Icon", "rect": {}, "Image": {} }] }] })");
    auto& input = made.Get<InputField>();
    auto& eye = made.Child("Eye")->Get<engine::Button>();
    const auto shown = [&] { return made.Child("Text")->Get<engine::Label>().GetText(); };
    const auto hasIcon = [&] { return made.Child("Eye/Icon")->IsActive(); };
    EXPECT_FALSE(hasIcon());
    eye.OnClick();
    EXPECT_EQ(input.GetContent(), InputField::Content::Password) << "nothing to show";

    input.SetText("Ab1");
    EXPECT_EQ(shown(), "\u2219\u2219\u2219");
    EXPECT_TRUE(hasIcon());
    eye.OnClick();
    EXPECT_EQ(shown(), "Ab1");
    input.SetText("");
    EXPECT_FALSE(hasIcon());
    input.SetText("Cd2");
    EXPECT_EQ(shown(), "\u2219\u2219\u2219") << "an emptied field hides what comes next";
}

TEST_F(ClubInputs, DigitsHaveBoxesAndACaretOfTheirOwn) {
    auto& made = Make(
        R"({ "rect": { "size": [400, 80] }, "Image": {}, "InputField": { "label": "#Text", "content": "WholeNumber", "characterLimit": 4 },
        "NumberInputController": { "inputField": "#", "caret": "#Caret", "digitFields": ["#1", "#2", "#3", "#4"] },
        "children": [{ "name": "Text", "rect": {}, "Label": {} }, { "name": "Caret", "rect": {} },
            { "name": "1", "rect": { "position": [0, 0] }, "Label": {} }, { "name": "2", "rect": { "position": [50, 0] }, "Label": {} },
            { "name": "3", "rect": { "position": [100, 0] }, "Label": {} }, { "name": "4", "rect": { "position": [150, 0] }, "Label": {} }] })");
    const auto& caret = *made.Child("Caret");
    made.Get<InputField>().BeginEdit();
    engine::Keyboard::Type("123");
    RunFrames(2);
    EXPECT_TRUE(caret.IsActive());
    EXPECT_EQ(caret.Position(), made.Child("4")->Position());
    int seen = 0;
    for (int i = 0; i < 240; ++i) {
        RunFrames(1);
        seen += caret.IsActive();
    }
    EXPECT_NEAR(seen, 120, 20) << "it blinks";
    engine::Keyboard::Type("4");
    RunFrames(2);
    EXPECT_FALSE(caret.IsActive());
    EXPECT_EQ(made.Child("4")->Get<engine::Label>().GetText(), "4");
}

TEST_F(ClubInputs, ASwitchSlidesAndTells) {
    auto& made = Make(
        R"({ "rect": { "size": [124, 68] }, "Image": {}, "ToggleButton": { "background": "#", "knob": "#Knob",
        "enabledColorBackground": "#00ff00", "disabledColorBackground": "#ff0000" },
        "children": [{ "name": "Knob", "rect": { "size": [52, 52] }, "Image": {} }] })");
    auto& toggle = made.Get<ToggleButton>();
    std::vector<bool> told;
    toggle.OnValueChanged.Add(engine::Forever, [&](bool value) { told.push_back(value); });
    const auto place = [&] { return made.Child("Knob")->LocalPosition().x; };
    EXPECT_EQ(place(), 26);
    toggle.SetValue(true);
    RunFrames(5);
    EXPECT_EQ(place(), 26) << "until it is switched on again";
    toggle.OnValueChange(true);
    RunFor(0.3);
    EXPECT_EQ(place(), 124 - 26);
    EXPECT_EQ(made.Get<engine::Image>().GetColor(), (engine::Color{0, 1, 0, 1}));
    toggle.SwitchValue();
    EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(ClubInputs, ASwipeIsLongEnoughAndCountsOnce) {
    Turn({1080, 1920});
    const struct {
        vec2 way;
        SwipeDirection expected;
    } cases[] = {{{-150, 0}, SwipeDirection::Right},
                 {{150, 0}, SwipeDirection::Left},
                 {{90, 0}, SwipeDirection::None},
                 {{120, 120}, SwipeDirection::Down},
                 {{0, -150}, SwipeDirection::Up}};
    auto& made = Make(R"({ "rect": { "size": [1000, 1000] }, "Image": {}, "SwipeDetector": {} })");
    std::vector<SwipeDirection> swipes;
    made.Get<SwipeDetector>().OnSwiped.Add(engine::Forever,
                                           [&](SwipeDirection direction) { swipes.push_back(direction); });
    for (const auto& [way, expected] : cases) {
        swipes.clear();
        const vec2 from{540, 960};
        Press(from);
        Slide(from, from + way);
        Slide(from + way, from + way * 1.05f);
        Release();
        EXPECT_EQ(swipes,
                  expected == SwipeDirection::None ? std::vector<SwipeDirection>() : std::vector{expected})
            << way.x << " " << way.y;
    }
}

TEST_F(ClubInputs, AnErrorHasASignBeforeEachLine) {
    auto& made =
        Make(R"({ "rect": {}, "ErrorMessage": { "enableOnDisplay": ["#Text"], "textComponent": "#Text" },
        "children": [{ "name": "Text", "rect": {}, "Label": {} }] })");
    auto& error = made.Get<ErrorMessage>();
    EXPECT_FALSE(made.Child("Text")->IsActive());
    error.ShowError("one\n\ntwo\n");
    EXPECT_TRUE(made.Child("Text")->IsActive());
    EXPECT_EQ(made.Child("Text")->Get<engine::Label>().GetText(),
              "<sprite=0, tint=1>one\n<sprite=0, tint=1>two\n");
    error.Hide();
    EXPECT_FALSE(made.Child("Text")->IsActive());
}

TEST_F(ClubInputs, OnlyKnownLinksInATextDoSomething) {
    Turn({1280, 720});
    Make(
        R"({ "name": "Links", "rect": { "size": [800, 100] }, "Label": { "size": 60, "text": "<link=terms>terms</link> plain <link=lost>lost</link>" },
        "TextURLLink": { "links": [{ "id": "terms", "on_pointer_click_event": [{ "target": "#Answer", "call": "Hide" }] }] },
        "children": [{ "name": "Answer", "rect": {}, "ErrorMessage": { "enableOnDisplay": ["#Answer/Sign"] }, "children": [{ "name": "Sign", "rect": {} }] }] })");
    auto& label = Find("Links")->Get<engine::Label>();
    auto& sign = *Find("Links")->Child("Answer/Sign");
    const auto characters = label.Characters();
    const auto tap = [&](std::size_t character) {
        sign.SetActive(true);
        const auto& at = characters[character];
        Tap(vec2(label.Object().ToWorld({(at.left + at.right) * 0.5f, at.baseline + 10, 0})));
        return !sign.IsActive();
    };
    EXPECT_TRUE(tap(1));
    EXPECT_FALSE(tap(8));
    EXPECT_FALSE(tap(characters.size() - 2));
}

}
