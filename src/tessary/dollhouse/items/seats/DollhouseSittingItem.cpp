#include "tessary/dollhouse/items/seats/DollhouseSittingItem.h"

#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/shared/audio/AudioController.h"

using Tessary::Shared::AnimalAnim;
using Tessary::Shared::Direction;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseSittingItem> registered{"DollhouseSittingItem"};
}

void DollhouseSittingItem::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("direction", direction);
    field("repeatCountMinMax", repeatCountMinMax);
    field("animalParentOffsetTarget", animalParentOffsetTarget);
    field("sitSfx", sitSfx);
}

void DollhouseSittingItem::OnWake() {
    DollhouseItemBase::OnWake();
    if (!animalParent || !animalParentOffsetTarget) return;
    initAnimalParentPos = animalParent->LocalPosition();
    initAnimalParentPosOffset = animalParentOffsetTarget->Position() - animalParent->Position();
}

void DollhouseSittingItem::OnUpdate() {
    if (IsInteracting() && animalParent && animalParentOffsetTarget)
        animalParent->SetPosition(animalParentOffsetTarget->Position() - initAnimalParentPosOffset);
}

Routine DollhouseSittingItem::Interact(Ref<DollhouseAnimal> animal) {
    Shared::AudioController::PlaySoundAt(sitSfx, Object());
    if (direction == Direction::Neutral) {
        animal->AnimController().ResetTrack(Shared::AnimationTrack::Direction);
    } else {
        const AnimalAnim facing = direction == Direction::Left ? AnimalAnim::LeftSit : AnimalAnim::RightSit;
        animal->AnimController().PlayAnimation(facing, false);
    }
    const auto sitting = animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::IdleSitting, true);
    const auto repeatCount = static_cast<float>(repeatCountMinMax.Pick());
    co_await Seconds((sitting ? sitting->Duration() : 0) * repeatCount);
    // Nobody gets up while the child plays with the seat.
    if (clickableItem) co_await engine::Until([this] { return !clickableItem->IsClicked(); });
}

void DollhouseSittingItem::Rest(DollhouseAnimal&) {
    if (animalParent && animalParentOffsetTarget) animalParent->SetLocalPosition(initAnimalParentPos);
}

}
