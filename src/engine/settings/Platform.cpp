#include "engine/settings/Platform.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <SDL.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "engine/settings/Settings.h"

namespace engine {

namespace {

// One for each language before `ChineseSimplified`.
constexpr std::string_view languageCodes[] = {"af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl",
                                              "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is",
                                              "id", "it", "ja", "ko", "lv", "lt", "no", "pl", "pt", "ro",
                                              "ru", "sr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi"};
static_assert(std::size(languageCodes) == static_cast<int>(Language::ChineseSimplified));

bool HasNetwork() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> kept(all, &freeifaddrs);
    for (const ifaddrs* at = all; at; at = at->ifa_next) {
        const bool isRunning = (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
        const int family = at->ifa_addr ? at->ifa_addr->sa_family : AF_UNSPEC;
        if (isRunning && (family == AF_INET || family == AF_INET6)) return true;
    }
    return false;
}

}

std::string_view CodeOf(Language language) {
    const auto index = static_cast<std::size_t>(language);
    return index < std::size(languageCodes) ? languageCodes[index] : std::string_view();
}

std::string Platform::BundleId() {
    return Settings::Text("bundleId");
}

std::string Platform::Version() {
    return Settings::Text("version");
}

std::string Platform::DeviceModel() {
    std::ifstream file("/sys/class/dmi/id/product_name");
    std::string model;
    if (std::getline(file, model) && !model.empty()) return model;
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + " " + system.machine;
}

Language Platform::SystemLanguage() {
    const std::unique_ptr<SDL_Locale, void (*)(void*)> preferred(SDL_GetPreferredLocales(), &SDL_free);
    if (!preferred || !preferred.get()->language) return Language::Unknown;
    std::string_view code = preferred.get()->language;
    const std::string_view country = preferred.get()->country ? preferred.get()->country : "";
    if (code == "zh")
        return country == "TW" || country == "HK" ? Language::ChineseTraditional
                                                  : Language::ChineseSimplified;
    if (code == "nb" || code == "nn") code = "no";
    if (code == "hr" || code == "bs") code = "sr";
    const auto found = std::ranges::find(languageCodes, code);
    return found == std::end(languageCodes) ? Language::Unknown
                                            : static_cast<Language>(found - languageCodes);
}

std::int64_t Platform::UsedMemory() {
    std::ifstream file("/proc/self/statm");
    std::int64_t pages = 0;
    std::int64_t resident = 0;
    file >> pages >> resident;
    return resident * sysconf(_SC_PAGESIZE);
}

std::int64_t Platform::TotalMemory() {
    return static_cast<std::int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE);
}

bool Platform::IsOnline() {
    const std::string network = Settings::Text("network");
    return network == "on" || (network != "off" && HasNetwork());
}

bool Platform::OpenUrl(const std::string& url) {
    const bool isKnown =
        std::ranges::any_of(std::array{"http://", "https://", "mailto:"}, [&](std::string_view scheme) {
            return SDL_strncasecmp(url.c_str(), scheme.data(), scheme.size()) == 0;
        });
    if (!isKnown || url.find('\0') != url.npos) {
        Log::Error("Only http, https and mailto addresses are opened, not \"" + url + "\"");
        return false;
    }
    // SDL starts the system's program with an argument list, never through a shell.
    if (SDL_OpenURL(url.c_str()) == 0) return true;
    Log::Error("\"" + url + "\" was not opened: " + SDL_GetError());
    return false;
}

void Platform::CopyToClipboard(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0)
        Log::Error(std::string("Nothing was copied: ") + SDL_GetError());
}

std::string Platform::CopiedText() {
    char* const copied = SDL_GetClipboardText();
    std::string text = copied ? copied : "";
    SDL_free(copied);
    return text;
}

}
