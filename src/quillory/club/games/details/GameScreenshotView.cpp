#include "quillory/club/games/details/GameScreenshotView.h"

#include "engine/ui/Image.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/controls/buttons/ClickScaleAnimation.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<GameScreenshotView> registered{"GameScreenshotView"};
}

void GameScreenshotView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("image", image);
    field("button", button);
    field("clickScaleAnimation", clickScaleAnimation);
    field("loadingAnimation", loadingAnimation);
    field("defaultRootWidth", defaultRootWidth);
}

void GameScreenshotView::OnEnable() {
    Listen(button->OnClick, [this](BasicButton&) { Clicked(*this); });
}

void GameScreenshotView::Setup(engine::Texture* newScreenshot) {
    screenshot = newScreenshot;
    const auto& settings = SubscriptionDataConfig::settings;
    const bool opens = screenshot && settings && settings->game_details_view_large_screenshots_enabled;
    button->SetEnabled(opens);
    clickScaleAnimation->SetEnabled(opens);
    image->SetTexture(newScreenshot);
    SetWidth(*root, screenshot ? PreferredWidth() : defaultRootWidth);
    loadingAnimation->SetActive(!screenshot);
}

void GameScreenshotView::Dispose() {
    image->SetTexture(nullptr);
    if (screenshot) screenshot->Destroy();
    screenshot = nullptr;
    Clicked.Clear();
    loadingAnimation->SetActive(false);
    Object().SetActive(false);
}

float GameScreenshotView::PreferredWidth() const {
    const engine::vec2 size(screenshot->Size());
    return size.x / size.y * HeightOf(*root);
}

engine::vec2 GameScreenshotView::PreferredSize() const {
    return {PreferredWidth(), HeightOf(*root)};
}

}
