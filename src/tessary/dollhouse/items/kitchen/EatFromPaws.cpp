#include "tessary/dollhouse/items/kitchen/EatFromPaws.h"

#include "engine/drawing/Sprite.h"
#include "tessary/collection/AnimalEatingSkinData.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"

namespace Tessary::Dollhouse {

Routine EatFromPaws(Ref<DollhouseAnimal> animal, Asset<Collection::AnimalEatingSkinData> skin,
                    Asset<engine::Sprite> food) {
    animal->SetAttachments(skin->SkinName(), skin->AttachmentsNames(), food);
    co_await animal->AnimController().PlayAnimation(Shared::AnimalAnim::FoodEat, false);
    animal->ResetSkin();
}

}
