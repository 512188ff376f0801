#pragma once
#include <string>

namespace Quillory {

/// What an ad network tells about one showing of an ad. Any field may be empty.
struct ImpressionData {
    std::string impression_id;
    std::string ad_placement;
    std::string ad_platform;
    std::string ad_source;
    std::string ad_unit_id;
    std::string ad_unit_name;
    std::string ad_format;
    std::string currency;
    /// What it earned, in `currency`.
    double value = 0;
};

}
