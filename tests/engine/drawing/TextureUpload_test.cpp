// How much of a picture lies at the graphics device, and when.
#include "engine/drawing/TextureUpload.h"

#include <SDL2/SDL.h>
#include <unistd.h>
#include <zstd.h>

#include <fstream>

#include "engine/drawing/Pixels.h"
#include "engine/log/Log.h"
#include "engine/objects/Scenes.h"

namespace engine {
namespace {

// Measures how many bytes the graphics device holds for pictures while frames run and scenes
// change. The constructor runs 30 frames with one square, destroys it and keeps the memory then in
// use as a baseline, which Bytes() subtracts. A test makes a picture from a packed file or from
// pixels, shows it through a sprite renderer, runs frames until the device reports that it is
// there, and compares the bytes or the colours of the frame. All packed pictures of a test share
// one file, named after the process id and removed at the end.
class TextureUploads : public PixelStage {
protected:
    TextureUploads() {
        // The first frame tries all shaders, which have a texture of their own.
        SpriteRenderer& square = AddSquare({0, 0, 0}, 1, {});
        RunFrames(30);
        square.Object().DestroyNow();
        before = GraphicsDevice::Textures().Memory();
    }
    ~TextureUploads() override { std::filesystem::remove(file); }

    /// A white one, packed in two pieces a size.
    Texture& MakePicture(int side) {
        PackedPicture picture{file, ivec2(side), {}};
        std::ofstream stream(file, std::ios::binary);
        // Three sizes follow each other, the largest first, with four bytes a pixel. For a side of
        // 64 the halves have 8192, 2048 and 512 bytes before packing.
        for (const int length : {side, side / 2, side / 4}) {
            const std::string half(static_cast<std::size_t>(4 * length * length / 2), '\xff');
            // The bound is the room that zstd needs at worst, so packing cannot run out of it; the
            // text is then cut to the length really used.
            std::string packed(ZSTD_compressBound(half.size()), '\0');
            packed.resize(ZSTD_compress(packed.data(), packed.size(), half.data(), half.size(), 1));
            stream << packed << packed;
            // Both pieces of a size are the same bytes, so its length in the file is twice that of
            // one piece.
            picture.packed.push_back(2 * packed.size());
        }
        return Texture::FromFile(std::move(picture));
    }

    static SpriteRenderer& Show(Texture& texture, float size) {
        auto& renderer = SceneObject::Create("Picture").Add<SpriteRenderer>();
        renderer.sprite = Sprite::FromTexture(texture);
        renderer.size = vec2(size);
        return renderer;
    }

    /// Until all pictures are there, which another thread sends.
    static void RunUntilSent() {
        // A frame runs before the first question, so that a change made just before is drawn and
        // can ask for its picture. The loop has no time limit: a picture that never arrives hangs
        // the test.
        do RunFrames(1);
        while (!GraphicsDevice::HasEveryPicture());
    }

    /// What the pictures of this test take at the device.
    std::size_t Bytes() const { return GraphicsDevice::Textures().Memory() - before; }

    const std::filesystem::path file =
        std::filesystem::temp_directory_path() / ("picture-" + std::to_string(getpid()));
    std::size_t before = 0;
};

// 4 * (4096 + 1024 + 256) = 21504 bytes for a 64-pixel picture with its two smaller sizes.
constexpr std::size_t Whole = 4 * (64 * 64 + 32 * 32 + 16 * 16);
// The same without the largest size: 4 * (1024 + 256) = 5120 bytes.
constexpr std::size_t Halved = 4 * (32 * 32 + 16 * 16);

TEST_F(TextureUploads, ItHasAsManyPixelsAsTheScreenShows) {
    // A size of 3 is served by the 32-pixel level, a size of 6 needs the 64-pixel one. Shrinking
    // back to 3 within the scene drops nothing.
    auto& renderer = Show(MakePicture(64), 3);
    RunUntilSent();
    EXPECT_EQ(Bytes(), Halved);
    EXPECT_EQ(ColorAt({0, 0}), "rgb");

    renderer.size = {6, 6};
    RunUntilSent();
    EXPECT_EQ(Bytes(), Whole);
    renderer.size = {3, 3};
    RunUntilSent();
    EXPECT_EQ(Bytes(), Whole) << "it may grow again";

    Scenes::SceneChanged();
    EXPECT_FALSE(GraphicsDevice::HasEveryPicture()) << "nobody knows yet what the new scene shows";
    RunUntilSent();
    EXPECT_TRUE(GraphicsDevice::HasEveryPicture());
    EXPECT_EQ(Bytes(), Whole) << "the scene before may come back";
    // With the change above these make three since the picture was last shown large, and only then
    // does the large level go.
    for (int scene = 0; scene < 2; ++scene) Scenes::SceneChanged();
    RunUntilSent();
    EXPECT_EQ(Bytes(), Halved);
}

TEST_F(TextureUploads, WhatTheNextSceneBeginsWithIsSentAhead) {
    Texture& texture = MakePicture(64);
    auto& renderer = Show(texture, 6);
    // An inactive object is not drawn by the frames, so what arrives can only have been asked for
    // by the list that is handed to SendAhead.
    renderer.Object().SetActive(false);
    DrawList list;
    renderer.Draw(list, renderer.State());
    GraphicsDevice::SendAhead(list, camera->Projection() * camera->View());
    RunUntilSent();
    EXPECT_EQ(Bytes(), Whole);

    // Without the file a second reading would fail and spoil the colour below, so white proves
    // that the copy sent ahead is used.
    std::filesystem::remove(file);
    Scenes::SceneChanged();
    renderer.Object().SetActive(true);
    RunFrames(1);
    EXPECT_TRUE(GraphicsDevice::HasEveryPicture());
    EXPECT_EQ(ColorAt({0, 0}), "rgb") << "it is not read again";
}

TEST_F(TextureUploads, WhatWasNotDrawnForSomeScenesMakesRoomAndComesBack) {
    auto& renderer = Show(MakePicture(64), 3);
    RunFrames(1);
    renderer.Object().SetActive(false);
    // One scene passes with one frame that does not draw the picture; the answer is whether the
    // device still holds any of it. Each call moves on by a scene, so the order of the three
    // expectations below matters.
    const auto isKept = [&] {
        Scenes::SceneChanged();
        RunFrames(1);
        return Bytes() > 0;
    };
    EXPECT_TRUE(isKept());
    EXPECT_TRUE(isKept());
    EXPECT_FALSE(isKept());

    renderer.Object().SetActive(true);
    // The bytes are gone from the device, so the picture has to be read from its file again, and a
    // single frame is enough for it to be seen.
    RunFrames(1);
    EXPECT_EQ(ColorAt({0, 0}), "rgb");
}

TEST_F(TextureUploads, TheyMayGoWhileTheyTravelAndSoMayTheWindow) {
    Texture& texture = MakePicture(64);
    // This writes the same file once more with equal contents, so the first picture can still be
    // read from it.
    Texture& other = MakePicture(64);
    Show(texture, 3);
    auto& renderer = Show(other, 3);
    for (int scene = 0; scene < 2; ++scene) Scenes::SceneChanged();
    RunFrames(1);
    EXPECT_FALSE(GraphicsDevice::HasEveryPicture());
    // The renderer goes before its texture, so no later frame draws a picture that is destroyed.
    // The upload is still under way at this point.
    renderer.Object().DestroyNow();
    other.Destroy();
    RunUntilSent();
    EXPECT_EQ(Bytes(), Halved);

    // Release takes the copy from the device but leaves the texture usable; the next frame asks
    // for it anew. The window is then closed in the middle of that upload, and the new window must
    // still get the picture.
    GraphicsDevice::Textures().Release(texture);
    Scenes::SceneChanged();
    RunFrames(1);
    EXPECT_FALSE(GraphicsDevice::HasEveryPicture());
    Window::Close();
    std::string error;
    ASSERT_TRUE(Window::Open({.size = {100, 100}, .isOffscreen = true}, error)) << error;
    RunUntilSent();
    EXPECT_EQ(ColorAt({0, 0}), "rgb");
}

TEST_F(TextureUploads, AllComeAgainAfterAPhoneHasTakenTheDevice) {
    // As SDL does it when the game is seen again.
    const auto loseDevice = [] {
        // The new context becomes the current one for the same window and has none of the textures
        // or shaders of the old one. The game learns of this only through the event, which the
        // next frame handles.
        ASSERT_TRUE(SDL_GL_CreateContext(SDL_GL_GetCurrentWindow())) << SDL_GetError();
        SDL_Event event{.type = SDL_RENDER_DEVICE_RESET};
        SDL_PushEvent(&event);
        RunFrames(1);
    };
    Texture& texture = MakePicture(64);
    auto& renderer = Show(texture, 6);
    // A second shader is in the frame, so comparing all its pixels also shows that shaders are
    // made again, not just pictures.
    AddSquare({4, 0, 0}, 2, {0, 1, 0, 1}).material = Material::WithShader("Darkened");
    RunUntilSent();
    // This hides the fixture's number of the same name; Bytes() still subtracts that one.
    const Picture before = GraphicsDevice::ReadFrame();
    EXPECT_EQ(ColorAt({0, 0}), "rgb");
    loseDevice();
    EXPECT_TRUE(GraphicsDevice::HasEveryPicture()) << "the frame has waited for them";
    EXPECT_EQ(GraphicsDevice::ReadFrame().rgba, before.rgba);
    EXPECT_EQ(Bytes(), Whole);

    // A scene that is seen at once still is.
    renderer.Object().SetActive(false);
    DrawList list;
    renderer.Draw(list, renderer.State());
    // The picture is only announced, not shown, when the device is lost. It must still be complete
    // in the first frame of the scene that shows it.
    GraphicsDevice::SendAhead(list, camera->Projection() * camera->View());
    loseDevice();
    Scenes::SceneChanged();
    renderer.Object().SetActive(true);
    RunFrames(1);
    EXPECT_EQ(Bytes(), Whole);
}

TEST_F(TextureUploads, ADamagedFileIsNamedOnceAndShowsAsPink) {
    Texture& texture = MakePicture(64);
    const auto size = std::filesystem::file_size(file);
    // The cases damage one file in turn. Cutting comes before removing, since resize_file needs a
    // file that exists; the second case writes as many bytes as the undamaged file had.
    const struct {
        const char* damage;
        std::function<void()> make;
    } cases[]{
        {"cut off", [&] { std::filesystem::resize_file(file, size / 2); }},
        {"other bytes", [&] { std::ofstream(file, std::ios::binary) << std::string(size, 'x'); }},
        {"missing", [&] { std::filesystem::remove(file); }},
    };
    for (const auto& [damage, make] : cases) {
        SCOPED_TRACE(damage);
        make();
        // A copy left at the device would hide the damage, so it is dropped and the next frame has
        // to read the file.
        GraphicsDevice::Textures().Release(texture);
        auto& renderer = Show(texture, 8);
        Log::KeepLines();
        // Lines kept from before are thrown away, so exactly one line may come from the three
        // frames, not one for each.
        Log::TakeLines();
        RunFrames(3);
        const auto lines = Log::TakeLines();
        ASSERT_EQ(lines.size(), 1);
        EXPECT_NE(lines[0].find(file.native()), std::string::npos) << lines[0];
        EXPECT_EQ(ColorAt({0.5f, 0.5f}), "rgb");
        EXPECT_EQ(ColorAt({1.5f, 0.5f}), "rb");
        renderer.Object().DestroyNow();
    }
}

TEST_F(TextureUploads, LargePixelsTravelBeforeTheyAreDrawn) {
    constexpr std::size_t All = 4 * 500 * 600;
    const auto make = [] {
        // Row 540 of 600 begins at byte 1,080,000. Blue is the third byte of a pixel, so from
        // 1,080,002 on every fourth byte becomes 0 and the last 60 rows turn yellow.
        std::vector<std::uint8_t> rgba(All, 255);
        // Yellow below, in the last tenth.
        for (std::size_t i = All / 10 * 9 + 2; i < All; i += 4) rgba[i] = 0;
        return &Texture::FromPixels("banner", {500, 600}, std::move(rgba));
    };
    // Unlike RunUntilSent this asks before it runs a frame, and about one texture only.
    const auto runUntilThere = [](Texture& texture) {
        while (!GraphicsDevice::Has(texture)) RunFrames(1);
    };
    Texture& texture = *make();
    Texture& other = *make();
    EXPECT_FALSE(GraphicsDevice::Has(texture));
    EXPECT_FALSE(GraphicsDevice::Has(other));
    RunFrames(1);
    other.Destroy();
    runUntilThere(texture);
    RunUntilSent();
    EXPECT_EQ(Bytes(), All) << "what was destroyed on its way takes no room";
    Show(texture, 8);
    RunFrames(1);
    EXPECT_EQ(ColorAt({0, 3}), "rgb");
    // A sprite of size 8 around 0 reaches down to -4 and its last tenth begins at -3.2, so -3.8 is
    // yellow while 3 is white.
    EXPECT_EQ(ColorAt({0, -3.8f}), "rg");

    Texture& last = *make();
    EXPECT_FALSE(GraphicsDevice::Has(last));
    RunFrames(1);
    Window::Close();
    EXPECT_TRUE(GraphicsDevice::Has(last)) << "nobody waits without a window";
    std::string error;
    ASSERT_TRUE(Window::Open({.size = {100, 100}, .isOffscreen = true}, error)) << error;
    runUntilThere(last);
    // The colour is that of the first banner, whose renderer still stands: it has to reach the new
    // window too.
    EXPECT_EQ(ColorAt({0, -3.8f}), "rg");
}

TEST_F(TextureUploads, ChangedRowsAreSeenOnceTheyAreUploaded) {
    // One pixel wide and four high, shown at size 4: each row is one unit high, with centres from
    // 1.5 down to -1.5. Sharp filtering keeps neighbouring rows from blending.
    Texture& texture =
        Texture::FromPixels("rows", {1, 4}, std::vector<std::uint8_t>(16, 255), Texture::Filter::Sharp);
    Show(texture, 4);
    RunFrames(1);
    texture.SetPixel({0, 1}, {1, 0, 0, 1});
    texture.SetPixel({0, 2}, {0, 1, 0, 1});
    RunFrames(1);
    const auto rows = [&] {
        std::string all;
        for (const float y : {1.5f, 0.5f, -0.5f, -1.5f}) all += ColorAt({0, y}) + " ";
        return all;
    };
    // SetPixel alone changes nothing on the screen, even after a frame.
    EXPECT_EQ(rows(), "rgb rgb rgb rgb ");
    texture.Upload();
    RunFrames(1);
    EXPECT_EQ(rows(), "rgb r g rgb ");
    // Only the last row changes now; the rows uploaded before must keep their colours.
    texture.SetPixel({0, 3}, {0, 0, 1, 1});
    texture.Upload();
    RunFrames(1);
    EXPECT_EQ(rows(), "rgb r g b ");
}

}
}
