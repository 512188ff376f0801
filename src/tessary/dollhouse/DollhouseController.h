#pragma once
#include "tessary/collection/AnimalData.h"
#include "tessary/dollhouse/House.h"

namespace Tessary::Dollhouse {

class DollhouseAnimalController;
class DollhouseCameraController;
class DollhouseCanvas;
class DollhouseEggController;
class DollhousePoolArea;
class DollhouseRoom;
class DollhouseTutorialController;

/// The house: what it plays when the child comes in or when something is new. Eggs hatch first, then rooms
/// open, and only then fingers and buttons work again.
///
/// Everything that lives in the house lies below its object and finds it there.
class DollhouseController : public Component, public House {
public:
    /// Once, when all parts of the scene have woken.
    void Init();
    /// Whatever has come since: animals, or else rooms.
    void CheckForNewThings();
    /// The child has called an animal from the collection.
    void SpawnAnimalFromKap(const std::string& animalKey);

    // --- fingers ---------------------------------------------------------------------------------
    bool IsTouchEnabled() const override { return isTouchEnabled; }
    void EnableInput() override;
    void DisableInput() override;

    bool IsHatchingEggs() const override;
    Dollhouse::Water& Water() const override;
    DollhousePoolArea& PoolArea() const { return *poolArea; }
    DollhouseCameraController& CameraController() const override { return *cameraController; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

    vec2 CameraYBounds() const override;
    std::vector<ItemModel*> ItemsOutside() const override;

private:
    /// The child comes in.
    Routine PlayEntrance();
    /// Animals have come while the child was here.
    Routine PlayNewAnimals();
    Routine PlayNewRooms();
    Routine HatchEggs(float zoomTime, float delay);
    /// As it rests.
    Routine ShowWholeHouse(float zoomTime);
    /// Rooms for which more animals count than the player has seen.
    Routine ShowNewRooms(float delay, float zoomTime);
    /// Buttons and fingers work again, and the tutorial goes on.
    void EndNews(float buttonTime);
    void LookForMore();

    void LayEggs(const Collection::AnimalDataList& unhatchedAnimals);
    void OnEggHatched(const std::string& animalKey, vec3 position);
    void OnRoomUnlockSettingsChanged();
    void OnLockedRoomClicked(const DollhouseRoom& room);

    std::vector<DollhouseRoom*> Rooms() const;
    /// Their middle, at the distance of the camera.
    vec3 GetZoomCenterPos(const std::vector<DollhouseRoom*>& shownRooms) const;
    /// On the open rooms and the next one to open.
    void UpdateCameraZoomCenterPos();

    Ref<DollhouseCameraController> cameraController;
    Ref<DollhouseCanvas> canvas;
    Ref<DollhouseTutorialController> tutorialController;
    Ref<DollhouseAnimalController> animalController;
    Ref<DollhouseEggController> eggController;
    Ref<DollhousePoolArea> poolArea;

    /// The first look from far away comes once in a run.
    static inline bool alreadyZoomedIn = false;
    bool isTouchEnabled = false;
    /// Fingers and buttons wait for the end of the news.
    bool isBusy = false;
    RoutineHandle news;
    /// Something came while others were shown.
    bool hasMoreNews = false;
};

}
