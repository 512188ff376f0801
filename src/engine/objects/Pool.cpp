#include "engine/objects/Pool.h"

namespace engine::detail {

constinit Event<SceneObject&, SceneObject&> OnPlacedAnew;  // others listen from before `main`

void PlaceAnew(SceneObject& object, const SceneObject& original, SceneObject* parent, const Pose* pose) {
    object.SetParent(parent, Keep::LocalValues);
    object.SetLastSibling();
    object.SetLocalPosition(original.LocalPosition());
    object.SetLocalRotation(original.LocalRotation());
    object.SetLocalScale(original.LocalScale());
    // After the position, which a rectangle's placement decides on.
    if (original.HasRect()) object.SetPlacement(original.Placement());
    if (parent) OnPlacedAnew(*parent, object);
    if (!pose) return;
    object.SetRotation(pose->rotation);
    object.SetPosition(pose->position);
}

}
