#include "quillory/club/games/search/NoSearchResultsGroup.h"

#include "engine/text/Placeholders.h"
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
    noResultsText->SetText(engine::ReplaceAll(SubscriptionLocalizationManager::GetUIValue("no_results_label"),
                                              SEARCH_STRING_TEMPLATE, searchString));
}

}
