#pragma once
#include <gmock/gmock.h>

#include "engine/log/Log.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardManager.h"

namespace Tessary::Collection {

/// The game as it starts, with whatever was saved before. What lives as long as the game can be ended and
/// started again.
class GameStart : public engine::Stage {
protected:
    GameStart() { Quillory::SavedData::Init(false); }

    void Start() {
        game = &engine::Instantiate(engine::Templates::Load("frame/game-root"));
        RunFrames(1);
    }
    void Restart() {
        game->DestroyNow();
        RunFrames(1);
        Start();
    }

    static AnimalManager& Animals() { return *AnimalManager::Instance; }
    static RewardManager& Rewards() { return *RewardManager::Instance; }
    static std::string Saved(std::string_view key) {
        return Quillory::SavedData::GetString(key, "(nothing)");
    }
    static void Save(std::string_view key, std::string_view text) {
        Quillory::SavedData::SetString(key, text);
    }

private:
    Ref<SceneObject> game;
};

}
