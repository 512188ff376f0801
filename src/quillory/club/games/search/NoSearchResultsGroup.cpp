#include "quillory/club/games/search/NoSearchResultsGroup.h"

#include "engine/ui/Label.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<NoSearchResultsGroup> registered{"NoSearchResultsGroup"};
}

void NoSearchResultsGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("noResultsText", noResultsText);
}

void NoSearchResultsGroup::Setup(std::string_view searchString) {
    Object().SetActive(true);
    std::string text = SubscriptionLocalizationManager::GetUIValue("no_results_label");
    for (std::size_t at = 0; (at = text.find(SEARCH_STRING_TEMPLATE, at)) != text.npos;
         at += searchString.size())
        text.replace(at, SEARCH_STRING_TEMPLATE.size(), searchString);
    noResultsText->SetText(text);
}

}
