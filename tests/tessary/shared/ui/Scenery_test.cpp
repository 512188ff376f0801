#include "engine/ui/Label.h"
#include "tessary/shared/ui/texts/ColorTextEffect.h"
#include "tessary/shared/ui/UiKit.h"

namespace Tessary::Shared::UI {

class Scenery : public UiKit {};

TEST_F(Scenery, AGradientRunsOnceAcrossTheMiddleOfAText) {
    SceneObject& object = Make(
        R"({ "rect": { "size": [400, 80] }, "Label": { "color": "#ffffff" }, "ColorTextEffect": { "text": "#" } })");
    const engine::Gradient gradient{{{0, {0, 0, 0, 1}}, {1, {1, 0, 0, 1}}}};
    object.Get<ColorTextEffect>().SetText("né ", "12", "/24", {.gradient = gradient, .applyOnUpdate = true});
    auto& label = object.Get<engine::Label>();
    const auto reds = [&](int character) {
        const auto& colors = label.Characters()[character].colors;
        return vec2(colors[0].r, colors[2].r);
    };
    label.SetColor({1, 1, 1, 1});
    RunFrames(1);
    EXPECT_EQ(label.GetText(), "né 12/24");
    EXPECT_EQ(reds(2), vec2(1, 1));
    EXPECT_EQ(reds(3), vec2(0, 0.5f));
    EXPECT_EQ(reds(4), vec2(0.5f, 1));
    EXPECT_EQ(label.Characters()[5].colors[0].g, 1);
}

TEST_F(Scenery, FiguresShrinkWithDepthAndNoTwoLieInOnePlane) {
    const char* figure =
        R"({ "position": [0, 0, 13], "scale": 2, "DepthScaler": { "incrementOffset": true } })";
    const SceneObject& first = Make(figure, &root);
    const SceneObject& second = Make(figure, &root);
    RunFrames(1);
    EXPECT_NEAR(first.LocalScale().x, 1.5f, 1e-4);
    EXPECT_NEAR(second.Position().z - first.Position().z, 0.0001f, 2e-6);
}

}
