#include "engine/ui/Image.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/games/carousel/GamesTabImageCarouselView.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription::UI {
namespace {

using engine::ivec2;
using testing::ElementsAreArray;

/// A carousel in a room of 1000 x 200 units, of which pictures may take 700.
class Carousel : public ClubStage {
protected:
    Carousel() { Turn({1080, 1920}); }

    void Open(const std::vector<ivec2>& sizes, int focus) {
        std::vector<Ref<engine::Texture>> screenshots;
        for (const ivec2 size : sizes)
            screenshots.emplace_back(engine::Texture::FromPixels(
                "screenshot", size,
                std::vector<std::uint8_t>(static_cast<std::size_t>(size.x * size.y) * 4)));
        carousel.Setup(screenshots, focus);
    }
    std::vector<engine::SceneObject*> Pictures() const {
        std::vector<engine::SceneObject*> shown;
        for (engine::SceneObject* picture : strip.Children())
            if (picture->IsActive()) shown.push_back(picture);
        return shown;
    }
    /// Which picture is the largest, and that it stands in the middle.
    int Focus() const {
        int focus = -1;
        const auto pictures = Pictures();
        for (int i = 0; i < static_cast<int>(pictures.size()); ++i) {
            if (pictures[i]->LocalScale().x != 1) continue;
            EXPECT_EQ(focus, -1) << "two are in focus";
            EXPECT_NEAR(strip.LocalPosition().x, -pictures[i]->LocalPosition().x, 0.01f);
            focus = i;
        }
        return focus;
    }
    static void Swipe(float way) {
        const engine::vec2 from{540, 960};
        Press(from);
        Slide(from, from + engine::vec2(way, 0));
        Release();
    }

    engine::SceneObject& object = Make(
        R"({ "active": false, "rect": { "size": [1000, 200] }, "Image": {}, "SwipeDetector": {},
        "GamesTabImageCarouselView": { "closeButton": "#Close", "childViewPrefab": "club/games/carousel/picture",
            "dynamicContainer": "#", "contentHolder": "#Strip", "swipeDetector": "#" },
        "children": [{ "name": "Strip", "rect": { "anchor": [0.5, 0, 0.5, 1], "size": [100, 0] } },
            { "name": "Close", "rect": { "position": [0, 300] }, "Image": {}, "BasicButton": {} }] })");
    engine::SceneObject& strip = *object.Child("Strip");
    GamesTabImageCarouselView& carousel = object.Get<GamesTabImageCarouselView>();
};

}

TEST_F(Carousel, PutsPicturesInAStripAroundTheTappedOne) {
    const struct {
        std::vector<ivec2> sizes;
        int focus;
        std::vector<float> centres;
        float length;
    } cases[] = {
        {{{40, 20}, {60, 20}, {40, 20}}, 0, {0, 540, 1080}, 1300},
        {{{40, 20}, {60, 20}, {40, 20}}, 2, {0, 540, 1080}, 1300},
        {{{40, 20}}, 0, {0}, 220},
        {{{20, 40}, {200, 20}}, 1, {0, 440}, 810},  // the second one is too wide
        {{}, 0, {}, 0},
    };
    for (const auto& [sizes, focus, centres, length] : cases) {
        Open(sizes, focus);
        EXPECT_EQ(object.IsActive(), !sizes.empty());
        if (sizes.empty()) continue;
        std::vector<float> found;
        for (const engine::SceneObject* picture : Pictures()) {
            found.push_back(picture->LocalPosition().x);
            const engine::vec2 size = picture->LocalRect().size;
            const ivec2 pixels = picture->Get<engine::RawImage>().GetTexture()->Size();
            EXPECT_FLOAT_EQ(size.x / size.y, static_cast<float>(pixels.x) / static_cast<float>(pixels.y));
        }
        EXPECT_THAT(found, ElementsAreArray(centres));
        EXPECT_FLOAT_EQ(WidthOf(strip), length);
        EXPECT_EQ(Focus(), focus);
    }
}

TEST_F(Carousel, ASwipeBringsTheNextOneUpToTheEnds) {
    Open({{40, 20}, {60, 20}, {40, 20}}, 1);
    const std::pair<float, int> swipes[] = {{-300, 2}, {-300, 2}, {300, 1}, {300, 0}, {300, 0}};
    for (const auto& [way, focus] : swipes) {
        Swipe(way);
        RunFor(0.6);
        EXPECT_EQ(Focus(), focus) << way;
    }
}

TEST_F(Carousel, OpensAnewWhereItIsToldWhateverSlidWhenItClosed) {
    Open({{40, 20}, {60, 20}, {40, 20}}, 0);
    Swipe(-300);
    object.SetActive(false);
    Open({{40, 20}, {40, 20}}, 0);
    RunFor(0.6);
    EXPECT_EQ(Pictures().size(), 2);
    EXPECT_EQ(Focus(), 0);
    // A second finger may tap another screenshot in the same moment.
    Open({{40, 20}, {40, 20}}, 1);
    EXPECT_EQ(Pictures().size(), 2);
}

}
