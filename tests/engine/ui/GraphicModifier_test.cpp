#include "engine/ui/GraphicModifier.h"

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

    SceneObject& box = Box("box", page, {0, 0}, {100, 50});
    Graphic& graphic = box.Get<Graphic>();
};

TEST_F(GraphicModifierTest, AGradientReplacesTheColorButFadesWithItsSurroundings) {
    graphic.SetColor({0.5f, 0.5f, 0.5f, 0});
    EXPECT_TRUE(PaintedColors().empty());
    auto& gradient = box.Add<CornerGradient>();
    gradient.SetColors({.topLeft = Red, .topRight = Green, .bottomLeft = Blue, .bottomRight = White});
    EXPECT_EQ(PaintedColors(), Packed({Blue, Red, Green, White}));

    page.Add<CanvasGroup>().alpha = 0.5f;
    EXPECT_EQ(PaintedColors()[1], engine::Packed({1, 0, 0, 0.5f}));
    graphic.SetColor(Red);
    gradient.SetEnabled(false);
    EXPECT_EQ(PaintedColors()[0], engine::Packed({1, 0, 0, 0.5f}));
}

TEST_F(GraphicModifierTest, AGradientRunsEvenlyOverTheSlicesOfAPicture) {
    SceneObject& panel = SceneObject::Create("panel", &page);
    panel.SetPlacement({.sizeDelta = {100, 100}});
    box.SetActive(false);
    static Texture& texture = Texture::FromPixels("panel", {8, 8}, std::vector<std::uint8_t>(256, 255));
    auto sprite = Sprite::FromTexture(texture);
    const_cast<Sprite&>(*sprite).border = vec4(2);
    auto& image = panel.Add<Image>();
    image.SetSprite(sprite);
    image.SetType(Image::Type::Sliced);
    panel.Add<CornerGradient>().SetColors({.topLeft = {0, 1, 0, 1},
                                           .topRight = {1, 1, 0, 1},
                                           .bottomLeft = {0, 0, 0, 1},
                                           .bottomRight = {1, 0, 0, 1}});

    DrawList list;
    PaintCanvas(canvas, list);
    ASSERT_EQ(list.Vertices().size(), 9 * 4u);
    for (const Vertex& vertex : list.Vertices()) {
        const vec2 share = (vec2(vertex.position) - Middle + 50.0f) / 100.0f;
        EXPECT_EQ(vertex.color, engine::Packed({share.x, share.y, 0, 1}));
    }
}

TEST_F(GraphicModifierTest, ModifiersActInTheirOrderOnTheColorAsOfNow) {
    graphic.SetColor({1, 1, 1, 0.5f});
    auto& outline = box.Add<Outline>();
    outline.SetColor({0, 0, 1, 1});
    outline.SetWidth(3);
    auto painted = PaintedColors();
    EXPECT_EQ(painted.front(), engine::Packed({0, 0, 1, 0.5f}))
        << "behind, and as transparent as the graphic";
    EXPECT_EQ(painted.back(), engine::Packed({1, 1, 1, 0.5f}));

    graphic.SetColor(Red);
    EXPECT_EQ(PaintedColors().back(), engine::Packed(Red));
    outline.SetColor(Green);
    EXPECT_EQ(PaintedColors().front(), engine::Packed(Green));
    SceneObject::Destroy(outline);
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
    SceneObject& picture = SceneObject::Create("picture", &page);
    picture.SetPlacement({.sizeDelta = {40, 40}});
    picture.Add<Image>().SetSprite(Sprite::FromTexture(texture));
    auto& outline = picture.Add<Outline>();
    outline.SetColor(Blue);
    outline.SetWidth(10);
    RunFrames(1);
    EXPECT_EQ(ColorAt({-1, 0}), "r");
    EXPECT_EQ(ColorAt({1, 0}), "g");
    for (const vec2 beside : {vec2(-2.5f, 0), {2.5f, 1.5f}, {0, 2.8f}, {0.5f, -2.5f}})
        EXPECT_EQ(ColorAt(beside), "b");
    EXPECT_EQ(ColorAt({3.5f, 0}), "");
}

}
}
