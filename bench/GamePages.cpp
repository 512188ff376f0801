// What the catalogue's pages take from the frame in which a parent types or opens a game.
#include <benchmark/benchmark.h>

#include "engine/drawing/Picture.h"
#include "engine/files/Files.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/club/games/details/GamesTabDetailsView.h"
#include "quillory/club/games/search/GamesTabSearchView.h"

namespace {

using namespace engine;
using namespace Quillory::Subscription;

constexpr double Step = 1 / 60.0;

/// As large as those of the publisher, with bands of colour and a soft sky.
Picture Screenshot() {
    Picture picture{.size = {960, 540}};
    for (int y = 0; y < picture.size.y; ++y)
        for (int x = 0; x < picture.size.x; ++x)
            for (const int value : {x / 60 * 16, y / 3, (x * y) >> 12, 255})
                picture.rgba.push_back(static_cast<std::uint8_t>(value));
    return picture;
}

struct Club {
    explicit Club(int games) {
        std::string apps;
        for (int id = 1; id <= games; ++id)
            apps += (id > 1 ? ", " : "") + std::string(R"({"title": "Zoo )") + std::to_string(id) +
                    R"(", "subtitle": "Feed them all", "large_icon": "1.png", "id": )" + std::to_string(id) +
                    "}";
        const auto folder = DataFolder::Get() / "pages";
        std::filesystem::create_directories(folder / "1_1");
        for (const char* name : {"1.png", "2.png", "3.png", "4.png", "5.png", "6.png", "7.png"})
            SavePng(Screenshot(), folder / "1_1" / name);
        catalogue = GamesTabAssets::ManualConstructor(folder, R"({"apps": [)" + apps + "]}",
                                                      GameScreenshotAssets(folder, "", {}));
    }
    ~Club() {
        std::filesystem::remove_all(catalogue->DataRootPath());
        canvas.DestroyNow();
    }
    template <class Page>
    Page& Make(const char* page) {
        return Instantiate(Templates::Load(page), &canvas).Get<Page>();
    }

    SceneObject& canvas = SceneObject::Create("Canvas");
    Canvas& shown = canvas.Add<Canvas>();
    std::shared_ptr<GamesTabAssets> catalogue;
};

/// Each letter finds all games anew.
void TypeWhatAllGamesHave(benchmark::State& state) {
    Club club(static_cast<int>(state.range(0)));
    auto& page = club.Make<UI::GamesTabSearchView>("club/games/search-page");
    page.Setup(club.catalogue);
    auto& field = page.Object().Child("SearchField")->Get<InputField>();
    bool isLonger = false;
    for (auto _ : state) {
        isLonger = !isLonger;
        field.SetText(isLonger ? "zoo f" : "zoo");
        Frame::Run(Step);
    }
}
BENCHMARK(TypeWhatAllGamesHave)->ArgName("games")->Arg(12)->Arg(200)->Unit(benchmark::kMillisecond);

void OpenAGameWithSevenScreenshots(benchmark::State& state) {
    Club club(1);
    auto& page = club.Make<UI::GamesTabDetailsView>("club/games/details-page");
    for (auto _ : state) {
        page.Setup(club.catalogue, club.catalogue->apps.front());
        Frame::Run(Step);
    }
}
BENCHMARK(OpenAGameWithSevenScreenshots)->Unit(benchmark::kMillisecond);

}
