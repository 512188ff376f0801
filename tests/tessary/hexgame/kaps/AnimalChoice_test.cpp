#include <set>

#include "tessary/collection/GameStart.h"
#include "tessary/collection/UsedKapsData.h"
#include "tessary/hexgame/kaps/AnimalDataHelper.h"
#include "tessary/hexgame/rules/TileModel.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;
using enum Tessary::TileColorType;
using Tessary::HexGame::AnimalDataHelper;

namespace Tessary::Collection {
namespace {

struct Tile : HexGame::Tiles::TileModel {
    Tile(int x, int y, HexGame::Tiles::TileTraits traits) { Begin(traits, {x, y, 0}); }
    Tile(int x, int y, TileColorType color)
        : Tile(x, y, {.kind = HexGame::Tiles::TileKind::Color, .lives = 1, .color = color}) {}
};

std::vector<std::string> Names(const AnimalDataList& animals) {
    std::vector<std::string> names;
    for (const auto& animal : animals) names.push_back(animal->Key);
    return names;
}

}

class AnimalChoice : public GameStart {};

TEST_F(AnimalChoice, TakesAllAnimalsOfANewPlayerAndTheirColors) {
    Start();
    const auto selection = AnimalDataHelper::SelectAnimalData(false, 4, 14);
    EXPECT_THAT(Names(selection.animals),
                UnorderedElementsAre("Bo", "Ding", "Ruby", "Lola", "Fips", "Bruno"));
    EXPECT_THAT(selection.colorTypes, UnorderedElementsAre(Orange, Pink, Purple, Red));
}

TEST_F(AnimalChoice, OfAFullCollectionFitsTheColorsAndBringsNewAnimalsFirst) {
    Start();
    for (const auto& animal : Animals().GetAllAnimalsData()) UsedKapsData::SaveAsUsed(animal->FullKey());
    for (const char* key : {"Berrinos/Jam", "Berrinos/Coco", "Hopsels/Hugo", "Tinklets/Nelly"})
        UsedKapsData::RemoveFromUsed(key);
    std::set<TileColorType> seen;
    for (int level = 0; level < 50; ++level) {
        const auto [animals, colors] = AnimalDataHelper::SelectAnimalData(true, 4, 14);
        ASSERT_EQ(colors.size(), 4);
        seen.insert(colors.begin(), colors.end());
        ASSERT_THAT(Names({animals.begin(), animals.begin() + 2}), ElementsAre("Zizi", "Rumba"));
        for (const auto& animal : animals)
            for (const auto color : animal->ColorTypes)
                ASSERT_TRUE(animal->IsUniversal() || std::ranges::count(colors, color)) << animal->FullKey();
        for (const auto& animal : Animals().GetAllAnimalsData())
            if (!UsedKapsData::IsUsed(animal->FullKey()) &&
                std::ranges::count(colors, animal->ColorTypes.front()))
                ASSERT_TRUE(std::ranges::count(animals, animal)) << animal->FullKey();
    }
    EXPECT_EQ(seen.size(), 7) << "no colour stays away for ever";
}

TEST_F(AnimalChoice, DealsFirstWhatHitsTheTilesAroundTheFreeCell) {
    Start();
    // The row's free cell has two orange tiles beside it; red is further out, and purple further still.
    std::vector<Tile> tiles{
        {0, 0, HexGame::Tiles::TileTraits{}}, {1, 0, Orange}, {-1, 0, Orange}, {2, 0, Red}, {3, 0, Purple}};
    std::vector<HexGame::Tiles::TileModel*> board;
    for (Tile& tile : tiles) board.push_back(&tile);
    AnimalDataList animals = Animals().GetAnimalsData(
        {"Hopsels/Lola", "Tinklets/Ding", "Hopsels/Fips", "Berrinos/Ruby", "Pompkins/Bo"});
    AnimalDataHelper::OrderAnimalData(board, animals);
    EXPECT_THAT(Names(animals), ElementsAre("Bo", "Ruby", "Ding", "Lola", "Fips"));

    UsedKapsData::SaveAsUsed("Tinklets/Ding");
    AnimalDataHelper::OrderAnimalData(board, animals);
    EXPECT_THAT(Names(animals), ElementsAre("Bo", "Ruby", "Fips", "Ding", "Lola"));
    AnimalDataHelper::OrderAnimalData({}, animals);
    EXPECT_THAT(Names(animals), ElementsAre("Bo", "Ruby", "Fips", "Ding", "Lola"));
}

}
