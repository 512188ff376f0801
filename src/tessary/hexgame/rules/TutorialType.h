#pragma once

namespace Tessary::HexGame {

/// The mechanic that a level teaches.
enum class TutorialType {
    None,
    KapDrag,
    IceTileBlock,
    UnknownTileBlock,
    MagicWandBooster,
    HamsterBooster,
    FishBooster,
    QuickKapDrag
};

}
