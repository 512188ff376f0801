#include "tessary/dollhouse/items/DollhouseItemBase.h"

#include "engine/drawing/SortingGroup.h"
#include "engine/physics/Collider2D.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/ItemAnimationsBase.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/shared/touch/TouchedThings.h"

namespace Tessary::Dollhouse {

namespace {
/// Seconds in which it grows below a dragged animal.
constexpr float SCALE_TIME = 0.2f;
}

void DollhouseItemBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scaleMultiplier", scaleMultiplier);
    field("sortingGroup", sortingGroup);
    field("collider", collider);
    field("objectToHover", objectToHover);
    field("clickableItem", clickableItem);
    field("animalParent", animalParent);
    field("showHintNotAtAnimalParent", showHintNotAtAnimalParent);
    field("animalJumpLocalPos", animalJumpLocalPos);
    field("animalScaleAtJumpPos", animalScaleAtJumpPos);
    field("jumpOut", jumpOut);
    field("jumpOutPos", jumpOutPos);
}

void DollhouseItemBase::FindFaults(std::vector<std::string>& faults) {
    if (!collider || !sortingGroup || Object().tag != "HubItem")
        faults.push_back("animals find no item without a collider, a sorting group and the tag HubItem");
}

void DollhouseItemBase::OnWake() {
    if (!objectToHover) objectToHover = Object();
    initScale = objectToHover->LocalScale();
    if (clickableItem) Listen(clickableItem->OnClicked, &DollhouseItemBase::OnClicked);
}

std::vector<ItemAnimationsBase*> DollhouseItemBase::Animations() const {
    std::vector<ItemAnimationsBase*> found;
    for (Component* component : Object().Components())
        if (auto* animations = dynamic_cast<ItemAnimationsBase*>(component)) found.push_back(animations);
    return found;
}

void DollhouseItemBase::Init(bool isLocked) {
    for (ItemAnimationsBase* animations : Animations()) {
        animations->PlayIdleAnimation();
        animations->SetLocked(isLocked);
    }
}

// --- a visit -----------------------------------------------------------------------------------------

void DollhouseItemBase::ParentAnimal(DollhouseAnimal& animal) const {
    if (animalParent) {
        animal.SetParent(*animalParent);
        animal.Object().SetLocalPosition(vec3(0));
        animal.SetSortingOrder(0);
    } else {
        animal.SetParent(*Object().Parent());
        animal.SetSortingOrder(SortingOrder() + 1);
    }
}

void DollhouseItemBase::StartInteraction(DollhouseAnimal& animal, Action onCompleted) {
    // What a tap has begun would end in the middle of the visit.
    if (clickableItem) clickableItem->CancelItemClick();
    // Who puts an animal onto it has started it.
    if (Shared::TouchedThings::WasTouched(animal.Object())) Shared::TouchedThings::Touch(Object());
    interaction = Run(Visit(animal, std::move(onCompleted)));
}

Routine DollhouseItemBase::Visit(Ref<DollhouseAnimal> animal, Action onCompleted) {
    co_await Interact(animal);
    interaction = {};
    Rest(*animal);
    EndInteraction(onCompleted);
}

void DollhouseItemBase::CancelInteraction(DollhouseAnimal& animal) {
    if (!interaction) return;
    Stop(std::exchange(interaction, {}));
    Rest(animal);
    EndInteraction();
}

void DollhouseItemBase::Rest(DollhouseAnimal&) {
    for (ItemAnimationsBase* animations : Animations()) animations->PlayIdleAnimation();
}

std::optional<vec3> DollhouseItemBase::TryGetAnimalJumpOutPosition() const {
    if (!jumpOutPos) return {};
    return jumpOutPos->Position();
}

// --- its place ---------------------------------------------------------------------------------------

vec3 DollhouseItemBase::GetAnimalJumpPosition(const AnimalModel*) const {
    const vec3 place = animalParent ? animalParent->Position() : Object().ToWorld(animalJumpLocalPos);
    // It has grown below the animal that is dropped onto it, and shrinks while that one jumps.
    const vec3 middle = objectToHover->Position();
    return middle + (place - middle) * initScale / objectToHover->LocalScale();
}

vec3 DollhouseItemBase::HintPosition() const {
    return animalParent && !showHintNotAtAnimalParent ? animalParent->Position()
                                                      : Object().ToWorld(animalJumpLocalPos);
}

bool DollhouseItemBase::IsOverlapingAnimal(const engine::Bounds& animal) const {
    return collider->Contains(animal.Centre());
}

int DollhouseItemBase::SortingOrder() const {
    return sortingGroup->order;
}

void DollhouseItemBase::OnHoverChanged(bool isHoveredOver) {
    hovering = isHoveredOver ? engine::Tween::Scale(*objectToHover, initScale * scaleMultiplier, SCALE_TIME,
                                                    {.easing = engine::Ease::OutExpo})
                             : engine::Tween::Scale(*objectToHover, initScale, SCALE_TIME,
                                                    {.easing = engine::Ease::OutQuint});
}

// --- taps --------------------------------------------------------------------------------------------

bool DollhouseItemBase::CanClick() const {
    return (!IsInteracting() || PlaysWithGuest()) && clickableItem && clickableItem->CanClick();
}

void DollhouseItemBase::OnClickStart(vec3 touchPos) {
    if (clickableItem) clickableItem->OnClickStart(touchPos);
}

void DollhouseItemBase::OnClickContinue(vec3 touchPos) {
    if (clickableItem) clickableItem->OnClickContinue(touchPos);
}

void DollhouseItemBase::OnClickEnd(vec3 touchPos) {
    if (clickableItem) clickableItem->OnClickEnd(touchPos);
}

void DollhouseItemBase::OnClickCanceled(vec3 touchPos) {
    if (clickableItem) clickableItem->OnClickCanceled(touchPos);
}

}
