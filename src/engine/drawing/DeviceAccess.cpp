#include "engine/drawing/DeviceAccess.h"

#include <EGL/egl.h>

#include <array>

namespace engine {

namespace {

std::mutex mutex;
EGLDisplay display = EGL_NO_DISPLAY;
EGLContext context = EGL_NO_CONTEXT;
/// Of one pixel that nobody draws: some devices want one.
EGLSurface surface = EGL_NO_SURFACE;

}

void DeviceAccess::Open() {
    const std::lock_guard lock(mutex);
    display = eglGetCurrentDisplay();
    constexpr std::array Wanted{EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT,
                                EGL_NONE};
    constexpr std::array Version{EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    constexpr std::array Size{EGL_WIDTH, 1, EGL_HEIGHT, 1, EGL_NONE};
    EGLConfig config = nullptr;
    EGLint count = 0;
    if (!display || !eglChooseConfig(display, Wanted.data(), &config, 1, &count) || count == 0) return;
    context = eglCreateContext(display, config, eglGetCurrentContext(), Version.data());
    surface = eglCreatePbufferSurface(display, config, Size.data());
}

bool DeviceAccess::IsOpen() {
    return context && surface;
}

void DeviceAccess::Close() {
    const std::lock_guard lock(mutex);
    if (surface) eglDestroySurface(display, std::exchange(surface, EGL_NO_SURFACE));
    if (context) eglDestroyContext(display, std::exchange(context, EGL_NO_CONTEXT));
}

DeviceAccess::DeviceAccess() : lock(mutex) {
    eglBindAPI(EGL_OPENGL_ES_API);
    eglMakeCurrent(display, surface, surface, context);
}

DeviceAccess::~DeviceAccess() {
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
}

}
