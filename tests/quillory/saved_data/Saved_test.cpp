#include "quillory/base/saved_data/Saved.h"

#include <gtest/gtest.h>

#include "engine/text/EnumNames.h"

using namespace Quillory;

namespace {

enum class Pet { None, Cat, Dog };
struct Basket {
    std::string owner;
    std::vector<int> eggs;
    void Fields(engine::FieldVisitor& field) {
        field("owner", owner);
        field("eggs", eggs);
    }
};

class SavedTest : public testing::Test {
protected:
    SavedTest() {
        SavedData::Clear();
        SavedData::Init(true);
    }
};

TEST_F(SavedTest, GivesTheFallbackUntilSomethingIsSavedInTheStoresOwnForm) {
    Saved<int> level{"level", 1};
    Saved<bool> isMuted{"muted", true};
    Saved<double> share{"share", 0.1};
    Saved<std::string> name{"name", "Fips"};
    Saved<Pet> pet{"pet", Pet::Cat};
    Saved<Basket> basket{"basket", {"nobody", {}}};
    EXPECT_EQ(level, 1);
    EXPECT_TRUE(isMuted);
    EXPECT_EQ(share, 0.1);
    EXPECT_EQ(name.Get(), "Fips");
    EXPECT_EQ(pet, Pet::Cat);
    EXPECT_EQ(basket->owner, "nobody");
    EXPECT_FALSE(level.IsSaved());

    level = level + 4;
    isMuted = false;
    share = 0.25;
    name = "";
    pet = Pet::Dog;
    basket = {"the \"hare\"", {1, 2}};
    EXPECT_EQ(SavedData::GetInt("level", 0), 5);
    EXPECT_EQ(SavedData::GetInt("muted", 7), 0);
    EXPECT_EQ(SavedData::GetDouble("share", 0), 0.25);
    EXPECT_EQ(SavedData::GetString("name", "?"), "");
    EXPECT_EQ(SavedData::GetInt("pet", 0), 2);
    EXPECT_EQ(SavedData::GetJSON("basket", ""), R"({"owner":"the \"hare\"","eggs":[1,2]})");
    EXPECT_EQ(level, 5);
    EXPECT_FALSE(isMuted);
    EXPECT_EQ(name.Get(), "");
    EXPECT_EQ(pet, Pet::Dog);
    EXPECT_EQ(basket->eggs, (std::vector{1, 2}));
}

TEST_F(SavedTest, ShowsWhatOthersWriteResetAndForget) {
    Saved<int> coins{"coins", 10};
    coins = 20;
    Saved<int> sameCoins{"coins", 0};
    sameCoins = 30;
    EXPECT_EQ(coins, 30);
    SavedData::SetInt("coins", 40);
    EXPECT_EQ(coins, 40);
    coins.Forget();
    EXPECT_EQ(coins, 10);
    coins = 50;
    SavedData::Clear();
    EXPECT_EQ(coins, 10);
}

TEST_F(SavedTest, WhatMakesNoSenseCountsAsMissing) {
    SavedData::SetString("level", "high");
    SavedData::SetString("pet", "7");
    SavedData::SetString("basket", "{\"owner\":");
    EXPECT_EQ((Saved<int>{"level", 3}), 3);
    EXPECT_EQ((Saved<Pet>{"pet", Pet::Cat}), Pet::Cat);
    EXPECT_EQ((Saved<Basket>{"basket", {"nobody", {}}})->owner, "nobody");
}

}
