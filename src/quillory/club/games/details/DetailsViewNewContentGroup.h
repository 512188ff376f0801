#pragma once
#include "quillory/club/catalogue/GamesTabGame.h"

namespace engine {
class Label;
class RawImage;
}

namespace Quillory::Subscription::UI {

class BasicButton;

/// What is new in a game. It hides itself when nothing is.
class DetailsViewNewContentGroup : public engine::Component {
public:
    void Setup(GamesTabGame& newGame, const std::string& headerText);
    void Dispose();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void OnTryNow(BasicButton& button);

    Ref<engine::Label> groupHeader;
    Ref<engine::RawImage> image;
    Ref<engine::Label> eventHeader;
    Ref<engine::Label> eventBody;
    Ref<BasicButton> tryNowButton;
    /// Nothing while the page is empty.
    GamesTabGame* game = nullptr;
};

}
