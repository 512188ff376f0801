#include "quillory/club/texts/SubscriptionLocalizationManager.h"

#include "quillory/Quillory.h"

namespace Quillory::Subscription {

namespace {

const engine::RegisteredData<SubscriptionLocalizationSettings> registered{"SubscriptionLocalizationSettings"};

std::map<std::string, std::string, std::less<>>& Bindings() {
    static std::map<std::string, std::string, std::less<>> bindings = [] {
        const auto defaults =
            Asset<SubscriptionLocalizationSettings>::Load("club/SubscriptionLocalizationSettings");
        const Translations& texts = defaults->default_translations;
        return std::map<std::string, std::string, std::less<>>(texts.begin(), texts.end());
    }();
    return bindings;
}

}

void SubscriptionLocalizationSettings::Fields(engine::FieldVisitor& field) {
    field("default_translations", default_translations);
}

void SubscriptionLocalizationManager::SetUIBindings(const Translations& translations) {
    for (const auto& [key, text] : translations)
        if (const auto known = Bindings().find(key); known != Bindings().end()) known->second = text;
}

std::string SubscriptionLocalizationManager::GetUIValue(std::string_view key) {
    const auto found = Bindings().find(key);
    return found == Bindings().end() ? std::string() : found->second;
}

}
