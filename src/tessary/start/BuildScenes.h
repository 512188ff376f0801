#pragma once

namespace Tessary::Start {

/// The scenes of the game. It starts with the first, which leads to the second.
inline constexpr const char* BuildScenes[] = {"Quillory_Intro", "TitleScreen", "Dollhouse", "HexGame",
                                              "AvatarSelection"};

}
