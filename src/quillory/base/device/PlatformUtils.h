#pragma once
#include <string>
#include <string_view>

namespace Quillory {

class PlatformUtils {
public:
    /// As servers know it: "android". The fallback is for platforms without a name.
    static std::string GetCurrentPlatformName(std::string_view fallback = {});
};

}
