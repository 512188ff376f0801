#include <gmock/gmock.h>

#include <cstdlib>

// Every test draws off screen and plays into the void.
int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);

    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
