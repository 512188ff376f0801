#include <gtest/gtest.h>

#include "engine/drawing/Picture.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/sound/AudioListener.h"
#include "engine/time/BackgroundWork.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/video/VideoPlayer.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/content/ImageContent.h"
#include "quillory/club/films/FullscreenVideoPopup.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

using engine::AudioListener;
using engine::vec2;
using engine::VideoPlayer;

namespace Quillory::Subscription {

namespace {

const std::string ADDRESS = "https://club.example/";
constexpr const char* FILM = "the-band.mp4";

/// The home tab with what this device has of the server's banners.
class HomeTab : public ClubStage {
protected:
    HomeTab() {
        engine::Files::Delete(SubscriptionAssets::VezarurePath());
        std::filesystem::create_directories(SubscriptionAssets::VezarurePath());
    }
    ~HomeTab() override {
        SubscriptionAssets::VezaRureTab = nullptr;
        AudioListener::SetPaused(false);
    }

    void Keep(const std::string& name) {
        std::filesystem::create_symlink(engine::ContentFolder() / "films" / name,
                                        SubscriptionAssets::VezarurePath() / name);
    }
    engine::SceneObject& Open(const VezaRureTabVisualAsset& top, const VezaRureTabVisualAsset& middle = {}) {
        VezaRureTabAssets assets;
        for (auto* page : {&assets.landscape, &assets.portrait}) {
            page->top_banner = {top, top};
            page->mid_banner = {middle, middle};
        }
        SubscriptionAssets::VezaRureTab = std::make_shared<VezaRureTabAssets>(assets);
        const std::string shape = ScreenShape::PortraitMode() ? "Portrait" : "Landscape";
        auto& tab =
            engine::Instantiate(engine::Templates::Load("club/Prefabs/" + shape + "/VezaRureTab"), &page);
        RunFrames(3);
        return tab;
    }
    engine::SceneObject& OpenFilm() {
        Keep(FILM);
        return Open({.default_asset = ADDRESS + FILM, .default_type = "video"});
    }
    static void Play(double seconds) {
        for (int i = 0; i < std::lround(seconds * 60); ++i) {
            engine::FinishBackgroundWork();
            RunFrames(1);
        }
    }
    static bool IsHeard(const VideoPlayer& film) {
        EXPECT_EQ(AudioListener::IsPaused(), film.IsPlaying() && !film.isMuted) << "the game's sounds";
        return film.IsPlaying() && !film.isMuted;
    }
};

}

TEST_F(HomeTab, PlaysAFilmThatTheGameListensTo) {
    auto& tab = OpenFilm();
    auto& film = Find("Film")->Get<VideoPlayer>();
    EXPECT_FALSE(film.IsPlaying());
    const float height = UI::HeightOf(film.Object());
    EXPECT_GT(height, 0) << "it has a place before its size is known";
    EXPECT_TRUE(Find("LoadingIndicator"));

    Play(0.5);
    ASSERT_TRUE(IsHeard(film));
    EXPECT_FALSE(Find("LoadingIndicator"));
    EXPECT_NEAR(UI::HeightOf(film.Object()), UI::WidthOf(film.Object()) * 540 / 960, 0.1);
    EXPECT_NEAR(UI::HeightOf(film.Object()), height, 0.1) << "what lies below has not moved";
    const Ref<engine::Texture> picture = film.Target();
    EXPECT_EQ(picture->Name(), "VideoRT");

    TapOn("FilmTouchArea");
    EXPECT_FALSE(IsHeard(film));
    TapOn("FilmTouchArea");
    EXPECT_TRUE(IsHeard(film));

    engine::SceneObject& content = *Find("Content");
    content.SetAnchoredPosition({0, 3000});
    RunFrames(1);
    EXPECT_FALSE(IsHeard(film)) << "out of sight";
    content.SetAnchoredPosition({0, 0});
    RunFrames(1);
    EXPECT_TRUE(IsHeard(film));

    tab.SetActive(false);
    EXPECT_FALSE(IsHeard(film));
    EXPECT_FALSE(picture);
    tab.SetActive(true);
    Play(0.5);
    EXPECT_TRUE(IsHeard(film));
}

TEST_F(HomeTab, HandsItsFilmToTheWholeScreenAndBack) {
    OpenFilm();
    Play(0.5);
    auto& film = Find("Film")->Get<VideoPlayer>();
    const float time = film.PlaybackTime();
    TapOn("FullscreenButton");
    Play(0.1);
    ASSERT_TRUE(Find("FullscreenVideoPopup"));
    EXPECT_TRUE(IsHeard(film));
    EXPECT_GT(film.PlaybackTime(), time) << "it plays on";

    TapOn("FilmSoundButton");
    EXPECT_FALSE(IsHeard(film));
    TapOn("FilmSoundButton");
    EXPECT_TRUE(IsHeard(film));
    TapOn("FilmPlayButton");
    EXPECT_FALSE(IsHeard(film));
    TapOn("FilmPlayButton");
    Play(0.1);
    EXPECT_TRUE(IsHeard(film));

    film.OnEnded();
    Play(1);
    EXPECT_FALSE(Find("FullscreenVideoPopup"));
    EXPECT_TRUE(IsHeard(film)) << "in its page again";
}

TEST_F(HomeTab, LeavesTheWholeScreenWhenTheFilmCannotBeRead) {
    engine::Files::Write(SubscriptionAssets::VezarurePath() / FILM, "no film");
    Open({.default_asset = ADDRESS + FILM, .default_type = "video"});
    TapOn("FullscreenButton");
    ASSERT_TRUE(Find("FullscreenVideoPopup"));
    Play(1);
    EXPECT_FALSE(Find("FullscreenVideoPopup"));
}

TEST_F(HomeTab, KeepsTheWholeScreenWhenThePageOfTheFilmIsBuiltAnew) {
    auto& tab = OpenFilm();
    Play(0.5);
    TapOn("FullscreenButton");
    tab.Destroy();
    Turn(UPRIGHT_PHONE);
    Play(0.5);
    EXPECT_TRUE(IsHeard(Find("FullscreenVideoPopup")->Get<VideoPlayer>()));
    TapOn("LeaveFilmButton");
    Play(0.5);
    EXPECT_FALSE(Find("FullscreenVideoPopup"));
    EXPECT_FALSE(AudioListener::IsPaused());
}

TEST_F(HomeTab, ShowsAFilmOfItsOwnAddressUntilItsEnd) {
    AudioListener::SetPaused(true);
    Popups::FullscreenVideoPopup::Open((engine::ContentFolder() / "films" / FILM).string());
    RunFrames(1);
    auto& popup = *Find("FullscreenVideoPopup");
    auto& film = popup.Get<VideoPlayer>();
    EXPECT_EQ(popup.Get<Popups::FullscreenVideoPopup>().GetVideoProgressPercentage(), 0);
    EXPECT_EQ(Find("Fill")->LocalRect().size.x, 0);

    Play(2);
    ASSERT_TRUE(film.IsPlaying());
    EXPECT_TRUE(Find("Time")->Get<engine::Label>().GetText().starts_with("00:01 / 00:"));
    EXPECT_GT(Find("Fill")->LocalRect().size.x, 0);
    const Ref<engine::Texture> picture = film.Target();
    ASSERT_TRUE(picture);

    // The controls are there for three seconds. The first tap brings them, the second one pauses.
    const vec2 corner{200, 200};
    Play(2);
    Tap(corner);
    EXPECT_TRUE(film.IsPlaying());
    Play(0.2);
    Tap(corner);
    EXPECT_FALSE(film.IsPlaying());
    Tap(corner);
    Play(0.2);
    EXPECT_TRUE(film.IsPlaying());

    film.OnEnded();
    Play(0.5);
    EXPECT_FALSE(Find("FullscreenVideoPopup"));
    EXPECT_FALSE(picture);
    EXPECT_TRUE(AudioListener::IsPaused()) << "as the game had left it";
}

TEST_F(HomeTab, LeavesTheWholeScreenBeforeTheFilmHasBegun) {
    Popups::FullscreenVideoPopup::Open((engine::ContentFolder() / "films" / FILM).string());
    auto& film = Find("FullscreenVideoPopup")->Get<VideoPlayer>();
    Play(0.2);
    TapOn("LeaveFilmButton");
    for (int i = 0; i < 15; ++i) {
        Play(1 / 60.0);
        EXPECT_FALSE(film.IsPlaying());
    }
    Play(0.2);
    EXPECT_FALSE(Find("FullscreenVideoPopup"));
}

TEST_F(HomeTab, KeepsThePlaceOfAPictureUntilItIsRead) {
    engine::Picture drawn{{64, 32}, std::vector<std::uint8_t>(64 * 32 * 4, 255)};
    for (std::size_t i = 0; i < drawn.rgba.size(); ++i) drawn.rgba[i] |= static_cast<std::uint8_t>(i * i);
    const auto file = SubscriptionAssets::VezarurePath() / "a_1.png";
    ASSERT_TRUE(engine::SavePng(drawn, file));
    const VezaRureTabVisualAsset banner{.default_asset = ADDRESS + "a_1.png", .default_type = "image"};
    const auto isShown = [] {
        const auto& face = Find("TopBanner")->FindInChildren<UI::ImageContent>()->Object().Child("Face");
        return face->Get<engine::Image>().GetSprite() != nullptr;
    };

    auto& tab = Open(banner);
    const auto& place = *Find("TopBanner");
    const float height = UI::HeightOf(place);
    EXPECT_NEAR(height, UI::WidthOf(place) / 2, 0.1);
    // Other pages come while it is being read, and this one is back at once.
    for (int i = 0; i < 20; ++i) {
        tab.SetActive(false);
        tab.SetActive(true);
    }
    Play(0.1);
    EXPECT_TRUE(isShown());
    EXPECT_EQ(UI::HeightOf(place), height);
    tab.DestroyNow();

    // Its end is missing.
    std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2);
    Open(banner);
    Play(0.1);
    EXPECT_FALSE(Find("TopBanner"));
}

TEST_F(HomeTab, StaysEmptyWithoutBanners) {
    struct Case {
        const char* what;
        VezaRureTabVisualAsset banner;
    };
    for (const Case& one :
         {Case{"no record", {}},
          Case{"no picture", {.default_asset = ADDRESS + "a_1.png", .default_type = "image"}},
          Case{"no film", {.default_asset = ADDRESS + "a_1.mp4", .default_type = "video"}},
          Case{"a damaged picture", {.default_asset = ADDRESS + "b_1.png", .default_type = "image"}}}) {
        engine::Files::Write(SubscriptionAssets::VezarurePath() / "b_1.png", "<html>");
        auto& tab = Open(one.banner, one.banner);
        RunFor(0.2);
        EXPECT_FALSE(Find("TopBanner")) << one.what;
        EXPECT_FALSE(Find("MiddleBanner")) << one.what;
        EXPECT_GT(CentreOf("Line1").y, CentreOf("Line2").y + 50) << "each line keeps its room";
        EXPECT_FALSE(AudioListener::IsPaused());
        SubscriptionAssets::VezaRureTab = nullptr;
        tab.SetActive(false);
        tab.SetActive(true);
        RunFrames(2);
        EXPECT_TRUE(Find("Benefits"));
        tab.DestroyNow();
    }
}

TEST_F(HomeTab, SaysWhatTheClubIsGoodFor) {
    for (const auto& [shape, key, hasPicture] :
         {std::tuple{PHONE, "vezarure_tab_benefit", true},
          std::tuple{UPRIGHT_PHONE, "vezarure_tab_benefit_portrait", false},
          std::tuple{UPRIGHT_TABLET, "vezarure_tab_benefit_portrait", true}}) {
        Turn(shape);
        auto& tab = Open({});
        for (int line = 1; line <= 6; ++line) {
            const auto& text =
                Find("Line" + std::to_string(line))->FindInChildren<engine::Label>()->GetText();
            EXPECT_EQ(text, SubscriptionLocalizationManager::GetUIValue(key + std::to_string(line)));
        }
        EXPECT_EQ(Find("BenefitsPicture") != nullptr, hasPicture);
        tab.DestroyNow();
    }
}

}
