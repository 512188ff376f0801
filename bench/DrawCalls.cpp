#include "DrawCalls.h"

#include <dlfcn.h>
#include <GLES3/gl3.h>

#include "GameRun.h"

namespace {

double seconds = 0;

/// Calls the driver's own function of that name.
template <class... Arguments>
void Measure(const char* name, Arguments... arguments) {
    const auto call = reinterpret_cast<void (*)(Arguments...)>(dlsym(RTLD_NEXT, name));
    const double start = GameRun::ProcessorSeconds();
    call(arguments...);
    seconds += GameRun::ProcessorSeconds() - start;
}

}

double DrawCalls::Seconds() {
    return seconds;
}

// The program's own functions come before those of its libraries.
void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices) {
    Measure("glDrawElements", mode, count, type, indices);
}
void glClear(GLbitfield mask) {
    Measure("glClear", mask);
}
void glFlush() {
    Measure("glFlush");
}
