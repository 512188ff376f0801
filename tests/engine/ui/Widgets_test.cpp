#include <gmock/gmock.h>
#include <SDL.h>

#include "engine/Authored.h"
#include "engine/input/Keyboard.h"
#include "engine/settings/Platform.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiStage.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"

namespace engine {
namespace {

using testing::ElementsAre;

class WidgetTest : public UiStage {};

class Tally : public Component {
public:
    void Count(int by) { sum += by; }
    int sum = 0;
};
const Registered<Tally> registered{Registered<Tally>("Tally").Calls("Count", &Tally::Count)};

TEST_F(WidgetTest, AnAuthoredButtonCallsWhatItIsTiedToInEachCopy) {
    SceneObject& original = Authored(R"({
        "rect": { "size": [100, 100] }, "Image": {},
        "Button": { "calls": [{ "target": "#Shelf", "call": "Count", "argument": "3" }] },
        "children": [{ "name": "Shelf", "Tally": {} }]
    })");
    const SceneObject& copy = Instantiate(original, &page);
    Tap(Middle);
    EXPECT_EQ(copy.FindInChildren<Tally>()->sum, 3);
}

TEST_F(WidgetTest, ColoursOfAButtonFadeInRealTimeWhileTheGameStands) {
    SceneObject& box = Box("button", page, {0, 0}, {100, 100});
    auto& button = box.Add<Button>();
    button.colors.pressed = {0, 0, 0, 1};
    Time::SetScale(0);
    Press(Middle);
    RunFor(0.05);
    const float half = box.Get<Graphic>().Tint().r;
    EXPECT_GT(half, 0);
    EXPECT_LT(half, 1);
    RunFor(0.1);
    EXPECT_EQ(box.Get<Graphic>().Tint().r, 0);
    Release();
    Time::SetScale(1);
}

TEST_F(WidgetTest, AToggleTellsOnlyChanges) {
    auto& toggle = Box("toggle", page, {0, 0}, {100, 100}).Add<Toggle>();
    std::vector<bool> heard;
    toggle.OnChanged.Add(&canvas, [&](bool on) { heard.push_back(on); });
    toggle.SetOn(false);
    toggle.SetOn(true);
    toggle.SetWithoutNotice(false);
    Tap(Middle);
    EXPECT_THAT(heard, ElementsAre(true, true));
}

class ScrollTest : public WidgetTest {
protected:
    ScrollTest() {
        view.content = content;
        RunFrames(1);
    }
    SceneObject& window = Box("window", page, {0, 0}, {200, 200});
    SceneObject& content = Box("content", window, {0, -400}, {200, 1000});
    ScrollView& view = window.Add<ScrollView>();
};

TEST_F(ScrollTest, ZeroIsTheBottomAndEverybodyMayMoveTheContent) {
    EXPECT_FLOAT_EQ(view.NormalizedPosition().y, 1);
    view.SetVerticalPosition(0);
    EXPECT_FLOAT_EQ(content.Placement().anchoredPosition.y, 400);

    int changes = 0;
    view.OnChanged.Add(&canvas, [&](vec2) { ++changes; });
    RunFrames(1);
    EXPECT_EQ(changes, 1);
    content.SetAnchoredPosition({0, 100});
    RunFrames(5);
    EXPECT_EQ(changes, 2);
    EXPECT_FLOAT_EQ(content.Placement().anchoredPosition.y, 100)
        << "inside its bounds it stays where it was put";
}

TEST_F(ScrollTest, BeyondItsEndItSpringsBackOrStops) {
    for (const auto movement : {ScrollView::Movement::Elastic, ScrollView::Movement::Clamped}) {
        view.movement = movement;
        view.SetVerticalPosition(1);
        Press(Middle);
        Slide(Middle, Middle - vec2(0, 90));
        EXPECT_EQ(view.NormalizedPosition().y > 1.01f, movement == ScrollView::Movement::Elastic);
        Release();
        RunFor(1.5);
        EXPECT_NEAR(view.NormalizedPosition().y, 1, 1e-3);
    }
}

TEST_F(ScrollTest, AThrowGlidesOnAndAFingerStopsIt) {
    Press(Middle);
    Slide(Middle, Middle + vec2(0, 90));
    const float atRelease = content.Placement().anchoredPosition.y;
    Release();
    RunFor(0.2);
    EXPECT_GT(content.Placement().anchoredPosition.y, atRelease + 20);
    Press(Middle);
    const float stopped = content.Placement().anchoredPosition.y;
    RunFor(0.2);
    EXPECT_EQ(content.Placement().anchoredPosition.y, stopped);
    Release();
}

class InputTest : public WidgetTest {
protected:
    InputTest() {
        SceneObject& box = Box("field", page, {0, 0}, {300, 50});
        SceneObject& text = SceneObject::Create("text", &box);
        text.SetPlacement({.sizeDelta = {300, 50}});
        field = &box.Add<InputField>();
        field->label = text.Add<Label>();
        lines.clear();
        field->OnEndEdit.Add(&canvas, [](const std::string& line) { lines.push_back(line); });
    }
    static void Type(std::string_view text) {
        Keyboard::Type(text);
        RunFrames(1);
    }
    static void Strike(Key key) {
        Keyboard::Press({key});
        RunFrames(1);
    }
    InputField* field = nullptr;
    /// A field that is left in mid-word gives its line when the stage is cleared away.
    static inline std::vector<std::string> lines;
};

TEST_F(InputTest, AClickSelectsAllAndEnterGivesTheLine) {
    field->SetText("old");
    Tap(Middle);
    Type("héllo");
    Strike(Key::Left);
    Strike(Key::Backspace);
    EXPECT_EQ(field->GetText(), "hélo");
    EXPECT_EQ(field->CaretPosition(), 3);
    Strike(Key::Enter);
    EXPECT_THAT(lines, ElementsAre("hélo"));
    EXPECT_FALSE(Keyboard::IsTyping());
}

TEST_F(InputTest, APressElsewhereEndsTheEdit) {
    Tap(Middle);
    Type("a");
    Tap({10, 10});
    EXPECT_THAT(lines, ElementsAre("a"));
    Type("b");
    EXPECT_EQ(field->GetText(), "a");
}

TEST_F(InputTest, TextsComeFromTheClipboardAndGoThereExceptPasswords) {
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
    const auto command = [](Key key) {
        Keyboard::Press({.key = key, .withCommand = true});
        RunFrames(1);
    };
    Platform::CopyToClipboard("level\n5");
    field->BeginEdit();
    command(Key::V);
    EXPECT_EQ(field->GetText(), "level5");
    command(Key::A);
    command(Key::X);
    EXPECT_EQ(field->GetText(), "");
    EXPECT_EQ(Platform::CopiedText(), "level5");
    field->SetContent(InputField::Content::Password);
    Type("secret");
    command(Key::A);
    command(Key::C);
    EXPECT_EQ(Platform::CopiedText(), "level5");
    SDL_Quit();
}

TEST_F(InputTest, TakesOnlyWhatItsContentAllows) {
    using enum InputField::Content;
    const std::tuple<InputField::Content, const char*, const char*> cases[] = {
        {Standard, "a b\n", "a b"},
        {WholeNumber, "-12a-3.4", "-1234"},
        {DecimalNumber, "1.5.2", "1.52"},
        {Email, "a b@c", "ab@c"},
    };
    for (const auto& [content, typed, text] : cases) {
        field->SetContent(content);
        field->SetText("");
        field->BeginEdit();
        for (const char* at = typed; *at; ++at) Type(std::string_view(at, 1));
        EXPECT_EQ(field->GetText(), text);
        field->EndEdit();
    }
}

TEST_F(WidgetTest, ADropdownChoosesByItsListAndClosesWhenSomethingElseIsPressed) {
    SceneObject& box = Box("dropdown", page, {0, 200}, {200, 40});
    SceneObject& list = Box("list", box, {0, -100}, {200, 100});
    SceneObject& item = Box("item", list, {0, 0}, {200, 100});
    item.Add<Button>();
    list.SetActive(false);
    auto& dropdown = box.Add<Dropdown>();
    dropdown.list = list;
    dropdown.item = item.Get<Button>();
    dropdown.SetOptions({"a", "b"});
    int chosen = -1;
    dropdown.OnChanged.Add(&canvas, [&](int option) { chosen = option; });

    Tap({640, 560});
    EXPECT_TRUE(list.IsActive());
    Tap({640, 460});
    EXPECT_EQ(chosen, 1) << "the last of the items, which lie over each other here";
    EXPECT_FALSE(list.IsActive());

    Tap({640, 560});
    Tap({10, 10});
    EXPECT_FALSE(list.IsActive());
}

TEST_F(WidgetTest, ASliderFollowsTheFingerInWholeNumbers) {
    SceneObject& line = Box("slider", page, {0, 0}, {200, 40});
    auto& slider = line.Add<Slider>();
    slider.SetRange(0, 10);
    slider.takesWholeNumbers = true;
    Press({590, 360});
    EXPECT_EQ(slider.Value(), 2) << "halves go to the even neighbour";
    Slide({590, 360}, {900, 400});
    EXPECT_EQ(slider.Value(), 10);
    Release();
}

}
}
