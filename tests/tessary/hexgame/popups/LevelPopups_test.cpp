#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/popups/CollectPopup.h"
#include "tessary/hexgame/popups/CollectPopupItems.h"
#include "tessary/hexgame/popups/GamePausedPopup.h"
#include "tessary/hexgame/popups/LevelCompletedPopup.h"
#include "tessary/shared/popups/CountPopups.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/UiKit.h"
#include "tessary/shared/world/BoosterData.h"

using Tessary::Collection::AnimalManager;
using Tessary::Shared::UI::PopupType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace Tessary::HexGame {

class LevelPopups : public Shared::UI::UiKit {
protected:
    template <class T>
    T& Show(PopupType type) {
        return *popups.ShowPopup<T>(type);
    }
    static std::string TextOf(const SceneObject& object, const char* path) {
        return object.Child(path)->Get<engine::Label>().GetText();
    }
    /// Active ones.
    static std::vector<SceneObject*> ShownBelow(const SceneObject& parent) {
        std::vector<SceneObject*> shown;
        for (SceneObject* child : parent.Children())
            if (child->IsActive() && !child->IsDoomed()) shown.push_back(child);
        return shown;
    }
    Action Note(const char* what) {
        return {engine::Forever, [this, what] { events.emplace_back(what); }};
    }

    SceneObject& layer = Make(R"({ "template": "hexgame/ui/popups" })");
    Shared::UI::PopupsController& popups = layer.Get<Shared::UI::PopupsController>();
    std::vector<std::string> events;
};

// --- goals -------------------------------------------------------------------------------------------------

class GoalsPopup : public LevelPopups {
protected:
    GoalsPopup() { popup.SetReferences({}, Asset<Tiles::TileData>::Load("hexgame/tiles/color-room"), {}); }
    void Init(int colors, bool showBoosterPanel = false) {
        Tiles::ColorCount goals;
        for (int color = 0; color < colors; ++color) goals[static_cast<TileColorType>(color)] = color + 3;
        popup.Init(goals, Note("closed"), showBoosterPanel);
    }
    /// Boosters that are offered beside the goals.
    std::vector<SceneObject*> Offered() const { return ShownBelow(*layer.Child("GoalsPopup/Boosters")); }

    CollectPopup& popup = Show<CollectPopup>(PopupType::Collect);
};

TEST_F(GoalsPopup, RowsStandInTheMiddleAndShowEachColour) {
    const SceneObject& goals = *layer.Child("GoalsPopup/Full/Goals");
    for (const auto& [colors, lastX] : {std::pair(3, 140.0f), {4, 210.0f}, {5, 0.0f}, {6, 70.0f}}) {
        Init(colors);
        RunFrames(2);
        const auto items = ShownBelow(goals);
        ASSERT_EQ(std::ssize(items), colors);
        EXPECT_EQ(TextOf(*items[1], "Count/Text"), "4");
        EXPECT_TRUE(items[1]->Child("Picture")->Get<engine::Image>().GetSprite());
        const float x = goals.ToLocal(items.back()->Position()).x - goals.LocalRect().Centre().x;
        EXPECT_NEAR(x, lastX, 0.5f) << colors << " colours";
    }
}

TEST_F(GoalsPopup, TellsOnceThatItWasClosed) {
    Init(2);
    Init(2);
    RunFor(0.6);
    Tap(CentreOf(*layer.Child("GoalsPopup/CloseButton")));
    EXPECT_THAT(events, ElementsAre("closed"));
    popup.Close();
    EXPECT_THAT(events, ElementsAre("closed"));
}

TEST_F(GoalsPopup, OffersOnlyBoostersThatAreUnlockedAndMissing) {
    Shared::HexGameData::SetCurrentLevelNumber(1);
    Init(2, true);
    EXPECT_THAT(Offered(), IsEmpty());

    Shared::HexGameData::SetCurrentLevelNumber(100);
    AllBoostersData::AddBooster(BoosterType::Hamster, 1);
    const auto height = [&] { return layer.Child("GoalsPopup/Boosters")->LocalRect().size.y; };
    const auto lowerEdge = [&] { return layer.Child("GoalsPopup/Boosters")->WorldCorners()[0].y; };
    Init(2, true);
    RunFor(1.1);
    EXPECT_EQ(Offered().size(), 2u);
    const float edgeOfTwo = lowerEdge();
    const float heightOfTwo = height();

    AllBoostersData::AddBooster(BoosterType::Fish, 1);
    Init(2, true);
    RunFor(1.1);
    EXPECT_EQ(Offered().size(), 1u);
    EXPECT_LT(height(), heightOfTwo);
    EXPECT_NEAR(lowerEdge(), edgeOfTwo, 0.5f) << "it grows upwards";

    Init(2, false);
    EXPECT_EQ(layer.Child("GoalsPopup/Boosters")->LocalScale(), vec3(0));
}

TEST_F(GoalsPopup, CanShowAllUnlockedBoostersOnTheCardItself) {
    SceneObject& other = Make(
        R"({ "template": "hexgame/popups/goals", "CollectPopup": { "initBoosterPanelOutside": false } })");
    auto& divided = other.Get<CollectPopup>();
    divided.SetReferences({}, Asset<Tiles::TileData>::Load("hexgame/tiles/color-room"), {});
    Shared::HexGameData::SetCurrentLevelNumber(100);
    AllBoostersData::AddBooster(BoosterType::Hamster, 2);
    divided.Init({}, 3, {}, false);
    EXPECT_FALSE(other.Child("Full")->IsActive());
    EXPECT_TRUE(other.Child("Divided/Puzzle")->IsActive());
    EXPECT_FALSE(other.Child("Divided/Goals")->IsActive());
    EXPECT_EQ(TextOf(other, "Divided/Puzzle/Count/Text"), "x3");
    const auto boosters = ShownBelow(*other.Child("Divided/Boosters"));
    ASSERT_EQ(boosters.size(), 3u) << "owned or not";
    EXPECT_TRUE(boosters[0]->Child("Plus")->IsActive());
    EXPECT_EQ(TextOf(*boosters[1], "Count/Text"), "2");
    EXPECT_FALSE(boosters[1]->Child("Plus")->IsActive());
}

// --- a rest ------------------------------------------------------------------------------------------------

TEST_F(LevelPopups, APauseThatVanishedUnansweredIsForgotten) {
    auto& pause = Show<GamePausedPopup>(PopupType::GamePaused);
    pause.Init(Note("old home"), Note("old resume"));
    popups.HideActivePopup();
    RunFor(0.2);

    Show<GamePausedPopup>(PopupType::GamePaused).Init(Note("home"), Note("resume"));
    RunFor(0.6);
    Tap(CentreOf(*layer.Child("PausePopup/HomeButton")));
    Tap(CentreOf(*layer.Child("PausePopup/HomeButton")));
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("home"));

    Show<GamePausedPopup>(PopupType::GamePaused).Init(Note("home"), Note("resume"));
    RunFor(0.6);
    Tap(CentreOf(*layer.Child("PausePopup/PlayOnButton")));
    EXPECT_THAT(events, ElementsAre("resume"));
}

// --- counts ------------------------------------------------------------------------------------------------

TEST_F(LevelPopups, ARefreshIsSeenToGoAndThePopupClosesByItself) {
    auto& popup = Show<Shared::UI::RefreshCountPopup>(PopupType::RefreshCount);
    EXPECT_FALSE(popup.CloseButton()) << "closing it by hand would leave the level waiting";
    popup.InitRefreshCountDecrease(1, Note("taken"), Note("closed"), Note("none"));
    EXPECT_EQ(TextOf(popup.Object(), "Count"), "x1");
    EXPECT_EQ(TextOf(popup.Object(), "Change/Text"), "-1");
    RunFor(0.7);
    EXPECT_THAT(events, IsEmpty());
    RunFor(0.1);
    EXPECT_EQ(TextOf(popup.Object(), "Count"), "x0");
    EXPECT_THAT(events, ElementsAre("taken"));
    RunFor(0.5);
    EXPECT_THAT(events, ElementsAre("taken", "closed"));
    EXPECT_FALSE(popups.IsPopupShown());

    popup.InitRefreshCountDecrease(0, Note("taken"), Note("closed"), Note("none"));
    EXPECT_THAT(events, ElementsAre("taken", "closed", "none"));
}

TEST_F(LevelPopups, AHiddenCountCallsNobody) {
    auto& popup = Show<Shared::UI::BoosterCountPopup>(PopupType::BoosterCount);
    EXPECT_FALSE(popup.CloseButton());
    popup.InitCountIncrease({}, 2, 3, Note("added"), Note("closed"));
    EXPECT_EQ(TextOf(popup.Object(), "Change/Text"), "+3");
    RunFor(0.7);
    popups.HideActivePopup();
    RunFor(2);
    EXPECT_THAT(events, IsEmpty());
}

// --- a won level -------------------------------------------------------------------------------------------

class CompletedPopup : public LevelPopups {
protected:
    void Init(const std::vector<std::string>& rewards, bool showHome = true, bool showNext = true) {
        popup.Init(showHome, showNext, Note("home"), Note("next"), rewards);
    }
    std::vector<SceneObject*> Items() const {
        return ShownBelow(*layer.Child("CompletedPopup/Rewards/Items"));
    }
    std::vector<std::string> Buttons() const {
        std::vector<std::string> names;
        for (const SceneObject* button : ShownBelow(*layer.Child("CompletedPopup/Buttons")))
            names.push_back(button->name);
        return names;
    }

    LevelCompletedPopup& popup = Show<LevelCompletedPopup>(PopupType::LevelCompleted);
    /// Nobody has them yet.
    const std::string a = "Berrinos/Jam";
    const std::string b = "Tinklets/Zizi";
};

TEST_F(CompletedPopup, CountsThePiecesOfOneAnimalAfterTheOther) {
    ASSERT_FALSE(AnimalManager::Instance->IsAnimalUnlocked(a) ||
                 AnimalManager::Instance->IsAnimalUnlocked(b));
    Init({a, a, b});
    EXPECT_NEAR(popup.GetAnimationTime(), 0.15f, 1e-5f);
    const auto items = Items();
    ASSERT_EQ(items.size(), 2u);
    RunFor(0.5);
    RunFor(0.15 + 0.04);
    EXPECT_EQ(TextOf(*items[0], "Count/Text"), "1") << "few pieces first";
    EXPECT_EQ(TextOf(*items[1], "Count/Text"), "2");
    EXPECT_EQ(ShownBelow(*items[1]).size(), 5u) << "two pieces, their number, their light and what sparkles";
}

TEST_F(CompletedPopup, ACompleteAnimalComesFirstAndTurnsIntoAnEgg) {
    AnimalManager::Instance->IncreaseCollectedPieces(a,
                                                     AnimalManager::Instance->GetAnimal(a)->RequiredPieces);
    Init({a, a, b});
    EXPECT_NEAR(popup.GetAnimationTime(), 0.95f, 1e-5f);
    const auto items = Items();
    RunFor(1.4);
    EXPECT_TRUE(items[0]->Child("Egg")->IsActive());
    EXPECT_FALSE(items[0]->Child("Kap1")->IsActive());
    EXPECT_FALSE(items[1]->Child("Egg")->IsActive());
    RunFor(0.2);
    EXPECT_TRUE(items[1]->Child("Kap1")->IsActive());
}

TEST_F(CompletedPopup, ManyAnimalsStandCloserAndFewerLeaveNoTrace) {
    std::vector<std::string> keys;
    for (const auto& animal : AnimalManager::Instance->GetAllAnimalsData())
        if (keys.size() < 6) keys.push_back(animal->FullKey());
    Init(keys);
    EXPECT_EQ(Items().size(), 6u);
    EXPECT_NEAR(layer.Child("CompletedPopup/Rewards/Items")->LocalScale().x, 0.7f, 1e-5f);

    Init({b});
    EXPECT_EQ(Items().size(), 1u);
    EXPECT_EQ(layer.Child("CompletedPopup/Rewards/Items")->LocalScale(), vec3(1));
    EXPECT_NEAR(popup.GetAnimationTime(), 0.05f, 1e-5f);

    Init({});
    EXPECT_EQ(popup.GetAnimationTime(), 0);
    EXPECT_FALSE(layer.Child("CompletedPopup/Rewards")->IsActive());
    EXPECT_TRUE(layer.Child("CompletedPopup/Balloons")->IsActive());
}

TEST_F(CompletedPopup, TheOnlyWayOnIsGreen) {
    Init({}, true, true);
    EXPECT_THAT(Buttons(), ElementsAre("HomeButton", "NextLevelButton"));
    Init({}, true, false);
    EXPECT_THAT(Buttons(), ElementsAre("GoHomeButton"));
    EXPECT_EQ(popup.HomeButton().Object().name, "GoHomeButton");
    Init({}, false, false);
    EXPECT_THAT(Buttons(), IsEmpty());
}

}
