// What sprites, lines, trails and textures look like on the screen.
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/Pixels.h"
#include "engine/drawing/TrailRenderer.h"

namespace engine {
namespace {

class ShapesTest : public PixelStage {
protected:
    /// 3 x 1 pixels: red, green, blue, with borders of one pixel at the left and right.
    static Asset<Sprite> Flag() {
        static Texture& texture = Texture::FromPixels(
            "flag", {3, 1}, std::array<std::uint8_t, 12>{255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255},
            Texture::Filter::Sharp);
        auto sprite = Sprite::FromTexture(texture);
        sprite->border = {1, 0, 1, 0};
        return sprite;
    }
};

TEST_F(ShapesTest, BordersKeepTheirWidthWhenASpriteIsStretched) {
    auto& renderer = SceneObject::Create("Flag").Add<SpriteRenderer>();
    renderer.sprite = Flag();
    renderer.Object().SetLocalScale(100);
    renderer.size = {0.08f, 0.02f};
    RunFrames(1);
    EXPECT_EQ(ColorAt({-3.5f, 0}), "r");
    EXPECT_EQ(ColorAt({-2.5f, 0}), "g");
    EXPECT_EQ(ColorAt({2.5f, 0}), "g");
    EXPECT_EQ(ColorAt({3.5f, 0}), "b");

    renderer.flipX = true;
    RunFrames(1);
    EXPECT_EQ(ColorAt({-3.5f, 0}), "b");

    renderer.fit = SpriteFit::Tiled;
    renderer.flipX = false;
    RunFrames(1);
    EXPECT_EQ(ColorAt({-3.5f, 0}), "r");
    EXPECT_EQ(ColorAt({-0.5f, 0}), "r");
    EXPECT_EQ(ColorAt({2.5f, 0}), "r");
    EXPECT_EQ(ColorAt({3.5f, 0}), "g") << "the last tile is cut off";
}

TEST_F(ShapesTest, ALineShowsItsShare) {
    auto& line = SceneObject::Create("Line").Add<LineRenderer>();
    line.points = {{-4, 0, 0}, {0, 0, 0}, {0, 4, 0}};
    line.look.startWidth = line.look.endWidth = 1;
    line.shown = 0.75f;
    RunFrames(1);
    EXPECT_EQ(ColorAt({-3.9f, 0}), "rgb");
    EXPECT_EQ(ColorAt({0, 1.8f}), "rgb");
    EXPECT_EQ(ColorAt({0, 2.2f}), "");
}

TEST_F(ShapesTest, ATrailForgetsAfterItsTime) {
    auto& trail = SceneObject::Create("Trail").Add<TrailRenderer>();
    trail.time = 0.5f;
    trail.look.startWidth = trail.look.endWidth = 1;
    trail.Object().SetPosition({-4, 0, 0});
    RunFrames(1);
    trail.Object().SetPosition({4, 0, 0});
    RunFrames(1);
    EXPECT_EQ(ColorAt({0, 0}), "rgb");
    RunFor(0.6);
    EXPECT_EQ(ColorAt({0, 0}), "");
}

TEST_F(ShapesTest, ADestroyedTextureIsNoLongerSeen) {
    Texture& texture = Texture::FromPixels("outside", {1, 1}, std::vector<std::uint8_t>(4, 255));
    auto& renderer = SceneObject::Create("Picture").Add<SpriteRenderer>();
    renderer.sprite = Sprite::FromTexture(texture);
    renderer.size = {2, 2};
    RunFrames(1);
    EXPECT_EQ(ColorAt({0, 0}), "rgb");
    texture.Destroy();
    EXPECT_EQ(renderer.sprite->GetTexture(), nullptr);
    RunFrames(1);
    EXPECT_EQ(ColorAt({0, 0}), "");
}

}
}
