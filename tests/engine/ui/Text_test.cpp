#include "engine/ui/letters/Text.h"

#include <gmock/gmock.h>

#include "engine/text/Utf8.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiStage.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::string Written(const MarkedText& text) {
    std::string written;
    for (const MarkedCharacter& character : text.characters) AppendUtf8(written, character.code);
    return written;
}

TEST(Markup, IsTakenOutOfTheTextAndWhatIsNoneStays) {
    const std::pair<const char*, const char*> cases[] = {
        {"a <color=#ff0000>red</color> b", "a red b"},
        {"one<br>two", "one\ntwo"},
        {"5 < 6 > 4", "5 < 6 > 4"},
        {"<b>bold</b>", "<b>bold</b>"},
        {"<color=nonsense>x", "<color=nonsense>x"},
        {"</color>", "</color>"},
        {"<size=-5>x</size>", "<size=-5>x</size>"},
        {"<link=home>go", "go"},
        {"<", "<"},
        {"\xff<br>", "\xef\xbf\xbd\n"},
    };
    for (const auto& [text, written] : cases)
        EXPECT_EQ(Written(ReadMarkup(text, 10, Color(), true)), written);
    EXPECT_EQ(Written(ReadMarkup("<br>", 10, Color(), false)), "<br>");
}

TEST(Markup, ColoursSizesAndIconsNest) {
    const Color plain{0, 0, 0, 1};
    const MarkedText text = ReadMarkup(
        "a<size=200%>b<color=#ff000080>c</size>d</color><sprite=1, tint=1><sprite=0>", 10, plain, true);
    const auto& characters = text.characters;
    ASSERT_EQ(characters.size(), 6u);
    EXPECT_EQ(characters[1].size, 20);
    EXPECT_EQ(characters[1].color, plain);
    EXPECT_EQ(characters[2].color.r, 1);
    EXPECT_EQ(characters[3].size, 10);
    EXPECT_EQ(characters[3].color.r, 1);
    EXPECT_EQ(characters[4].icon, 1);
    EXPECT_EQ(characters[4].color, plain);
    EXPECT_EQ(characters[5].color, Color()) << "an icon without a tint has its own colours";
}

class LabelTest : public UiStage {
protected:
    Label& Write(const std::string& text, vec2 size) {
        SceneObject& object = SceneObject::Create("label", &page);
        object.SetPlacement({.sizeDelta = size});
        auto& label = object.Add<Label>();
        label.SetText(text);
        return label;
    }
    static std::vector<std::string> LinesOf(Label& label) {
        std::vector<std::string> lines;
        for (const TextLine& line : label.Lines()) {
            lines.emplace_back();
            for (const TextCharacter& character : label.Characters().subspan(line.first, line.count))
                AppendUtf8(lines.back(), character.code);
        }
        return lines;
    }
};

TEST_F(LabelTest, LinesBreakBetweenWordsAndBetweenIdeographsButNotBeforeClosingMarks) {
    const float word = MeasureText("wander", TextStyle()).x;
    EXPECT_THAT(LinesOf(Write("wander wander", {word * 1.5f, 100})), ElementsAre("wander ", "wander"));
    const float four = MeasureText("小小小小", TextStyle()).x;
    EXPECT_THAT(LinesOf(Write("小小小小，小", {four, 100})), ElementsAre("小小小", "小，小"));
    EXPECT_THAT(LinesOf(Write("wander", {word * 0.6f, 100})).size(), 2) << "a word without room is cut";
    EXPECT_THAT(LinesOf(Write("a\n", {word, 100})), ElementsAre("a\n", ""));
}

TEST_F(LabelTest, TheWidthThatATextPrefersHoldsItInOneLine) {
    for (const char* text : {"Hello", "连击 +7", "AVAToWa, a longer line of words."}) {
        auto& label = Write(text, {0, 0});
        label.Object().SetRectSize({label.PreferredSize().x, 50});
        EXPECT_EQ(label.Lines().size(), 1u) << text;
    }
}

TEST_F(LabelTest, TakesTheLargestSizeThatFitsWithoutCuttingWords) {
    auto& label = Write("Wonderful day", {150, 200});
    TextStyle style = label.Style();
    style.size = 100;
    style.fits = true;
    label.SetStyle(style);
    const float size = label.Characters().front().size;
    EXPECT_LE(MeasureText("Wonderful", {.size = size}).x, 150.1f);
    EXPECT_GT(MeasureText("Wonderful", {.size = size + 1}).x, 150);
    EXPECT_EQ(label.Lines().size(), 2u);
}

TEST_F(LabelTest, EditedCharactersStayUntilTheTextChanges) {
    auto& label = Write("ab", {200, 50});
    label.Characters()[1].colors.fill({1, 0, 0, 1});
    label.PushCharacters();
    RunFrames(2);
    EXPECT_EQ(label.Characters()[1].colors[0].g, 0);
    EXPECT_LE(label.Characters()[0].right, label.Characters()[1].left + 2);
    label.SetText("cd");
    EXPECT_EQ(label.Characters()[1].colors[0].g, 1);
}

TEST_F(LabelTest, KnowsTheLinkUnderAFinger) {
    auto& label = Write("see <link=privacy>here</link>", {400, 50});
    const auto characters = label.Characters();
    const auto pixel = [&](const TextCharacter& character) {
        return vec2(
            label.Object().ToWorld({(character.left + character.right) / 2, character.baseline + 5, 0}));
    };
    EXPECT_EQ(label.LinkAt(pixel(characters[5])), "privacy");
    EXPECT_EQ(label.LinkAt(pixel(characters[0])), "");
}

}
}
