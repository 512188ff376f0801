#include <chrono>
#include <cstdlib>
#include <thread>

#include "app/script/Sight.h"
#include "engine/input/Touch.h"
#include "engine/log/Log.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/avatar/selection/AvatarSelection.h"
#include "tessary/collection/view/chest/CollectionViewRewardChest.h"
#include "tessary/dollhouse/eggs/DollhouseEgg.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/boosters/BoosterButton.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/shared/popups/PopupBase.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/hints/HintHand.h"

using engine::Random;
using engine::Time;
using engine::Touches;
using engine::vec2;
using Tessary::Collection::CollectionViewRewardChest;
using Tessary::Shared::HexGameData;
using Tessary::Shared::SceneTransitionManager;
using Tessary::Shared::UI::ButtonBase;
using Tessary::Shared::UI::HintHand;
using Tessary::Shared::UI::HintState;
using Tessary::Shared::UI::PopupBase;

namespace {

/// A child that knows what can be dragged and tapped in a level, but not why.
class RandomFinger : public engine::Stage {
protected:
    RandomFinger() {
        Quillory::SavedData::Init(false);
        auto& touches = engine::SceneObject::Create("Touches");
        touches.SetPersistent();
        touches.Add<Quillory::TouchControls>();
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        RunFrames(1);
        SceneTransitionManager::Instance->LoadScene(Tessary::Shared::Scene::HexGame, false);
        engine::Log::OnMessage.Add(engine::Forever, [this](const engine::LogMessage& message) {
            const bool isHarmless =
                message.level == engine::LogLevel::Info || message.level == engine::LogLevel::Warning;
            if (!isHarmless) complaints += message.text + '\n';
            if (message.text == "Game over. Won? False") LeaveLevelBehind();
        });
    }

    /// Otherwise a child without a plan would see one level all the time.
    static void LeaveLevelBehind() {
        const int next = HexGameData::GetCurrentLevelNumber() + 1;
        HexGameData::SetCurrentLevelNumber(next);
        HexGameData::TrySetMaxLevelNumber(next);
        Quillory::SavedData::SetInt("RefreshCount", 1);
    }

    /// Two of these make a second.
    void Act() {
        // Scenes load in real time.
        while (SceneTransitionManager::Instance->IsTransitioning()) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (SceneTransitionManager::Instance->CurrentScene() != Tessary::Shared::Scene::HexGame) {
            // Eggs come first, and a child has to say once who it is.
            const auto play = app::Sight::Find("PlayButton");
            auto wanted = Seen<Tessary::Dollhouse::DollhouseEgg>();
            if (wanted.empty()) wanted = Seen<Tessary::Avatar::AvatarSelection>();
            if (play) wanted = {*play};
            if (wanted.empty()) return RunFrames(30);
            const vec2 place = Random::Pick(wanted);
            return Drag(place, place);
        }
        const auto kaps = Seen<Tessary::HexGame::Kap>();
        const auto boosters = Seen<Tessary::HexGame::BoosterButton>();
        const auto cells = Seen<Tessary::HexGame::Tiles::EmptyTileBase>();
        const auto tiles = Seen<Tessary::HexGame::Tiles::TileBase>();
        const auto answers = Seen<ButtonBase>([](const engine::SceneObject& object) {
            return object.FindInAncestors<PopupBase>() || object.FindInAncestors<CollectionViewRewardChest>();
        });
        const auto buttons = answers.empty() ? Seen<ButtonBase>() : answers;
        const float mood = answers.empty() ? Random::Share() : 1;
        // A lesson would wait for ever for a child that never does what it shows.
        const auto* hand = engine::Scenes::Find<HintHand>();
        if (mood < 0.2f && hand && hand->State() == HintState::Action)
            return Drag(vec2(hand->StartPos()), vec2(hand->EndPos()));
        if (mood < 0.85f && !kaps.empty() && !cells.empty()) {
            Drag(Random::Pick(kaps), Random::Pick(cells));
        } else if (mood < 0.95f && !boosters.empty() && !tiles.empty()) {
            Drag(Random::Pick(boosters), Random::Pick(tiles));
        } else if (!buttons.empty()) {
            const vec2 button = Random::Pick(buttons);
            Drag(button, button);
        } else {
            RunFrames(30);
        }
    }

    /// Where things of a class lie that can be seen.
    template <class T>
    static std::vector<vec2> Seen(bool (*isMeant)(const engine::SceneObject&) = nullptr) {
        std::vector<vec2> places;
        for (auto* object : app::Sight::ActiveObjects())
            if (object->Find<T>() && (!isMeant || isMeant(*object)))
                if (const auto place = app::Sight::CentreOnScreen(*object)) places.push_back(*place);
        return places;
    }

    /// What every move changes: the tiles and the kaps.
    static std::string WhatIsLeft() {
        std::string left = "level " + std::to_string(HexGameData::GetCurrentLevelNumber()) + ':';
        for (auto* object : app::Sight::ActiveObjects()) {
            const auto* tile = object->Find<Tessary::HexGame::Tiles::TileBase>();
            if (object->Find<Tessary::HexGame::Kap>() || (tile && !tile->IsEmpty()))
                left += ' ' + object->name;
        }
        return left;
    }

    void Drag(vec2 from, vec2 to) {
        constexpr int Frames = 15;
        Touches::Press(Touches::Mouse, from);
        for (int i = 1; i <= Frames; ++i) {
            Touches::Move(Touches::Mouse, engine::Mix(from, to, i / static_cast<float>(Frames)));
            RunFrames(1);
        }
        Touches::Release(Touches::Mouse);
        RunFrames(Frames);
    }

    std::string complaints;
};

}

/// `LEVELS=200` plays more of them, `SEED=2` others.
TEST_F(RandomFinger, NeverGetsStuckInALevel) {
    const char* wanted = std::getenv("LEVELS");
    const int levels = wanted ? std::atoi(wanted) : 20;
    constexpr double Patience = 120;

    if (const char* seed = std::getenv("SEED")) Random::Seed(std::atoi(seed));
    std::string before;
    double since = Time::Now();
    while (HexGameData::GetCurrentLevelNumber() <= levels) {
        Act();
        const std::string now = WhatIsLeft();
        if (now != before) since = Time::Now();
        before = now;
        ASSERT_EQ(complaints, "") << now;
        ASSERT_LT(Time::Now() - since, Patience) << now;
    }
}
