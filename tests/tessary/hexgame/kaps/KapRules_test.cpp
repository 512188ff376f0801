#include "tessary/hexgame/kaps/KapRules.h"

#include <gmock/gmock.h>

#include "tessary/hexgame/rules/PlainBoard.h"

using testing::ElementsAre;

namespace Tessary::HexGame {

using namespace Tiles;
using enum TileColorType;

TEST(KapRules, AKapIsOfUseWhereAFreeCellTouchesATileOfItsColour) {
    const auto animals = MakeAnimals({{Blue}, {Green}, {Red}});
    PlainBoard board;
    PlainTile& freeCell = board.LayEmpty({0, 0, 0});
    board.LayColor({1, 0, 0}, Blue);
    PlainTile& far = board.LayColor({2, 0, 0}, Green);
    const auto canHit = [&](int animal) { return KapRules::CanHit(*animals[animal], board.model.Tiles()); };
    EXPECT_TRUE(canHit(0));
    EXPECT_FALSE(canHit(1));
    EXPECT_TRUE(KapRules::IsNecessary(*animals[1], board.model.Tiles())) << "its time may come";
    EXPECT_FALSE(KapRules::IsNecessary(*animals[2], board.model.Tiles()));

    far.PutBlock(TileBlockType::IceBlock, 1);
    EXPECT_TRUE(KapRules::IsNecessary(*animals[2], board.model.Tiles())) << "anybody breaks ice";
    freeCell.hasAnimal = true;
    EXPECT_FALSE(canHit(0)) << "no cell is free";
}

TEST(KapRules, NewKapsBringWhoeverIsNeededAndNotOnTheBoard) {
    const auto animals = MakeAnimals({{Blue}, {Green}, {Blue}, {Blue, Red}});
    PlainBoard board;
    board.LayEmpty({0, 0, 0}).animal = animals[0].Get();
    board.LayColor({1, 0, 0}, Blue);
    EXPECT_THAT(KapRules::GetOffer(animals, board.model.Tiles()), ElementsAre(animals[2], animals[3]));
}

}
