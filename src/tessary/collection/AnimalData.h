#pragma once
#include <string>
#include <vector>

#include "engine/authored/DataAsset.h"
#include "tessary/hexgame/board/TileColorType.h"

namespace Tessary::Collection {

/// An animal that can be collected.
class AnimalData : public engine::DataAsset {
public:
    std::string Key;
    /// The tiles it hits: one colour, two, or more for a universal animal.
    std::vector<HexGame::Tiles::TileColorType> ColorTypes;

    void Fields(engine::FieldVisitor& field) override {
        field("Key", Key);
        field("ColorTypes", ColorTypes);
    }
};

}
