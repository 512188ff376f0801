#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// In the order that packages know by number.
enum class Language {
    Afrikaans,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    Czech,
    Danish,
    Dutch,
    English,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hungarian,
    Icelandic,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    ChineseSimplified,
    ChineseTraditional,
    Unknown
};
/// Its two letters, nothing for the last three.
std::string_view CodeOf(Language language);

/// What the game knows of the device it runs on, and what it asks of it. The game is made for phones and says
/// so on a desktop, too.
class Platform {
public:
    static constexpr std::string_view Name = "Android";
    static constexpr std::string_view NameInUrls = "android";
    static constexpr bool IsHandheld = true;

    static std::string BundleId();
    static std::string Version();
    static std::string DeviceModel();
    static Language SystemLanguage();

    /// In bytes.
    static std::int64_t UsedMemory();
    static std::int64_t TotalMemory();

    /// There is a network, though perhaps nobody answers in it.
    static bool IsOnline();

    /// Hands an http, https or mailto address to the system's browser or mail program. False for any other.
    static bool OpenUrl(const std::string& url);
    static void CopyToClipboard(const std::string& text);
    /// By whatever program; empty for nothing, or for no text.
    static std::string CopiedText();
};

}
