#include "engine/ui/GraphicModifier.h"

#include "engine/Authored.h"
#include "engine/drawing/Pixels.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiStage.h"

namespace engine {
namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, White{1, 1, 1, 1};

class GraphicModifierTest : public UiStage {
protected:
    /// A plain picture with a modifier in its authored form.
    Image& Make(const std::string& modifier) {
        return Authored<Image>(R"({ "rect": { "size": [100, 100] }, "Image": {}, )" + modifier + " }", &page);
    }
    /// Of the corners that the canvas paints, from the lower left clockwise.
    std::vector<std::uint32_t> PaintedColors() {
        DrawList list;
        PaintCanvas(canvas, list);
        std::vector<std::uint32_t> colors;
        for (const Vertex& vertex : list.Vertices()) colors.push_back(vertex.color);
        return colors;
    }
    static std::vector<std::uint32_t> Packed(std::initializer_list<Color> colors) {
        std::vector<std::uint32_t> packed;
        for (const Color& color : colors) packed.push_back(engine::Packed(color));
        return packed;
    }
};

TEST_F(GraphicModifierTest, AGradientReplacesTheColorButFadesWithItsSurroundings) {
    constexpr Color Unseen{0.5f, 0.5f, 0.5f, 0};
    Box("plain", page, {0, 0}, {100, 50}).Get<Graphic>().SetColor(Unseen);
    EXPECT_TRUE(PaintedColors().empty());
    Graphic& graphic = Make(R"("CornerGradient": {
        "topLeft": "#ff0000", "topRight": "#00ff00", "bottomLeft": "#0000ff", "bottomRight": "#ffffff" })");
    graphic.SetColor(Unseen);
    EXPECT_EQ(PaintedColors(), Packed({Blue, Red, Green, White}));

    page.Add<CanvasGroup>().alpha = 0.5f;
    EXPECT_EQ(PaintedColors()[1], engine::Packed({1, 0, 0, 0.5f}));
    graphic.SetColor(Red);
    graphic.Object().Get<CornerGradient>().SetEnabled(false);
    EXPECT_EQ(PaintedColors()[0], engine::Packed({1, 0, 0, 0.5f}));
}

TEST_F(GraphicModifierTest, AGradientRunsEvenlyOverTheSlicesOfAPicture) {
    static Texture& texture = Texture::FromPixels("panel", {8, 8}, std::vector<std::uint8_t>(256, 255));
    auto sprite = Sprite::FromTexture(texture);
    const_cast<Sprite&>(*sprite).border = vec4(2);
    Image& image = Make(R"("CornerGradient": {
        "topLeft": "#00ff00", "topRight": "#ffff00", "bottomLeft": "#000000", "bottomRight": "#ff0000" })");
    image.SetSprite(sprite);
    image.SetType(Image::Type::Sliced);

    DrawList list;
    PaintCanvas(canvas, list);
    ASSERT_EQ(list.Vertices().size(), 9 * 4u);
    for (const Vertex& vertex : list.Vertices()) {
        const vec2 share = (vec2(vertex.position) - Middle + 50.0f) / 100.0f;
        EXPECT_EQ(vertex.color, engine::Packed({share.x, share.y, 0, 1}));
    }
}

TEST_F(GraphicModifierTest, ModifiersActInTheirOrderOnTheColorAsOfNow) {
    Graphic& graphic = Make(R"("Outline": { "color": "#0000ff", "width": 3 })");
    graphic.SetColor({1, 1, 1, 0.5f});
    auto painted = PaintedColors();
    EXPECT_EQ(painted.front(), engine::Packed({0, 0, 1, 0.5f}))
        << "behind, and as transparent as the graphic";
    EXPECT_EQ(painted.back(), engine::Packed({1, 1, 1, 0.5f}));

    graphic.SetColor(Red);
    EXPECT_EQ(PaintedColors().back(), engine::Packed(Red));
    SceneObject::Destroy(graphic.Object().Get<Outline>());
    RunFrames(1);
    EXPECT_EQ(PaintedColors(), Packed({Red, Red, Red, Red}));
}

class OutlineTest : public PixelStage {};

/// A picture of two colours on a canvas over 100 x 100 pixels.
TEST_F(OutlineTest, IsOfOneColorAroundAPictureOfMany) {
    static Texture& texture =
        Texture::FromPixels("two colours", {2, 1}, std::vector<std::uint8_t>{255, 0, 0, 255, 0, 255, 0, 255},
                            Texture::Filter::Sharp);
    SceneObject& page = SceneObject::Create("Canvas");
    page.Add<Canvas>();
    const char* const picture = R"({
        "rect": { "size": [40, 40] }, "Image": {}, "Outline": { "color": "#0000ff", "width": 10 } })";
    Authored<Image>(picture, &page).SetSprite(Sprite::FromTexture(texture));
    RunFrames(1);
    EXPECT_EQ(ColorAt({-1, 0}), "r");
    EXPECT_EQ(ColorAt({1, 0}), "g");
    for (const vec2 beside : {vec2(-2.5f, 0), {2.5f, 1.5f}, {0, 2.8f}, {0.5f, -2.5f}})
        EXPECT_EQ(ColorAt(beside), "b");
    EXPECT_EQ(ColorAt({3.5f, 0}), "");
}

}
}
