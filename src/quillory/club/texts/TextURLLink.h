#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "engine/ui/widgets/WiredCall.h"
#include "quillory/Quillory.h"

namespace engine {
class Button;
class Label;
}

namespace Quillory::Subscription {

/// What a link in a text does, by the id in its markup.
struct TextURLLinkData {
    std::string id;
    std::vector<engine::WiredCall> on_pointer_click_event;
    void Fields(engine::FieldVisitor& field);
};

/// Makes the links in the text of its object work.
class TextURLLink : public engine::Component, public engine::IPointerClick {
public:
    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    std::vector<TextURLLinkData> links;
    Ref<engine::Label> text_component;
};

}
