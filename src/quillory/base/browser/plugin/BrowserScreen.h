#pragma once
#include "engine/ui/Label.h"
#include "quillory/base/browser/plugin/PagePanel.h"
#include "quillory/Quillory.h"

namespace BrowserPlugin {

/// A page over the whole screen, with a way out. Until it can be seen something turns, and when it does not
/// come a card says so.
class BrowserScreen : public engine::Component {
public:
    engine::Event<> OnClose;
    /// The page does not come, and the reader would like to try again.
    engine::Event<> OnRetry;

    static engine::Ref<BrowserScreen> Open();
    void Show(std::shared_ptr<WebPage> newPage);
    PagePanel& Panel() const { return *panel; }
    void Close() { OnClose(); }
    void Retry() { OnRetry(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    engine::Ref<PagePanel> panel;
    engine::Ref<engine::SceneObject> waiting;
    engine::Ref<engine::SceneObject> apology;
    std::shared_ptr<WebPage> page;
    double shownSince = 0;
};

}
