#include "engine/settings/Settings.h"

#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/log/Log.h"

namespace engine {

namespace {

constexpr JsonOptions authored{.allowComments = true, .refuseRepeatedKeys = true};

Json& Values() {
    static Json values = [] {
        try {
            if (const auto text = ReadPackagedText("settings.json"))
                return Json(Json::Parse(*text, authored).AsObject());
            Log::Error("assets/settings.json is missing");
        } catch (const JsonError& error) {
            Log::Error("assets/settings.json:" + std::to_string(error.line) + ": " + error.reason);
        }
        return Json(Json::Members());
    }();
    return values;
}

template <class F>
auto Read(std::string_view key, F&& read) -> std::decay_t<decltype(read(Json()))> {
    const Json* value = Values().Find(key);
    try {
        if (value) return read(*value);
        Log::Error("There is no setting \"" + std::string(key) + "\"");
    } catch (const JsonError& error) {
        Log::Error("The setting \"" + std::string(key) + "\": " + error.reason);
    }
    return {};
}

}

std::string Settings::Text(std::string_view key) {
    return Read(key, [](const Json& value) { return value.AsText(); });
}

std::vector<std::string> Settings::Texts(std::string_view key) {
    return Read(key, [](const Json& value) {
        std::vector<std::string> texts;
        for (const Json& text : value.AsList()) texts.push_back(text.AsText());
        return texts;
    });
}

double Settings::Number(std::string_view key) {
    return Read(key, [](const Json& value) { return value.AsNumber(); });
}

void Settings::LayOver(const std::filesystem::path& file) {
    const auto text = Files::ReadText(file);
    if (!text) throw std::runtime_error("There is no settings file " + file.native());
    try {
        for (const auto& [key, value] : Json::Parse(*text, authored).AsObject()) Replace(key, value);
    } catch (const JsonError& error) {
        throw std::runtime_error(file.native() + ":" + std::to_string(error.line) + ": " + error.reason);
    }
}

void Settings::Replace(std::string_view key, const Json& value) {
    if (Json* setting = Values().Find(key)) {
        *setting = value;
    } else {
        Log::Error("There is no setting \"" + std::string(key) + "\" to replace");
    }
}

}
