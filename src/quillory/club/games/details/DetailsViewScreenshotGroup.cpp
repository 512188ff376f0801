#include "quillory/club/games/details/DetailsViewScreenshotGroup.h"

#include "engine/ui/widgets/ScrollView.h"
#include "quillory/club/catalogue/media/SubscriptionAssetLoader.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<DetailsViewScreenshotGroup> registered{"DetailsViewScreenshotGroup"};

constexpr int PLACE_COUNT = 5;
/// More than any store shows of a game, and few enough for the memory of a phone.
constexpr std::size_t MOST_SCREENSHOTS = 12;
}

void DetailsViewScreenshotGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("scrollRect", scrollRect);
    field("screenshotViewPrefab", screenshotViewPrefab);
}

void DetailsViewScreenshotGroup::Setup(GamesTabGame& newGame, std::shared_ptr<GamesTabAssets> newAssets) {
    Dispose();
    game = &newGame;
    assets = std::move(newAssets);
    Object().SetActive(true);
    SetHeight(*root, HeightOf(screenshotViewPrefab->Root()));
    if (!game->ScreenshotZipLoading()) return Fill();
    for (int i = 0; i < PLACE_COUNT; ++i) AddTile().Setup(nullptr);
    game->ScreenshotZipLoadingChanged.Add(this, &DetailsViewScreenshotGroup::ScreenshotZipLoadingChanged);
}

void DetailsViewScreenshotGroup::ScreenshotZipLoadingChanged(bool isLoading) {
    if (isLoading || !game) return;
    game->ScreenshotZipLoadingChanged.Remove(this, &DetailsViewScreenshotGroup::ScreenshotZipLoadingChanged);
    Fill();
}

void DetailsViewScreenshotGroup::Fill() {
    const auto paths = assets->ScreenshotAssets().GetScreenshotAssetPaths(*game);
    coming.assign(paths.begin(), paths.end());
    if (coming.size() > MOST_SCREENSHOTS) coming.resize(MOST_SCREENSHOTS);
    while (views.size() < coming.size()) AddTile().Setup(nullptr);
    for (; views.size() > coming.size(); views.pop_back()) views.back()->Dispose();
    if (views.empty()) Object().SetActive(false);
}

void DetailsViewScreenshotGroup::OnUpdate() {
    // A row before this one may still be reading the same file.
    if (!coming.empty() && !isReading && !SubscriptionAssetLoader::IsLoading(coming.front())) ReadNext();
}

Task<> DetailsViewScreenshotGroup::ReadNext() {
    isReading = true;
    const int row = rowNumber;
    engine::Texture* screenshot = co_await SubscriptionAssetLoader::LoadTextureAsync(coming.front());
    if (row != rowNumber) {
        if (screenshot) screenshot->Destroy();
        co_return;
    }
    isReading = false;
    const auto place = views.end() - static_cast<std::ptrdiff_t>(coming.size());
    coming.pop_front();
    if (screenshot) {
        (*place)->Setup(screenshot);
        (*place)->Clicked.Add(this, [this](GameScreenshotView& clicked) { ScreenshotClicked(clicked); });
        co_return;
    }
    (*place)->Dispose();
    views.erase(place);
    if (views.empty()) Object().SetActive(false);
}

GameScreenshotView& DetailsViewScreenshotGroup::AddTile() {
    return *views.emplace_back(tiles.Take(*screenshotViewPrefab, scrollRect->content.Get()));
}

void DetailsViewScreenshotGroup::Dispose() {
    scrollRect->content->SetAnchoredPosition(engine::vec2(0));
    for (const auto& view : views)
        if (view) view->Dispose();
    views.clear();
    coming.clear();
    isReading = false;
    ++rowNumber;
    if (game)
        game->ScreenshotZipLoadingChanged.Remove(this,
                                                 &DetailsViewScreenshotGroup::ScreenshotZipLoadingChanged);
    game = nullptr;
    assets = nullptr;
}

std::vector<Ref<engine::Texture>> DetailsViewScreenshotGroup::GetCurrentScreenshots() const {
    std::vector<Ref<engine::Texture>> screenshots;
    for (const auto& view : views)
        if (view->Screenshot()) screenshots.emplace_back(view->Screenshot());
    return screenshots;
}

}
