#include "engine/ui/Label.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/layout/DynamicLayoutText.h"
#include "quillory/club/layout/Fitters.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/SimpleLayout.h"
#include "quillory/club/layout/SizeLeftObjectPicker.h"
#include "quillory/club/layout/ToggleHeight.h"

namespace Quillory::Subscription::UI {

using engine::SceneObject;
using engine::vec2;
using testing::ElementsAre;

class ClubLayouts : public ClubStage {};

TEST_F(ClubLayouts, ChildrenStandInLineAndTheTotalFollows) {
    int changes = 0;
    auto& column = Make(R"({ "rect": { "size": [100, 0] }, "SimpleVerticalLayout":
        { "topPadding": 10, "botPadding": 20, "spacing": 5, "updateHeight": ["#"] }, "children": [
        { "rect": { "size": [10, 100] } }, { "name": "Middle", "rect": { "size": [10, 30] } }, { "rect": { "size": [10, 50] } }] })");
    column.Get<SimpleVerticalLayout>().OnSizeChanged.Add(engine::Forever, [&] { ++changes; });
    EXPECT_EQ(HeightOf(column), 10 + 100 + 5 + 30 + 5 + 50 + 20);
    column.Child("Middle")->SetActive(false);
    RunFrames(2);
    EXPECT_EQ(column.Children()[0]->LocalPosition().y, -10);
    EXPECT_EQ(column.Children()[2]->LocalPosition().y, -115);
    EXPECT_EQ(HeightOf(column), 185);
    EXPECT_EQ(changes, 1);

    const auto& empty =
        Make(R"({ "rect": {}, "SimpleHorizontalLayout": { "spacing": 8, "updateWidth": ["#"] } })");
    EXPECT_EQ(WidthOf(empty), 8);
}

TEST_F(ClubLayouts, ThePickerShowsTheFirstThatFitsOrTheLast) {
    for (const auto& [needs, shown] : {std::pair(200, "B"), std::pair(260, "C")}) {
        const auto& picker =
            Make(R"({ "rect": { "size": [100, 1000] }, "SizeLeftObjectPicker": {
                "holder": "#", "usedItems": ["#Used1", "#Used2"], "additionalRemoveSize": 50,
                "objectToShows": [{ "rectHolder": "#A", "rectFit": "#A" }, { "rectHolder": "#B", "rectFit": "#B" }, { "rectHolder": "#C", "rectFit": "#C" }] },
            "children": [{ "name": "Used1", "rect": { "size": [1, 300] } }, { "name": "Used2", "rect": { "size": [1, 400] } },
                { "name": "A", "rect": { "size": [1, 300] } }, { "name": "B", "rect": { "size": [1, )" +
                 std::to_string(needs) + R"(] } }, { "name": "C", "rect": { "size": [1, 900] } }] })");
        std::string active;
        for (const char* name : {"A", "B", "C"})
            if (picker.Child(name)->IsActive()) active += name;
        EXPECT_EQ(active, shown);
    }
}

TEST_F(ClubLayouts, SizesFollowOthersWithinTheirLimits) {
    const struct {
        float first, second, expected;
    } cases[] = {{100, 50, 200}, {600, 400, 750}, {300, 100, 400}};
    auto& sized = Make(
        R"({ "rect": { "size": [40, 0] }, "MinMaxRectSizeBasedOnTargets": { "local": "#", "targets": ["#A", null, "#B"] },
        "children": [{ "name": "A", "rect": {} }, { "name": "B", "rect": {} }] })");
    for (const auto& [first, second, expected] : cases) {
        sized.Child("A")->SetRectSize({1, first});
        sized.Child("B")->SetRectSize({1, second});
        RunFrames(1);
        EXPECT_EQ(sized.LocalRect().size, vec2(40, expected));
    }
}

TEST_F(ClubLayouts, ABoxIsAsWideAsItsLineAndWrapsLongOnes) {
    auto& box = Make(
        R"({ "rect": {}, "Label": { "size": 20 }, "DynamicLayoutText": { "rectTransform": "#", "text": "#", "padding": [20, 10] } })");
    auto& text = box.Get<DynamicLayoutText>();
    const auto& label = box.Get<engine::Label>();
    text.SetText("short");
    EXPECT_FLOAT_EQ(WidthOf(box), label.PreferredSize().x + 20);
    EXPECT_FLOAT_EQ(HeightOf(box), 75);
    text.SetText(std::string(200, 'w') + " " + std::string(20, 'i'));
    EXPECT_FLOAT_EQ(WidthOf(box), 650);
    EXPECT_FLOAT_EQ(HeightOf(box), label.PreferredSize(630).y + 10);
}

TEST_F(ClubLayouts, AFoldTurnsBackInTheMiddleOfItsWay) {
    auto& box = Make(
        R"({ "rect": { "size": [10, 50] }, "ToggleHeight": { "target": "#", "predefinedHeights": true, "contractedHeight": 50, "expandedHeight": 250 } })");
    auto& fold = box.Get<ToggleHeight>();
    std::vector<std::string> events;
    fold.ExpandStateChangeStarted.Add(engine::Forever,
                                      [&](bool state) { events.push_back(state ? "opens" : "closes"); });
    fold.ExpandStateChangeEnded.Add(engine::Forever,
                                    [&](bool state) { events.push_back(state ? "open" : "closed"); });
    fold.Toggle();
    RunFor(0.2);
    EXPECT_GT(HeightOf(box), 60);
    fold.Expand(true);
    fold.Toggle();
    RunFor(0.5);
    EXPECT_EQ(HeightOf(box), 50);
    EXPECT_THAT(events, ElementsAre("opens", "closes", "closed"));
}

TEST_F(ClubLayouts, FittersCopyWhatTheyReferTo) {
    auto& reference =
        Make(R"({ "name": "Reference", "rect": { "size": [400, 300] }, "scale": [2, 0.5, 1], "children": [
        { "name": "High", "rect": {}, "MatchHeight": { "referenceRect": "#" } }] })");
    const auto& high = *reference.Child("High");
    EXPECT_EQ(HeightOf(high), 150);
    RunFrames(1);
    reference.SetRectSize({400, 600});
    RunFrames(2);
    EXPECT_EQ(HeightOf(high), 150) << "until it is told to look again";
    SafeAreaHelper::OnSafeAreaChanged();
    reference.SetRectSize({400, 800});
    RunFrames(1);
    EXPECT_EQ(HeightOf(high), 400);

    const auto& wide = Make(
        R"({ "rect": {}, "children": [{ "name": "Reference", "rect": { "size": [400, 1] }, "scale": [2, 1, 1] },
        { "name": "Wide", "rect": {}, "scale": 0.5, "MatchWidth": { "referenceRect": "#Reference" } }] })");
    EXPECT_EQ(WidthOf(*wide.Child("Wide")), 400);

    const auto& widest =
        Make(R"({ "rect": {}, "MatchWidestTarget": { "local": "#", "targets": ["#A", null, "#B"] },
        "children": [{ "name": "A", "rect": { "size": [120, 1] } }, { "name": "B", "rect": { "size": [300, 1] } }] })");
    RunFrames(1);
    EXPECT_EQ(WidthOf(widest), 300);

    const auto& turned = Make(R"({ "rect": {}, "RotatedRTFitter": {} })");
    EXPECT_EQ(turned.LocalRect().size, vec2(HeightOf(page), WidthOf(page)));
}

}
