#include "engine/input/Keyboard.h"
#include "quillory/browser/BrowserStage.h"

using engine::Key;
using engine::Keyboard;
using engine::Middle;

using WebForm = Quillory::BrowserStage;

TEST_F(WebForm, TakesWhatIsTyped) {
    AddPage(
        "/form",
        "<form onsubmit=\"sendToGame('sent ' + field.value); return false\">"
        "<input id=field oninput='sendToGame(value)' style='position:fixed;inset:0;width:100%;height:50%'>"
        "<input type=checkbox onchange=\"sendToGame('ticked')\" "
        "style='position:fixed;inset:50% 0 0 0;width:100%;height:50%;margin:0'></form>");
    const engine::vec2 field = Middle + engine::vec2(0, 150);
    browser.OpenURL(address + "/form");
    ASSERT_TRUE(RunUntilEvent("finished " + address + "/form"));
    ASSERT_TRUE(RunUntilQuiet());
    Tap(field);
    browser.ExecuteJS("setTimeout(() => sendToGame('still here'), 300)");
    ASSERT_TRUE(RunUntilEvent("heard still here"));
    EXPECT_FALSE(Keyboard::IsTyping()) << "forms are not allowed";

    browser.SetDisplayOptions({.input_html_tags_enabled = true});
    Tap(field);
    ASSERT_TRUE(RunUntil(&Keyboard::IsTyping));
    const auto hears = [this](const std::string& text) { return RunUntilEvent("heard " + text); };
    for (const char* letter : {"Z", "o", "ë"}) Keyboard::Type(letter);
    EXPECT_TRUE(hears("Zoë"));
    Keyboard::Press({.key = Key::Backspace});
    EXPECT_TRUE(hears("Zo"));
    Keyboard::Type("é à l’école 🦉 東京");  // as a phone's keyboard gives whole words
    EXPECT_TRUE(hears("Zoé à l’école 🦉 東京"));
    Keyboard::Press({.key = Key::Home});
    Keyboard::Press({.key = Key::Delete});
    EXPECT_TRUE(hears("oé à l’école 🦉 東京"));
    Keyboard::Press({.key = Key::Right});
    Keyboard::Press({.key = Key::End, .withShift = true});
    Keyboard::Type("!");
    EXPECT_TRUE(hears("o!"));
    Keyboard::Press({.key = Key::Enter});
    EXPECT_TRUE(hears("sent o!"));

    Tap(Middle - engine::vec2(0, 150));
    EXPECT_TRUE(hears("ticked"));
    EXPECT_TRUE(RunUntil([] { return !Keyboard::IsTyping(); })) << "a box takes no letters";
    Tap(field);
    ASSERT_TRUE(RunUntil(&Keyboard::IsTyping));
    browser.OpenURL(address + "/first");
    EXPECT_TRUE(RunUntil([] { return !Keyboard::IsTyping(); })) << "the field is gone";
}

TEST_F(WebForm, ScrollsUnderAFinger) {
    AddPage("/long",
            "<p style='height:5000px'>A long story<script>"
            "onscroll = () => { if (scrollY > 50) sendToGame('scrolled') }</script>");
    browser.OpenURL(address + "/long");
    ASSERT_TRUE(RunUntilEvent("finished " + address + "/long"));
    ASSERT_TRUE(RunUntilQuiet());
    Press(Middle);
    Slide(Middle, Middle + engine::vec2(0, 300));
    Release();
    EXPECT_TRUE(RunUntilEvent("heard scrolled"));
}
