#pragma once
#include "quillory/base/touch/IClickable.h"
#include "tessary/dollhouse/items/DollhouseItems.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace engine {
class MeshRenderer;
}

namespace Tessary::Dollhouse {

class DollhouseRoomData;
class DollhouseRoomLock;
class DollhouseRoomOutline;
class House;

/// A room of the house: its walls, its lock and the things that stand below its object. While it is locked,
/// it answers taps.
///
/// Its object has a trigger collider in its outline with the tag "Room".
class DollhouseRoom : public Component, public RoomModel, public Quillory::IClickable {
public:
    /// The child has tapped it while it was locked.
    Event<> OnLockedRoomClicked;

    /// Its padlock takes taps. From afar it is too small to be hit, and the room answers.
    void EnableEnterButton(bool enable);

    /// Shows at once how far the player had seen it open.
    void Init();
    /// More animals count for it than the player has seen.
    bool ShouldUpdateProgress() const;
    /// Plays what is new, and calls back when that is over. With its last animal the room opens.
    void UpdateProgress(Action onAnimationEnded);

    /// Of its outline, in the world.
    vec3 GetCenterPosition() const override;
    vec2 GetSize() const;

    DollhouseRoomType RoomType() const override;
    bool IsUnlocked() const override;
    int TargetAnimalCount() const override;
    // Both are right before anything has woken.
    vec2 GetBounds() const override;
    bool IsWithinCollider(const engine::Bounds& bounds) const override;
    std::vector<ItemModel*> Items() const override { return items.Usable(); }
    ItemModel* Door() const override { return items.Door(); }

    bool CanClick() const override;
    void OnClickEnd(vec3) override { OnLockedRoomClicked(); }
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void SetRoomVisuals();

    Ref<DollhouseRoomOutline> outline;
    Asset<DollhouseRoomData> roomData;
    Ref<DollhouseRoomLock> roomLock;
    // What is papered. A room may lack some of them.
    Ref<engine::MeshRenderer> wallMesh;
    Ref<engine::MeshRenderer> sideWallMesh;
    Ref<engine::MeshRenderer> dividerWallMesh;
    Ref<engine::MeshRenderer> floorMesh;

    Ref<House> dollhouseController;
    DollhouseItems items;
};

}
