#include "quillory/base/native_tools/InstallRefererData.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/text/Uri.h"
#include "quillory/base/saved_data/Saved.h"

namespace Quillory {

namespace {

/// Without a name until one is saved, though that may be empty.
Saved<InstallRefererData> savedReferrer{InstallRefererData::SAVED_DATA_KEY};

using Parameters = std::map<std::string, std::string, std::less<>>;

/// Links of campaigns are escaped as a whole, so what was escaped inside a value separates, too.
Parameters ReadParameters(const std::string& escaped) {
    const std::string text = engine::UnescapeUriData(escaped);
    Parameters parameters;
    for (std::size_t start = 0, end; start <= text.size(); start = end + 1) {
        end = std::min(text.find('&', start), text.size());
        const std::string_view part = std::string_view(text).substr(start, end - start);
        const std::size_t equals = part.find('=');
        const std::string name(part.substr(0, equals));
        if (equals == part.npos)
            throw std::out_of_range("The install referrer's parameter \"" + name + "\" has no value");
        const std::string_view rest = part.substr(equals + 1);
        if (!parameters.emplace(name, rest.substr(0, rest.find('='))).second)
            throw std::invalid_argument("The install referrer has the parameter \"" + name + "\" twice");
    }
    return parameters;
}

std::optional<std::string> Find(const Parameters& parameters, const char* name) {
    const auto found = parameters.find(name);
    return found == parameters.end() ? std::nullopt : std::optional(found->second);
}

}

InstallRefererData::InstallRefererData(const std::optional<std::string>& referrerData) {
    if (!referrerData) return;
    const Parameters parameters = ReadParameters(*referrerData);
    name = Find(parameters, NAME_KEY);
    medium = Find(parameters, MEDIUM_KEY);
    source = Find(parameters, SOURCE_KEY);

    InstallRefererData saved;
    saved.name = name.value_or("");
    saved.medium = medium.value_or("");
    saved.source = source.value_or("");
    savedReferrer = saved;
}

std::optional<InstallRefererData> InstallRefererData::TryGetFromSavedData() {
    return savedReferrer->name ? std::optional(savedReferrer.Get()) : std::nullopt;
}

std::string InstallRefererData::ToString() const {
    return "Name: '" + name.value_or("") + "', medium: '" + medium.value_or("") + "', source: '" +
           source.value_or("") + "'";
}

void InstallRefererData::Fields(engine::FieldVisitor& field) {
    field("name", name);
    field("medium", medium);
    field("source", source);
}

}
