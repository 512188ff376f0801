#pragma once

namespace Tessary::Shared {

/// The scenes of the game. It starts with the first, which leads to the second.
inline constexpr const char* BuildScenes[] = {"Quillory_Intro", "TitleScreen", "Dollhouse", "HexGame",
                                              "AvatarSelection"};

}
