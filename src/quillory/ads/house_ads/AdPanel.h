#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Button;
}

namespace HouseAds {

/// A small ad in a corner of the screen, beside the running game.
class AdPanel : public engine::Component {
public:
    engine::Event<> OnClick;
    engine::Event<> OnClose;

    /// `offset` moves it away from its corner, in pixels.
    static engine::Ref<AdPanel> Open(const std::string& path, engine::vec2 offset, bool isAnimated);
    void Close(bool isAnimated);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Greet();

    engine::Ref<engine::SceneObject> card;
    engine::Ref<engine::Button> face;
    engine::Ref<engine::Button> cross;
};

}
