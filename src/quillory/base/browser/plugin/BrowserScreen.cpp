#include "quillory/base/browser/plugin/BrowserScreen.h"

#include "engine/input/Keyboard.h"

namespace BrowserPlugin {

namespace {

const engine::Registered<BrowserScreen> registered{engine::Registered<BrowserScreen>("BrowserScreen")
                                                       .Calls("Close", &BrowserScreen::Close)
                                                       .Calls("Retry", &BrowserScreen::Retry)};

}

void BrowserScreen::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("panel", panel);
    field("withoutBrowser", withoutBrowser);
}

engine::Ref<BrowserScreen> BrowserScreen::Open() {
    engine::SceneObject& screen = engine::Instantiate(engine::Templates::Load("quillory/browser"));
    screen.SetPersistent();
    return screen.Get<BrowserScreen>();
}

void BrowserScreen::Show(std::shared_ptr<WebPage> newPage) {
    page = std::move(newPage);
    panel->Show(page);
}

void BrowserScreen::OnUpdate() {
    withoutBrowser->SetActive(page && page->IsLost());
    if (engine::Keyboard::WentDown(engine::Key::Escape)) Close();
}

}
