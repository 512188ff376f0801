#pragma once
#include <gmock/gmock.h>

#include <thread>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/objects/Scenes.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/animals/DollhouseAnimalController.h"
#include "tessary/dollhouse/DollhouseController.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"

namespace Tessary::Dollhouse {

/// The real scene of the house with all rooms open, some animals that hatched long ago, and no eggs.
class HouseStage : public engine::Stage {
protected:
    HouseStage() {
        engine::Window::Resize({1280, 720});
        Quillory::SavedData::Init(false);
        Quillory::SavedData::SetInt(Debugging::TessaryDebugTab::ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY, 1);
        SceneObject& touches = SceneObject::Create("Touches");
        touches.SetPersistent();
        touches.Add<Quillory::TouchControls>();
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        RunFrames(1);
        engine::Log::OnMessage.Add(engine::Forever, [this](const engine::LogMessage& message) {
            if (message.level != engine::LogLevel::Warning && message.level != engine::LogLevel::Info)
                errors.push_back(message.text);
        });
    }
    ~HouseStage() override {
        engine::Log::OnMessage.Clear();
        EXPECT_THAT(errors, testing::IsEmpty());
    }

    /// With so many animals, up to the moment in which the child may touch them.
    void Enter(std::size_t animalCount) {
        using Collection::UnhatchedAnimalsData;
        Collection::AnimalManager& manager = *Collection::AnimalManager::Instance;
        std::size_t count = 0;
        for (const auto& animal : manager.GetAllAnimalsData()) {
            const std::string key = animal->FullKey();
            if (++count > animalCount) {
                UnhatchedAnimalsData::AddUnclaimedAnimal(key);
            } else if (!manager.IsAnimalUnlocked(key)) {
                manager.UnlockAnimal(key);
            }
            UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(key);
        }
        GoTo(Shared::Scene::Dollhouse);
        house = engine::Scenes::Find<DollhouseController>();
        animals = engine::Scenes::Find<DollhouseAnimalController>();
        RunUntil([this] { return house->IsTouchEnabled(); });
    }
    /// Scenes load in real time.
    static void GoTo(Shared::Scene scene) {
        Shared::SceneTransitionManager::Instance->LoadScene(scene, false);
        while (Shared::SceneTransitionManager::Instance->IsTransitioning()) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    /// False when it does not come true in so many seconds.
    static bool RunUntil(const std::function<bool()>& condition, double seconds = 20) {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            if (condition()) return true;
            RunFrames(1);
        }
        ADD_FAILURE() << "nothing happens any more";
        return false;
    }

    /// Those that hang below an item, too.
    std::vector<DollhouseAnimal*> Animals() const {
        return house->Object().FindAllInChildren<DollhouseAnimal>(true);
    }
    vec3 ToScreen(vec3 place) const { return engine::Camera::Main()->WorldToScreen(place); }

    Ref<DollhouseController> house;
    Ref<DollhouseAnimalController> animals;
    std::vector<std::string> errors;
};

}
