#include "quillory/club/games/groups/GameViews.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "quillory/club/games/groups/AccentColor.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<StandardGameView> registeredStandard{"StandardGameView"};
const engine::Registered<OneSelectionGameView> registeredOneSelection{"OneSelectionGameView"};
const engine::Registered<NewGameView> registeredNew{"NewGameView"};
const engine::Registered<TopGameView> registeredTop{"TopGameView"};
const engine::Registered<NewContentGameView> registeredNewContent{"NewContentGameView"};
}

// --- an icon -----------------------------------------------------------------------------------------------

void StandardGameView::Fields(engine::FieldVisitor& field) {
    BaseGameView::Fields(field);
    field("title", title);
    field("subtitle", subtitle);
}

void StandardGameView::Setup(GamesTabGame& shownGame) {
    BaseGameView::Setup(shownGame);
    image->SetTexture(shownGame.IconTexture.Get());
    title->SetText(shownGame.title);
    subtitle->SetText(shownGame.subtitle);
}

void StandardGameView::Dispose() {
    image->SetTexture(nullptr);
}

void OneSelectionGameView::Fields(engine::FieldVisitor& field) {
    StandardGameView::Fields(field);
    field("background", background);
    field("downloadButton", downloadButton);
}

void OneSelectionGameView::OnEnable() {
    StandardGameView::OnEnable();
    Listen(downloadButton->OnClick, [this](BasicButton&) { ClickedDownload(*this); });
}

void OneSelectionGameView::SetBackgroundColor(const engine::Color& color) {
    background->SetColor(color);
}

// --- a large picture ---------------------------------------------------------------------------------------

void PictureGameView::Fields(engine::FieldVisitor& field) {
    BaseGameView::Fields(field);
    field("imageHolder", imageHolder);
    field("icon", icon);
    field("title", title);
    field("subtitle", subtitle);
}

void PictureGameView::Setup(GamesTabGame& shownGame) {
    BaseGameView::Setup(shownGame);
    image->SetTexture(PictureOf(shownGame));
    icon->SetTexture(shownGame.IconTexture.Get());
    title->SetText(shownGame.title);
    subtitle->SetText(shownGame.subtitle);
    SetWidth(*root, PreferredSize().x);
}

void PictureGameView::Dispose() {
    image->SetTexture(nullptr);
    icon->SetTexture(nullptr);
}

engine::vec2 PictureGameView::PreferredSize() const {
    const engine::vec2 size = BaseGameView::PreferredSize();
    const engine::Texture* picture = image->GetTexture();
    if (!picture) return size;
    const engine::vec2 pixels(picture->Size());
    return {pixels.x / pixels.y * HeightOf(Frame()), size.y};
}

void NewContentGameView::Fields(engine::FieldVisitor& field) {
    PictureGameView::Fields(field);
    field("bottomGroupBackground", bottomGroupBackground);
    field("imageTitle", imageTitle);
    field("imageDescription", imageDescription);
}

void NewContentGameView::Setup(GamesTabGame& shownGame) {
    PictureGameView::Setup(shownGame);
    imageTitle->SetText(shownGame.new_content_title);
    imageDescription->SetText(shownGame.new_content_description_short);
    if (const auto color = AccentColor(shownGame.new_content_accent_color))
        bottomGroupBackground->SetColor(*color);
}

const engine::SceneObject& NewContentGameView::Frame() const {
    return image->Object();
}

}
