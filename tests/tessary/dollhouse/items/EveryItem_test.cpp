/*
 * Interrupts every listed item at several moments of its use and checks that item and animal
 * return to how they were. Both are turned into sorted lines of text, one for each thing seen or
 * heard; the lists taken at rest, with the animal held by a finger, are compared with those taken
 * after each interruption. The order is Choose, PickUp and Carry, then the looks at rest, then
 * UseToTheEnd, which measures the visit that the moments are shares of. Two further tests ask
 * components to name their own faults.
 */
#include <sstream>

#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/sound/AudioSource.h"
#include "tessary/dollhouse/animals/TemporaryAnimalEffect.h"
#include "tessary/dollhouse/items/easel/EaselPaintSpot.h"
#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/watering_robot/WateringRobotAnimationsController.h"
#include "tessary/dollhouse/rooms/DollhouseRoom.h"

using Tessary::Shared::AnimationTrack;

namespace Tessary::Dollhouse {

/// An item by the names of its room and its own.
struct ItemCase {
    // Without the prefix "Room_", which is added when the item is looked up.
    std::string room;
    std::string item;
    /// Seconds after which it has to be as it was before: what is in the air may land, a roar may end.
    double patience = 6;
};

/// A new item gets a line here, and can be left at any moment.
const ItemCase everyItem[] = {
    {"ColorRoom", "DollhouseSittingItem"},
    {"Kitchen", "DollhouseSittingItem"},
    {"Bathroom", "DollhouseToilet"},
    {"Bathroom", "DollhouseWashingMachine"},
    {"Beach", "DollhouseSurfboard"},
    {"Beach", "DollhouseCottonCandyMachine"},
    {"SpaceRoom", "DollhouseTreadmill"},
    {"VegetablesRoom", "DollhouseDinoSalad"},
    {"VegetablesRoom", "DollhouseTomatoJuiceStand"},
    {"Kitchen", "DollhouseFridge"},
    {"Kitchen", "DollhouseToaster"},
    {"SpaceRoom", "DollhouseHoloMachine"},
    {"GothicRoom", "DollhouseMagicBroom"},
    {"GothicRoom", "DollhouseSkellyPet"},
    {"VegetablesRoom", "DollhouseWateringRobotChair", 14},
    {"Bathroom", "DollhouseShower"},
    {"Beach", "DollhouseSlide"},
    {"ColorRoom", "DollhousePaintCannon"},
    {"ColorRoom", "DollhouseEasel"},
    {"SpaceRoom", "DollhouseLaserCannon"},
    {"GothicRoom", "DollhouseCrystalBall"},
    {"GothicRoom", "DollhouseDoor"},
};

/// One line for each thing that can be seen or heard.
using Look = std::vector<std::string>;

class EveryItem : public ItemStage, public testing::WithParamInterface<ItemCase> {
protected:
    /// One animal of each species.
    EveryItem() : ItemStage(4) {
        // The last match wins. Without one `item` stays null, which the test asserts before it
        // uses it.
        for (auto* found : house->Object().FindAllInChildren<DollhouseItemBase>(true))
            if (found->Object().name == GetParam().item &&
                found->Object().FindInAncestors<DollhouseRoom>()->Object().name == "Room_" + GetParam().room)
                item = found;
    }

    /// Only it has something to do.
    void Choose(DollhouseAnimal& chosen) {
        // The order matters: each of the others is picked up while still active, which ends its
        // visit, and only then switched off.
        for (DollhouseAnimal* other : Animals()) {
            // It may be using the item already.
            if (other != &chosen && other->Object().IsActive()) other->PickUp();
            other->Object().SetActive(other == &chosen);
        }
        animal = chosen;
    }
    void PickUp() const { animal->OnDragStart(ToScreen(animal->Body().Centre())); }
    /// Where nothing is.
    void Carry(double seconds) const {
        // The drag has to be renewed in every frame, since an animal whose finger reports nothing
        // lets go by itself.
        for (double time = 0; time < seconds; time += FRAME) {
            animal->OnDragContinue(ToScreen({-4, -6, 0}), engine::TouchPhase::Moved);
            engine::Frame::Run(FRAME);
        }
    }
    double UseToTheEnd() const {
        double time = 0;
        // Counts in frames of a thirtieth of a second and gives up at 60 s, so an item that never
        // ends can't hang the test.
        for (Use(*item); IsUsing(*item) && time < 60; time += FRAME) engine::Frame::Run(FRAME);
        EXPECT_GT(time, 1) << "nobody has used it";
        EXPECT_LT(time, 60) << "it never lets go";
        EXPECT_GT(time, 0.5) << "it sends its guest away at once";
        return time;
    }

    /// Waits until it comes true, or tells the difference.
    void ExpectSoon(const Look& wanted, const std::function<Look()>& look) const {
        Look now = look();
        // After each miss 0.2 s pass before the next look, up to the case's patience: about 30
        // looks at 6 s.
        for (double time = 0; now != wanted && time < GetParam().patience; time += 0.2) {
            Carry(0.2);
            now = look();
        }
        Look lost;
        Look left;
        // Both lists have to be sorted for this. `lost` gets what was there at rest and is missing
        // now, `left` what has been added; a changed line shows up in both.
        std::ranges::set_difference(wanted, now, std::back_inserter(lost));
        std::ranges::set_difference(now, wanted, std::back_inserter(left));
        EXPECT_THAT(lost, testing::IsEmpty());
        EXPECT_THAT(left, testing::IsEmpty());
    }
    Look LookOfItem() const;
    Look LookOfAnimal() const;

    static constexpr double FRAME = 1 / 30.0;
    DollhouseItemBase* item = nullptr;

private:
    static void Describe(const SceneObject& object, const std::string& path, Look& look);
};

template <class... Parts>
std::string Line(const Parts&... parts) {
    std::ostringstream line;
    ((line << parts << ' '), ...);
    return line.str();
}

/// In hundredths, so that a rounded 0 has no sign.
std::string Near(vec3 value) {
    // -0.001 becomes 0 and not -0, and 1.234 becomes 123.
    return Line(std::lround(value.x * 100), std::lround(value.y * 100), std::lround(value.z * 100));
}

void EveryItem::Describe(const SceneObject& object, const std::string& path, Look& look) {
    // Paint stays on the canvas.
    if (object.Find<EaselPaintSpot>()) return;
    if (const auto* source = object.Find<engine::AudioSource>()) {
        if (source->IsPlaying()) look.push_back(Line("sound", source->isLooping ? "for ever" : "once"));
        // Returning here leaves out the source's place and its children: that something sounds
        // counts, not which source it is.
        return;
    }
    look.push_back(Line(path, object.IsActive() ? "on" : "off", Near(object.LocalPosition()),
                        Near(object.LocalAngles()), Near(object.LocalScale())));
    if (const auto* group = object.Find<engine::SortingGroup>())
        look.push_back(Line(path, "order", group->order));
    if (auto* skeleton = object.Find<engine::SkeletonRenderer>()) {
        const auto entry = skeleton->Animations().Current(0);
        const auto skin = skeleton->Bones().CurrentSkin();
        // Which of several idle animations it is may differ.
        const std::string played = entry ? entry->Name().substr(0, entry->Name().find('_')) : "";
        look.push_back(Line(path, "plays", played, "in", skin ? skin->name : ""));
    }
    if (const auto* particles = object.Find<engine::ParticleSystem>())
        look.push_back(Line(path, "emits", particles->IsPlaying()));
    for (const SceneObject* child : object.Children()) Describe(*child, path + "/" + child->name, look);
}

// More than a look: each clip is noted by its state, sent back to its start and frozen, a frame is
// run to pose the objects, and the speed returns to 1 at the end. The state has to be read before
// Play, and the freeze set before the frame.
Look EveryItem::LookOfItem() const {
    Look look{Line("free", item->CanReserve(nullptr))};
    // Clips go round; at their start they can be compared.
    const auto animators = item->Object().FindAllInChildren<engine::Animator>(true);
    for (engine::Animator* animator : animators) {
        for (int layer = 0; layer < static_cast<int>(animator->clips->layers.size()); ++layer) {
            const std::string state(animator->CurrentState(layer));
            look.push_back(Line(animator->Object().name, "clip", state));
            animator->Play(state, layer);
        }
        animator->speed = 0;
    }
    Carry(FRAME);
    Describe(item->Object(), item->Object().name, look);
    for (engine::Animator* animator : animators) animator->speed = 1;
    std::ranges::sort(look);
    return look;
}

// Unlike the item's, this look runs no frame. One-time sounds, temporary effects and the objects
// of sound sources are left out, because they may outlast the visit.
Look EveryItem::LookOfAnimal() const {
    Look look{
        Line("hangs below", animal->Object().Parent()->name),
        Line("turned by", Near(animal->Object().LocalAngles())),
        Line("order", animal->GetSortingOrder(), animal->Object().Get<engine::SortingGroup>().IsEnabled()),
        Line("scale", animal->ScaleMultiplier),
        Line("wears", animal->SkeletonAnimation().Bones().CurrentSkin()->name)};
    for (const AnimationTrack track : {AnimationTrack::Direction, AnimationTrack::Emotion}) {
        const auto entry = animal->SkeletonAnimation().Animations().Current(static_cast<int>(track));
        look.push_back(Line("track", static_cast<int>(track), entry ? entry->Name() : ""));
    }
    const auto movement = animal->SkeletonAnimation().Animations().Current(0);
    // An item may have slowed or hurried the movement; an empty track counts as the usual speed 1.
    look.push_back(Line("speed", movement ? movement->timeScale : 1));
    for (const auto* source : animal->Object().FindAllInChildren<engine::AudioSource>(true))
        if (source->IsPlaying() && source->isLooping) look.push_back("sound");
    for (const SceneObject* child : animal->Object().Children())
        if (!child->Find<TemporaryAnimalEffect>() && !child->Find<engine::AudioSource>())
            look.push_back(child->name);
    std::ranges::sort(look);
    return look;
}

TEST_F(ItemStage, NoItemLetsItsGuestWaitForWhatNeverComes) {
    for (auto* check : house->Object().FindAllInChildren<engine::ContentCheck>(true)) {
        std::vector<std::string> faults;
        check->FindFaults(faults);
        EXPECT_THAT(faults, testing::IsEmpty()) << dynamic_cast<const Component&>(*check).Object().Path();
    }
}

TEST_F(ItemStage, ARobotThatKnowsNothingMissesTwelveAnimations) {
    SceneObject& object = SceneObject::Create("Robot");
    object.SetActive(false);
    std::vector<std::string> faults;
    object.Add<WateringRobotAnimationsController>().FindFaults(faults);
    EXPECT_THAT(faults, testing::SizeIs(12));
    EXPECT_THAT(faults, testing::Contains("Animation not found: Fly Left"));
}

TEST_P(EveryItem, CanBeLeftAtAnyMoment) {
    ASSERT_TRUE(item) << "there is no such item";
    constexpr int MOMENTS = 5;
    const auto animals = Animals();
    for (std::size_t species = 0; species < animals.size(); ++species) {
        SCOPED_TRACE(animals[species]->AnimalKey());
        Choose(*animals[species]);
        PickUp();
        Carry(1);
        // Taken while the animal hangs at the same spot where later looks find it, so only what
        // the visit changed can differ.
        const Look itemAtRest = LookOfItem();
        const Look animalAtRest = LookOfAnimal();

        const double length = UseToTheEnd();
        // For the first species the shares run from 0 to 4 / 4.5, about 0.89; each further one
        // adds 0.25 / 4.5, so the fourth reaches 4.75 / 4.5 and is picked up just after the usual
        // end. The 4 matches the animals asked for in the constructor.
        for (int moment = 0; moment <= MOMENTS; ++moment) {
            // Of the whole visit, another one for each species; at first the end itself.
            const double share =
                moment == 0 ? 1 : (moment - 1 + static_cast<double>(species) / 4) / (MOMENTS - 0.5);
            SCOPED_TRACE("left after " + std::to_string(share) + " of " + std::to_string(length) + " s");
            // At moment 0 UseToTheEnd has just run the whole visit, so no other is begun.
            if (moment > 0) {
                Use(*item);
                for (double time = 0; time < share * length; time += FRAME) engine::Frame::Run(FRAME);
            }
            PickUp();
            Carry(0.4);
            ExpectSoon(animalAtRest, [this] { return LookOfAnimal(); });
            ExpectSoon(itemAtRest, [this] { return LookOfItem(); });
        }
    }
}

// Names a case after room and item, as in `Kitchen_DollhouseToaster`. Test names have to be
// unique, so a pair may be listed only once.
INSTANTIATE_TEST_SUITE_P(House, EveryItem, testing::ValuesIn(everyItem),
                         [](const auto& test) { return test.param.room + "_" + test.param.item; });

}
