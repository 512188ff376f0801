#include "quillory/club/web/PageAddress.h"

#include <cstring>

#include "engine/settings/Settings.h"
#include "engine/text/Placeholders.h"
#include "engine/text/Uri.h"
#include "quillory/analytics/service/QuilPulseEvent.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/device/PlatformUtils.h"
#include "quillory/club/layout/ScreenShape.h"

using Quillory::QuilPulsePackage::EventParameters;

namespace Quillory::Subscription {

namespace {

/// Escapes only what would end the value or be read as something else.
std::string Value(std::string_view text) {
    std::string value;
    for (const char c : text) {
        const bool isPlain = static_cast<unsigned char>(c) > ' ' && c != '\x7f' && !std::strchr("&#%+", c);
        value += isPlain ? std::string(1, c) : engine::EscapeUriData({&c, 1});
    }
    return value;
}

/// As a form sends it: a blank becomes "+".
std::string FormValue(std::string_view text) {
    return engine::ReplaceAll(engine::EscapeUriData(text), "%20", "+");
}

std::string MapText(const EventParameters& map) {
    std::string entries;
    for (const auto& [key, value] : map) {
        if (!value) continue;
        if (!entries.empty()) entries += ',';
        entries += '"' + key + "\":\"" + *value + '"';
    }
    return '{' + entries + '}';
}

}

std::string PageAddress(const std::optional<QuilPulsePackage::QuilPulseEvent>& event) {
    std::string address = engine::Settings::Text("club_site_url") + PlatformUtils::GetCurrentPlatformName();
    address += "?app_id=" + Value(AppConfig::app_id);
    const auto add = [&](const char* name, const std::string& value) {
        address += std::string("&") + name + "=" + value;
    };
    if (AppConfig::info) add("country", Value(AppConfig::info->country));
    add("orientation", ScreenShape::PortraitMode() ? "portrait" : "landscape");
    if (!event) return address;

    add("userID", std::to_string(event->userID));
    add("installTimeStamp", Value(event->installTimeStamp));
    add("sessionNumber", Value(event->sessionNumber));
    add("appVersionCode", std::to_string(event->appVersionCode));
    const auto addSource = [&](const char* name, const std::optional<std::string>& source) {
        if (source && !source->empty()) add(name, FormValue(*source));
    };
    addSource("installSourceName", event->installSourceName);
    addSource("installSourceMedium", event->installSourceMedium);
    addSource("installSourceSource", event->installSourceSource);
    if (event->abTestId) add("abTestId", std::to_string(*event->abTestId));
    if (event->abTestVariantId) add("abTestVariantId", std::to_string(*event->abTestVariantId));
    add("deviceID", Value(event->deviceID));
    if (event->eventParameters && !event->eventParameters->empty())
        add("eventParameters", Value(MapText(*event->eventParameters)));
    return address;
}

}
