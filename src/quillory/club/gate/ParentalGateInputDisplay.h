#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Image;
class Label;
}

namespace Quillory::Subscription::UI {

/// The place of one digit: a dot until it is typed.
class ParentalGateInputDisplayView : public engine::Component {
public:
    /// Empty for a digit that was not typed yet.
    void Display(std::string_view digit);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> dot;
    Ref<engine::Label> text;
};

/// The digits that were typed so far.
class ParentalGateInputDisplayController : public engine::Component {
public:
    void DisplayInput(std::string_view input);

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<Ref<ParentalGateInputDisplayView>> views;
};

}
