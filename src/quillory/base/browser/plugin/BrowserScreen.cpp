#include "quillory/base/browser/plugin/BrowserScreen.h"

#include "engine/input/Keyboard.h"
#include "engine/time/Time.h"

namespace BrowserPlugin {

namespace {

const engine::Registered<BrowserScreen> registered{engine::Registered<BrowserScreen>("BrowserScreen")
                                                       .Calls("Close", &BrowserScreen::Close)
                                                       .Calls("Retry", &BrowserScreen::Retry)};

/// Seconds after which a silent server is no longer waited for in silence.
constexpr double LongestWait = 15;

}

void BrowserScreen::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("panel", panel);
    field("waiting", waiting);
    field("apology", apology);
}

engine::Ref<BrowserScreen> BrowserScreen::Open() {
    engine::SceneObject& screen = engine::Instantiate(engine::Templates::Load("quillory/browser"));
    screen.SetPersistent();
    return screen.Get<BrowserScreen>();
}

void BrowserScreen::Show(std::shared_ptr<WebPage> newPage) {
    page = std::move(newPage);
    panel->Show(page);
    shownSince = engine::Time::RealNow();
}

void BrowserScreen::OnUpdate() {
    const bool isLate = !panel->HasPicture() && engine::Time::RealNow() - shownSince > LongestWait;
    const bool isMissing = page && (page->HasFailed() || isLate);
    apology->SetActive(isMissing);
    waiting->SetActive(page && !isMissing && !panel->HasPicture());
    if (engine::Keyboard::WentDown(engine::Key::Escape)) Close();
}

}
