#pragma once
#include <string>

namespace Quillory {

/// What was decided when the app was built. The ids are settings.
struct GeneratorConstants {
    /// "0" for none.
    static std::string PRODUCTION_APP_ID();
    static std::string APP_ID();
    /// The revision of the sources. Empty for a copy without its history.
    static std::string BRANCH_NAME();
    static std::string COMMIT_ID();
    static constexpr const char* GENERATOR_NAME = "production";
    static constexpr const char* BUNDLE_ID = "com.quillory.app.quilspark";
    /// The values that all apps of the publisher share on a device.
    static constexpr const char* SHARED_DATA_NAME = "group.com.quillory.shared";
};

}
