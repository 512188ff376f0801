#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory::Subscription::UI {

/// Says that a search has found nothing.
class NoSearchResultsGroup : public engine::Component {
public:
    /// Stands in the club's text for what was typed.
    static constexpr std::string_view SEARCH_STRING_TEMPLATE = "*SEARCH_STRING*";

    void Setup(std::string_view searchString);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Label> noResultsText;
};

}
