#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Json.h"
#include "engine/objects/authored/DataAsset.h"

namespace Quillory::Subscription {

/// The club's texts, and a few colours, by key.
using Translations = std::vector<std::pair<std::string, std::string>>;

/// What the club says before its configuration has come, and where that says nothing.
class SubscriptionLocalizationSettings : public engine::DataAsset {
public:
    Translations default_translations;
    void Fields(engine::FieldVisitor& field) override;
};

/// Knows the present text of every key.
class SubscriptionLocalizationManager {
public:
    /// Takes over a configuration's texts, an object. Keys that it lacks get their defaults.
    static void SetUIBindings(const engine::Json& translations);
    /// Empty for an unknown key.
    static std::string GetUIValue(std::string_view key);
};

}
