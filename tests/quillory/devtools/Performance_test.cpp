#include <gmock/gmock.h>

#include "engine/files/Json.h"
#include "engine/objects/authored/ObjectReader.h"
#include "engine/Stage.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "quillory/base/devtools/performance/Graph.h"
#include "quillory/base/devtools/performance/PerformanceMonitor.h"
#include "quillory/base/devtools/performance/PerformancePopUp.h"

using engine::SceneObject;
using testing::ElementsAre;

namespace Quillory::PerformanceMonitor {
namespace {

const engine::Color Red{1, 0, 0, 1};
const engine::Color Yellow{1, 1, 0, 1};
const engine::Color Green{0, 1, 0, 1};

/// Six points over 6 seconds, 120 units high, over bands up to 30, 50 and 60.
class GraphTest : public engine::Stage {
protected:
    GraphTest() {
        object.SetPlacement({.sizeDelta = {100, 120}});
        struct Setter final : engine::FieldVisitor {
            void Visit(const char* name, const engine::FieldType&, void* value) override {
                if (name == std::string_view("dataLength")) *static_cast<int*>(value) = 6;
            }
        } setter;
        line.Fields(setter);
        line.SetSections({{{}, Green, 40, 60, {}}, {{}, Yellow, 40, 50, {}}, {{}, Red, 40, 30, {}}});
        line.Init(6);
    }
    SceneObject& object = SceneObject::Create("line");
    UILineRenderer& line = object.Add<UILineRenderer>();
};

TEST_F(GraphTest, EachBandTakesItsOwnShareOfTheHeight) {
    const std::pair<float, float> cases[] = {{15, 20},  {30, 40},  {40, 60}, {55, 100},
                                             {60, 120}, {99, 120}, {0, 0},   {-5, 0}};
    for (const auto& [value, height] : cases) {
        RunFor(1.01);
        line.AddValue(value);
        EXPECT_NEAR(line.Heights().back(), height, 0.01) << value;
    }
}

TEST_F(GraphTest, TheLightFollowsADipUntilItHasLeftTheWindow) {
    RunFor(8);
    line.AddValue(60);
    EXPECT_THAT(line.Heights(), ElementsAre(0, 120, 120, 120, 120, 120)) << "a long pause fills all but one";
    RunFor(1.01);
    line.AddValue(30);
    EXPECT_EQ(line.MinValueColor(), Red) << "an edge belongs to the band below";
    line.AddValue(1);
    EXPECT_EQ(line.Heights().back(), 40) << "too soon for another point";
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(line.MinValueColor(), Red);
        RunFor(1.01);
        line.AddValue(45);
    }
    EXPECT_EQ(line.MinValueColor(), Yellow);
}

TEST(PerformancePopUpTest, WritesDigitsInTheirPlaces) {
    const auto write = [](int value) {
        return std::string{PerformancePopUp::GetPlace(value, 100, false),
                           PerformancePopUp::GetPlace(value, 10, true),
                           PerformancePopUp::GetPlace(value, 1, true)};
    };
    EXPECT_EQ(write(60), " 60");
    EXPECT_EQ(write(5), " 05");
    EXPECT_EQ(write(1234), "234");
}

class PopUpTest : public engine::Stage {};

TEST_F(PopUpTest, OpensAndClosesToTheSameHeights) {
    SceneObject& page = SceneObject::Create("page");
    page.Add<engine::Canvas>();
    SceneObject& popUp =
        engine::Instantiate(engine::Templates::Load("quillory/console/performance/pop-up"), &page);
    RunFrames(2);
    auto& panel = popUp.Get<PerformancePopUp>();
    EXPECT_EQ(popUp.Child("FrameRate/Text")->Get<engine::Label>().GetText(), "FPS:  60");
    const auto heights = [&] {
        RunFrames(1);
        std::vector<float> all{popUp.LocalRect().size.y};
        for (const SceneObject* child : popUp.Children()) all.push_back(child->LocalRect().size.y);
        return all;
    };
    panel.ExpandCollapse();
    const auto open = heights();
    panel.ExpandCollapse();
    const auto closed = heights();
    EXPECT_GT(open[0], closed[0] + 200);
    panel.ExpandCollapse();
    EXPECT_EQ(heights(), open);
    panel.ExpandCollapse();
    EXPECT_EQ(heights(), closed);
}

TEST_F(PopUpTest, TheOverlayOfFrameTimesStandsOnce) {
    SceneObject::Create("first", &root).Add<PerformanceMonitor>();
    RunFrames(2);
    SceneObject::Create("second", &root).Add<PerformanceMonitor>();
    RunFor(1.1);
    const auto all = engine::Scenes::FindAll<PerformanceMonitor>();
    ASSERT_EQ(all.size(), 1u);
    EXPECT_EQ(all[0]->Object().name, "PerformanceMonitorCanvas");
    EXPECT_NEAR(all[0]->FramesPerSecond(), 60, 1);
}

}
}
