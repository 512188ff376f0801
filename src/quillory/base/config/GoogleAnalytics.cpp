#include "quillory/base/config/GoogleAnalytics.h"

#include <algorithm>
#include <string>

#include "quillory/base/config/AppConfig.h"

namespace Quillory {

bool GoogleAnalytics::CanSendEvent() {
    const auto& settings = AppConfig::settings;
    if (!settings || settings->ga_disabled || settings->ga_disabled_countries.empty()) return false;

    std::string country = ";" + AppConfig::info->country + ";";
    std::string disabled = ";" + settings->ga_disabled_countries + ";";
    for (std::string* text : {&country, &disabled})
        std::ranges::transform(*text, text->begin(),
                               [](char c) { return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c; });
    return disabled.find(country) == disabled.npos;
}

}
