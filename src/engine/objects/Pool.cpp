#include "engine/objects/Pool.h"

#include "engine/ui/layout/LayoutGroup.h"

namespace engine::detail {

void PlaceAnew(SceneObject& object, const SceneObject& original, SceneObject* parent, const Pose* pose) {
    object.SetParent(parent, Keep::LocalValues);
    object.SetLastSibling();
    object.SetLocalPosition(original.LocalPosition());
    object.SetLocalRotation(original.LocalRotation());
    object.SetLocalScale(original.LocalScale());
    // After the position, which a rectangle's placement decides on.
    if (original.HasRect()) object.SetPlacement(original.Placement());
    if (auto* layout = parent ? parent->Find<LayoutGroup>() : nullptr) layout->Forget(object);
    if (!pose) return;
    object.SetRotation(pose->rotation);
    object.SetPosition(pose->position);
}

}
