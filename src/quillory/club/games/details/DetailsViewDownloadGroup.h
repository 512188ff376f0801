#pragma once
#include "quillory/club/catalogue/GamesTabGame.h"

namespace engine {
class Label;
class RawImage;
}

namespace Quillory::Subscription::UI {

class BasicButton;

/// The head of a game's page: what it is, and the way to get it.
class DetailsViewDownloadGroup : public engine::Component {
public:
    void Setup(GamesTabGame& newGame);
    void Dispose();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnDownload(BasicButton& button);

    Ref<engine::RawImage> image;
    Ref<engine::Label> title;
    Ref<engine::Label> subtitle;
    Ref<engine::Label> description;
    Ref<BasicButton> downloadButton;
    /// Nothing while the page is empty.
    GamesTabGame* game = nullptr;
};

}
