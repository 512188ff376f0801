#pragma once

namespace app {

/// What happens between the start of the program and the first scene, and right after it.
class StartUp {
public:
    /// Wires the packages, wakes what lives as long as the game and begins to load the first scene.
    static void Run();
};

}
