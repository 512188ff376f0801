#include "quillory/club/texts/SubscriptionLocalizationManager.h"

#include "engine/text/Utf8.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

namespace {

const engine::RegisteredData<SubscriptionLocalizationSettings> registered{"SubscriptionLocalizationSettings"};

/// In UTF-16 units, several times as long as the longest answer to a question. To lay out a text that a
/// server has blown up would take all memory.
constexpr std::size_t LONGEST_TEXT = 10'000;

using Bindings = std::map<std::string, std::string, std::less<>>;

const Bindings& Defaults() {
    static const Bindings defaults = [] {
        const auto settings =
            Asset<SubscriptionLocalizationSettings>::Load("club/SubscriptionLocalizationSettings");
        const Translations& texts = settings->default_translations;
        return Bindings(texts.begin(), texts.end());
    }();
    return defaults;
}

Bindings& Present() {
    static Bindings present = Defaults();
    return present;
}

}

void SubscriptionLocalizationSettings::Fields(engine::FieldVisitor& field) {
    field("default_translations", default_translations);
}

void SubscriptionLocalizationManager::SetUIBindings(const engine::Json& translations) {
    for (auto& [key, text] : Present()) {
        const engine::Json* translation = translations.Find(key);
        if (!translation || translation->IsNull()) {
            text = Defaults().at(key);
        } else if (translation->IsText()) {
            text = engine::CutUtf16(translation->AsText(), LONGEST_TEXT);
            if (text.size() < translation->AsText().size())
                QuilLogger::LogWarning("The text of '" + key + "' is too long. It was cut to " +
                                       std::to_string(LONGEST_TEXT) + " letters");
        } else {
            QuilLogger::LogError("Failed setting value for '" + key + "'. Make sure it's a string.\n" +
                                 translation->Write());
        }
    }
}

std::string SubscriptionLocalizationManager::GetUIValue(std::string_view key) {
    const auto found = Present().find(key);
    return found == Present().end() ? std::string() : found->second;
}

}
