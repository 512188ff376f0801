#pragma once
#include "engine/drawing/Screen.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Touch.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "quillory/club/catalogue/media/MediaStage.h"

namespace Quillory::Subscription::UI {

/// The pages of the games tab one by one, with the publisher's catalogue.
class PagesStage : public MediaStage {
protected:
    PagesStage() { Turn({1080, 2340}); }

    /// The catalogue, with screenshots of two games to fetch.
    std::shared_ptr<GamesTabAssets> LoadCatalogue() const {
        SubscriptionData document = Document(1);
        document.screenshot_files = {"7_1", "9_1"};
        SubscriptionAssets::Init(document);
        EXPECT_TRUE(RunUntil([] { return SubscriptionAssets::GamesTab != nullptr; }));
        return SubscriptionAssets::GamesTab;
    }

    void Turn(engine::ivec2 size) {
        engine::Window::Resize(size);
        canvas.referenceResolution = size.x < size.y ? engine::vec2{1080, 1920} : engine::vec2{1920, 1080};
        canvas.showsWholeReference = true;
        canvas.Follow();
    }
    /// A page as the tab has it, closed.
    template <class Page>
    Page& Make(std::string_view page) {
        const auto& prefab = engine::Templates::Load("club/games/" + std::string(page));
        return engine::Instantiate(prefab, &canvas.Object()).template Get<Page>();
    }

    static engine::SceneObject* Find(std::string_view name) { return engine::Scenes::FindObject(name); }
    static void TapOn(std::string_view name) {
        const engine::SceneObject* element = Find(name);
        ASSERT_TRUE(element) << name << " is not there";
        const engine::vec2 centre(element->ToWorld(engine::vec3(element->LocalRect().Centre(), 0)));
        engine::Touches::Press(0, centre);
        RunFrames(2);
        engine::Touches::Release(0);
        RunFrames(2);
    }

    engine::Canvas& canvas = engine::SceneObject::Create("Canvas").Add<engine::Canvas>();
};

}
