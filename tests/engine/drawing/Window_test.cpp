/*
 * Runs a real SDL window through resizing, hiding, losing the focus, closing and being pictured,
 * and checks what the game sees of it. Tests act on the window or push SDL events, then run
 * frames, in which the events take effect. Colours are read through the engine's frame or, for a
 * visible window, straight from OpenGL.
 */
#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/drawing/Pixels.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/input/Touch.h"

namespace engine {
namespace {

class WindowTest : public PixelStage {};

TEST_F(WindowTest, IsResizedWhileItRuns) {
    int changes = 0;
    // The handler refers to a local variable and has no owner that ends it, so the list must be
    // cleared before the test returns.
    Screen::OnChanged.Add(Forever, [&] { ++changes; });
    RunFrames(1);
    Window::Resize({300, 60});
    EXPECT_EQ(Screen::Size(), ivec2(300, 60));
    EXPECT_EQ(changes, 1);
    AddSquare({20, 0, 0}, 2, {1, 0, 0, 1});
    RunFrames(2);
    EXPECT_EQ(changes, 1) << "the platform's own event brings nothing new";
    EXPECT_EQ(GraphicsDevice::ReadFrame().size, ivec2(300, 60));
    EXPECT_EQ(ColorAt({20, 0}), "r");
    Screen::OnChanged.Clear();
}

TEST_F(WindowTest, TheNotchIsCutOffTheSafeArea) {
    Window::SetNotch({10, 0, 5, 20});
    EXPECT_EQ(Screen::SafeArea().min, vec2(10, 0));
    // Of 100 x 100 pixels 10 and 5 go in width and 20 in height; the minimum stays at 0 in y, so
    // the 20 go at the far end.
    EXPECT_EQ(Screen::SafeArea().size, vec2(85, 80));
}

TEST_F(WindowTest, HoldsTheGameWhileItIsMinimised) {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    Touches::Press(Touches::Mouse, {10, 10});
    RunFrames(1);
    SDL_HideWindow(window);
    RunFrames(1);
    EXPECT_TRUE(Frame::IsInBackground());
    // A finger that is down when the window vanishes is cancelled, not left pressed.
    EXPECT_EQ(Touches::Current()[0].phase, TouchPhase::Cancelled);

    std::atomic<bool> isBack = false;
    std::thread player([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        // Set before the window is shown, so a frame that was woken by the window finds it true.
        // It is atomic because two threads use it.
        isBack = true;
        SDL_ShowWindow(window);
    });
    // This frame has to block until the other thread shows the window, about 100 ms later.
    RunFrames(1);
    EXPECT_TRUE(isBack) << "a frame has gone on unseen";
    player.join();
    RunFrames(1);
    EXPECT_FALSE(Frame::IsInBackground());

    SDL_HideWindow(window);
    RunFrames(1);
    SDL_Event end{.type = SDL_QUIT};
    // Quitting must also wake a frame that waits for a hidden window, or the next call would never
    // return.
    SDL_PushEvent(&end);
    RunFrames(1);
    EXPECT_TRUE(Frame::IsQuitting());
}

/// Nobody tells of a button that was let go over another window.
TEST_F(WindowTest, LetsGoOfWhatWasDraggedWhenTheButtonIsUp) {
    // The press exists only as an event while the real button is up, and no release follows. The
    // touch can end only if the button's state is looked up.
    SDL_Event press{.type = SDL_MOUSEBUTTONDOWN};
    press.button.button = SDL_BUTTON_LEFT;
    SDL_PushEvent(&press);
    RunFrames(1);
    ASSERT_EQ(Touches::Current().size(), 1u);
    SDL_DestroyWindow(SDL_CreateWindow("another", 0, 0, 10, 10, 0));  // takes the focus along
    RunFrames(3);
    EXPECT_TRUE(Touches::Current().empty());
}

TEST_F(WindowTest, SavesWhatItShows) {
    AddSquare({0, 0, 0}, 20, {0, 0, 1, 1});
    RunFrames(1);
    Window::Present();
    const auto file =
        std::filesystem::temp_directory_path() / ("window-" + std::to_string(getpid()) + ".png");
    ASSERT_TRUE(Window::Capture(file));
    std::ifstream stream(file, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(stream), {});
    std::filesystem::remove(file);

    std::string error;
    const auto picture = DecodePicture(std::as_bytes(std::span(bytes)), error);
    ASSERT_TRUE(picture) << error;
    EXPECT_EQ(picture->size, ivec2(100, 100));
    // The square of size 20 fills the window, so even the first pixel is opaque blue.
    EXPECT_EQ(std::vector(picture->rgba.begin(), picture->rgba.begin() + 4),
              (std::vector<std::uint8_t>{0, 0, 255, 255}));
    EXPECT_FALSE(Window::Capture("/no/such/folder/picture.png"));
}

/// A window that a player sees is drawn into without a detour, masks and all; a picture of it is taken on
/// demand.
TEST_F(WindowTest, IsDrawnIntoDirectlyAndCanStillBePictured) {
    Window::Close();
    std::string error;
    ASSERT_TRUE(Window::Open({.size = {100, 100}}, error)) << error;
    SpriteRenderer& square = AddSquare({0, 0, 0}, 8, {1, 0, 0, 1});
    square.mask = MaskTest::VisibleInside;
    SceneObject& hole = SceneObject::Create("Hole");
    hole.SetLocalScale(400);
    hole.Add<SpriteMask>().sprite = White();

    const auto shown = [](int x, int y) {
        std::array<std::uint8_t, 4> pixel{};
        // Framebuffer 0 is the window itself, so a picture drawn elsewhere and copied later would
        // not be found here. Rows count from the bottom.
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
        return std::vector(pixel.begin(), pixel.begin() + 3);
    };
    RunFrames(1);
    EXPECT_EQ(shown(50, 50), (std::vector<std::uint8_t>{255, 0, 0}));
    EXPECT_EQ(shown(50, 75), (std::vector<std::uint8_t>{0, 0, 0})) << "beside the mask";
    Window::Present();
    EXPECT_EQ(ColorAt({0, 0}), "r");
    // The frame can still be read after Present, and outside the mask it is black.
    EXPECT_EQ(ColorAt({0, 2.5f}), "");

    square.SetColor({0, 0, 1, 1});
    // Having been pictured, the window must again be drawn into directly.
    RunFrames(1);
    EXPECT_EQ(shown(50, 50), (std::vector<std::uint8_t>{0, 0, 255}));
}

}
}
