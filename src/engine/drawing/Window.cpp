#include <SDL2/SDL.h>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/objects/Frame.h"
#include "engine/time/Pace.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

constexpr float OrdinaryDpi = 160;

struct State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool isOffscreen = false;
    ivec2 size{1280, 720};
    vec4 notch{0};
    Orientation orientation = Orientation::Undetermined;
};
State state;

bool Fail(std::string& error, std::string reason) {
    error = std::move(reason);
    Window::Close();
    return false;
}

void SetSize(ivec2 size) {
    size = glm::max(size, ivec2(1));
    if (size == state.size) return;
    state.size = size;
    Screen::OnChanged();
}

ivec2 DrawableSize() {
    ivec2 size{0};
    SDL_GL_GetDrawableSize(state.window, &size.x, &size.y);
    return size;
}

void TellRefreshRate() {
    SDL_DisplayMode mode;
    if (SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(state.window), &mode) == 0 &&
        mode.refresh_rate > 0)
        Pace::SetRefreshRate(mode.refresh_rate);
}

void Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            Frame::RequestQuit();
            break;
        case SDL_APP_WILLENTERBACKGROUND:
            Frame::Pause(true);
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            Frame::Pause(false);
            break;
        case SDL_WINDOWEVENT:
            // A minimised window is a desktop's background.
            if (event.window.event == SDL_WINDOWEVENT_HIDDEN) Frame::Pause(true);
            if (event.window.event == SDL_WINDOWEVENT_SHOWN) Frame::Pause(false);
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) SetSize(DrawableSize());
            if (event.window.event == SDL_WINDOWEVENT_DISPLAY_CHANGED) TellRefreshRate();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Frame::Focus(true);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Frame::Focus(false);
            break;
        default:
            break;
    }
}

/// A phone may take the device from a game in the background. By now SDL has made a new context.
void GoOnWithNewContext() {
    SDL_FlushEvent(SDL_RENDER_DEVICE_RESET);
    GraphicsDevice::Forget();
    SDL_GL_DeleteContext(std::exchange(state.context, SDL_GL_GetCurrentContext()));
    SDL_GL_SetSwapInterval(1);
}

/// Until somebody brings the game back or ends it. On a phone SDL does the same when it is asked for news.
void StandStillInBackground() {
    constexpr Uint32 MillisecondsBetweenLooks = 50;
    const auto isHidden = [] { return (SDL_GetWindowFlags(state.window) & SDL_WINDOW_HIDDEN) != 0; };
    // The game hears of it first, and has the rest of that frame to see to it.
    while (Frame::IsInBackground() && isHidden() && !SDL_HasEvent(SDL_QUIT)) {
        SDL_Delay(MillisecondsBetweenLooks);
        SDL_PumpEvents();
    }
}

const AtStep registered{Step::Window, &Window::HearPlatform};

}

Event<> Screen::OnChanged;

ivec2 Screen::Size() {
    return state.size;
}

Rectangle Screen::SafeArea() {
    const vec4& cut = state.notch;
    return {{cut.x, cut.y}, glm::max(vec2(state.size) - vec2(cut.x + cut.z, cut.y + cut.w), vec2(0))};
}

Orientation Screen::GetOrientation() {
    if (state.orientation != Orientation::Undetermined) return state.orientation;
    return state.size.x > state.size.y ? Orientation::LandscapeLeft : Orientation::Portrait;
}

float Screen::Dpi() {
    float dpi = 0;
    if (state.window &&
        SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(state.window), &dpi, nullptr, nullptr) == 0 && dpi > 0)
        return dpi;
    return OrdinaryDpi;
}

bool Window::Open(const Options& options, std::string& error) {
    if (state.window) return true;
    if (options.isOffscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Through which other threads can have the device, too.
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    // Who comes back from another window means what is clicked.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight Portrait PortraitUpsideDown");
    // Where there is no screen, SDL would draw unseen without a word.
    const bool mayBeUnseen = SDL_GetHint(SDL_HINT_VIDEODRIVER) != nullptr;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 ||
        (!mayBeUnseen && SDL_GetCurrentVideoDriver() == std::string_view("offscreen")))
        return Fail(error, "There is no screen to open a window on");

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // The window's own pixels: full colours, nothing that shines through, and room for masks.
    for (const auto color : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(color, 8);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    state.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                    options.size.x, options.size.y,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (state.window) state.context = SDL_GL_CreateContext(state.window);
    if (!state.context)
        return Fail(error, "This game needs OpenGL ES 3, which this machine does not offer (" +
                               std::string(SDL_GetError()) + ")");

    state.isOffscreen = options.isOffscreen;
    SDL_GL_SetSwapInterval(1);
    TellRefreshRate();
    SetSize(DrawableSize());
    return true;
}

void Window::Close() {
    GraphicsDevice::Forget();
    if (state.context) SDL_GL_DeleteContext(state.context);
    if (state.window) SDL_DestroyWindow(state.window);
    state.context = nullptr;
    state.window = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::IsOpen() {
    return state.context != nullptr;
}

bool Window::IsOffscreen() {
    return state.isOffscreen;
}

void Window::Resize(ivec2 size) {
    if (state.window) {
        // The platform counts in its own units, of which one may be several pixels.
        ivec2 units{1};
        SDL_GetWindowSize(state.window, &units.x, &units.y);
        const vec2 pixelsPerUnit = vec2(DrawableSize()) / vec2(units);
        SDL_SetWindowSize(state.window, static_cast<int>(size.x / pixelsPerUnit.x),
                          static_cast<int>(size.y / pixelsPerUnit.y));
        size = DrawableSize();
    }
    SetSize(size);
}

void Window::SetNotch(vec4 margins) {
    if (std::exchange(state.notch, margins) != margins) Screen::OnChanged();
}

void Window::SetOrientation(Orientation orientation) {
    if (std::exchange(state.orientation, orientation) != orientation) Screen::OnChanged();
}

/// What the fingers and keys do is read by those who sample them.
void Window::HearPlatform() {
    if (!state.window) return;
    SDL_PumpEvents();
    StandStillInBackground();
    if (SDL_HasEvent(SDL_RENDER_DEVICE_RESET)) GoOnWithNewContext();
    SDL_Event event;
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_QUIT, SDL_SYSWMEVENT) == 1) Handle(event);
}

void Window::Present() {
    if (!IsOpen() || state.isOffscreen) return;
    Pace::HandOver();
    SDL_GL_SwapWindow(state.window);
}

bool Window::Capture(const std::string& file) {
    const Picture picture = GraphicsDevice::ReadFrame();
    return !picture.rgba.empty() && SavePng(picture, file);
}

}
