#include <map>

#include "engine/drawing/Material.h"
#include "engine/ui/Image.h"
#include "tessary/collection/GameStart.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/collection/kaps/KapVisualsController.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/collection/kaps/NewKapEffect.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"

using engine::Image;
using enum Tessary::TileColorType;

namespace Tessary::Collection {

class Kaps : public GameStart {
protected:
    Kaps() { Start(); }
    static KapVisualsController& Controller() { return *KapVisualsController::Instance; }
    static engine::Color Property(const engine::Asset<engine::Material>& material, const char* name) {
        return std::get<engine::Color>(*material->properties.Find(engine::PropertyId(name)));
    }
    void Show(const char* animal, KapType type = KapType::Egg) {
        kap.SetVisuals(*Animals().GetAnimal(animal), type, false);
    }
    Image& Picture(const char* name) { return kap.Object().Child(name)->Get<Image>(); }
    bool IsShown(const char* name) { return kap.Object().Child(name)->IsActive(); }

    KapVisualsUI& kap =
        engine::Instantiate(engine::Templates::Load("collection/kap-ui"), &root).Get<KapVisualsUI>();
};

TEST_F(Kaps, HaveTheFirstColorBelowAndTheSecondAbove) {
    const auto frame = Controller().GetKapFrameMaterial(std::array{Blue, Red});
    EXPECT_EQ(Property(frame, "_ColorBot"), Controller().GetColor(Blue));
    EXPECT_EQ(Property(frame, "_ColorTop"), Controller().GetColor(Red));
    EXPECT_EQ(frame, Controller().GetKapFrameMaterial(std::array{Blue, Red}));
    EXPECT_NE(frame, Controller().GetKapFrameMaterial(std::array{Red, Blue}));
    EXPECT_EQ(Property(Controller().GetKapFrameMaterial(Red), "_ColorTop"), Controller().GetColor(Red));
}

TEST_F(Kaps, ShowTheSignsOfTheirColorsOnlyInAThemedLevel) {
    Show("Pompkins/Kuno");
    EXPECT_FALSE(IsShown("LeftSign"));
    DollhouseRoomTypeHelper::SetRoomType(DollhouseRoomType::Beach);
    Show("Pompkins/Kuno");
    EXPECT_TRUE(IsShown("LeftSign") && IsShown("RightSign"));
    EXPECT_FALSE(IsShown("CenterSign"));
    EXPECT_TRUE(Picture("LeftSign/Icon").GetSprite());
    Show("Tinklets/Lumi");
    EXPECT_FALSE(IsShown("LeftSign") || IsShown("RightSign"));
    EXPECT_TRUE(IsShown("CenterSign"));
}

TEST_F(Kaps, ShowTheShapesOfTheTilesOfTheirRoom) {
    using enum DollhouseRoomType;
    const std::map<DollhouseRoomType, std::string> rooms{{ColorRoom, "color-room"},
                                                         {Kitchen, "kitchen"},
                                                         {SpaceRoom, "space-room"},
                                                         {Bathroom, "bathroom"},
                                                         {Beach, "beach"},
                                                         {GothicRoom, "gothic-room"},
                                                         {VegetablesRoom, "vegetables-room"}};
    const auto tileOf = [](const std::string& room) {
        return engine::Asset<HexGame::Tiles::TileData>::Load("hexgame/tiles/" + room)
            ->GetColorTilePrefab(Red);
    };
    for (const auto& [room, name] : rooms)
        for (const auto& [other, otherName] : rooms)
            EXPECT_EQ(Controller().TryGetIcon(room, Red) == Controller().TryGetIcon(other, Red),
                      tileOf(name) == tileOf(otherName))
                << name << " and " << otherName;
}

TEST_F(Kaps, OfUniversalAnimalsHaveARainbow) {
    Show("Tinklets/Zizi");
    EXPECT_FALSE(IsShown("Frame"));
    EXPECT_EQ(Picture("FrontFrame").GetSprite(), Picture("Rainbow").GetSprite());
    EXPECT_EQ(Picture("CenterSign/Color").GetSprite(), Controller().CenterSlotRainbowSprite());
    EXPECT_FALSE(Picture("CenterSign/Icon").IsEnabled());
    Show("Pompkins/Bo");
    EXPECT_TRUE(IsShown("Frame"));
    EXPECT_FALSE(IsShown("Rainbow"));
    EXPECT_EQ(Picture("FrontFrame").material, Controller().GetKapFrameMaterial(Orange));
}

TEST_F(Kaps, GlowAsBrightlyAsAuthored) {
    kap.ShowGlow(0);
    const float bright = Picture("Glow").GetColor().a;
    EXPECT_GT(bright, 0);
    bool isHidden = false;
    const Action hidden(&root, [&] { isHidden = true; });
    kap.HideGlow(0.5f, 0, hidden);
    RunFor(0.3);
    EXPECT_LT(Picture("Glow").GetColor().a, bright);
    EXPECT_FALSE(isHidden);
    RunFor(0.3);
    EXPECT_TRUE(std::exchange(isHidden, false));
    kap.HideGlow(0, 0, hidden);
    EXPECT_TRUE(isHidden);
}

TEST_F(Kaps, ThatAreNewDoNotKeepAnybodyWaitingOnceTheyAreGone) {
    auto& effect =
        engine::Instantiate(engine::Templates::Load("collection/new-kap-effect"), &root).Get<NewKapEffect>();
    int calls = 0;
    const Action count(&root, [&] { ++calls; });
    effect.PlayShineAnimationOnce(0.1f, count);
    RunFor(0.1 + 1.2 + 3 - 0.1);
    EXPECT_EQ(calls, 0);
    RunFor(0.3);
    EXPECT_EQ(calls, 1);
    effect.PlayShineAnimationOnce(0, count);
    RunFor(2);
    effect.SetActive(false);
    EXPECT_EQ(calls, 2);
    RunFor(3);
    EXPECT_EQ(calls, 2);
}

}
