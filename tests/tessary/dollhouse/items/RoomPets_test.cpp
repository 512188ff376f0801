#include "engine/animation/SkeletonRenderer.h"
#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/room_pets/DollhouseHoloMachine.h"
#include "tessary/dollhouse/items/room_pets/DollhouseSkellyPet.h"

namespace Tessary::Dollhouse {

class RoomPets : public ItemStage {
protected:
    static const engine::TrackEntry& MoveOf(engine::SkeletonRenderer& body) {
        return *body.Animations().Current(0);
    }
    static engine::SkeletonRenderer& PetOf(const DollhouseItemBase& item) {
        return item.Object().Child("Pet")->Get<engine::SkeletonRenderer>();
    }
    /// All that an animal does beside the pet, without a move that it goes on with.
    std::vector<std::string> MovesUntilTheEnd(DollhouseItemBase& item) {
        auto& pet = PetOf(item);
        std::vector<std::string> moves;
        Use(item);
        RunUntil(
            [&] {
                if (!IsUsing(item)) return true;
                const engine::TrackEntry& move = MoveOf(pet);
                if (moves.empty() || moves.back() != move.Name()) moves.push_back(move.Name());
                return false;
            },
            40);
        return moves;
    }
};

TEST_F(RoomPets, ShowTheirGuestsOneMoveAfterTheOther) {
    for (DollhouseItemBase* item : std::initializer_list<DollhouseItemBase*>{
             &TheOnly<DollhouseSkellyPet>(), &TheOnly<DollhouseHoloMachine>()})
        EXPECT_GE(MovesUntilTheEnd(*item).size(), 3u) << item->Object().name;
}

TEST_F(RoomPets, AreCopiedInStep) {
    auto& skelly = TheOnly<DollhouseSkellyPet>();
    auto& pet = PetOf(skelly);
    Use(skelly);
    for (int moment = 0; moment < 12; ++moment) {
        RunFor(0.5f);
        const auto& animalsMove = MoveOf(animal->SkeletonAnimation());
        EXPECT_EQ(MoveOf(pet).Name(), animalsMove.Name());
        EXPECT_NEAR(MoveOf(pet).AnimationTime(), animalsMove.AnimationTime(), 0.05f);
    }
}

TEST_F(RoomPets, BeginSomethingNewWhenTheyAreTapped) {
    auto& skelly = TheOnly<DollhouseSkellyPet>();
    auto& pet = PetOf(skelly);
    Use(skelly);
    RunFor(2.2f);
    for (int tap = 0; tap < 5; ++tap) {
        const std::string before = MoveOf(pet).Name();
        Tap(skelly);
        RunFrames(2);
        EXPECT_NE(MoveOf(pet).Name(), before);
    }
    EXPECT_TRUE(IsUsing(skelly));
}

}
