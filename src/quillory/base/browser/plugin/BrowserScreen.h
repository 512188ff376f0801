#pragma once
#include "engine/ui/Label.h"
#include "quillory/base/browser/plugin/PagePanel.h"
#include "quillory/Quillory.h"

namespace BrowserPlugin {

/// A page over the whole screen, with a way out.
class BrowserScreen : public engine::Component {
public:
    engine::Event<> OnClose;
    /// There is no browser, and the reader would like to try again.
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
    engine::Ref<engine::SceneObject> withoutBrowser;
    std::shared_ptr<WebPage> page;
};

}
