#include "quillory/club/config/ConfigDocument.h"

#include <charconv>
#include <stdexcept>

#include "engine/authored/Record.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory::Subscription {

namespace {

constexpr const char* PACKAGED_DOCUMENT = "subscription_games_data.json";

/// Two to four whole numbers between dots. Empty for anything else.
std::vector<int> ParseVersion(std::string_view text) {
    std::vector<int> version;
    const char* at = text.data();
    const char* const end = at + text.size();
    while (true) {
        int number = -1;
        const auto [next, error] = std::from_chars(at, end, number);
        if (error != std::errc() || number < 0) return {};
        version.push_back(number);
        if (next == end) break;
        if (*next != '.') return {};
        at = next + 1;
    }
    return version.size() >= 2 && version.size() <= 4 ? version : std::vector<int>();
}

}

std::optional<ConfigDocument> ConfigDocument::Read(std::string_view text, SubscriptionDataType type) {
    if (text.empty()) return {};
    try {
        const engine::Json json = engine::Json::Parse(text);
        ConfigDocument document;
        engine::ReadRecord(json, document.data);
        if (const engine::Json* translations = json.Find("translations"))
            document.translations = *translations;
        document.type = type;
        document.version = ParseVersion(document.data.version);
        if (!document.version.empty()) return document;
        QuilLogger::LogWarning("A club configuration has the version '" + document.data.version + "'");
    } catch (const engine::JsonError& error) {
        QuilLogger::LogWarning(std::string("A text is no club configuration: ") + error.what());
    }
    return {};
}

ConfigDocument ConfigDocument::Embedded() {
    const auto text = engine::ReadPackagedText(PACKAGED_DOCUMENT);
    auto document = Read(text.value_or(""), SubscriptionDataType::Embedded);
    if (!document) throw std::runtime_error(std::string(PACKAGED_DOCUMENT) + " was not packed with the app");
    return *std::move(document);
}

std::optional<ConfigDocument> ConfigDocument::Cached() {
    std::optional<ConfigDocument> document;
    engine::Guarded("the cached club configuration", [&] {
        const auto text = engine::Files::ReadText(engine::DataFolder::Persistent() / CONFIG_FILE_NAME);
        document = Read(text.value_or(""), SubscriptionDataType::Cached);
    });
    return document;
}

}
