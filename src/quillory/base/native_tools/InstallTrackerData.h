#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/authored/Fields.h"

namespace Quillory {

/// One of the publisher's apps led the player to another one. The new app finds this at its first start, in
/// the store that the apps share. The fields' names and order are what all of them read and write.
struct InstallTrackerData {
    static constexpr char DELIMITER = ';';

    InstallTrackerData() = default;
    /// From the running app, now. `target` is the other app's bundle identifier.
    InstallTrackerData(std::string keyword, std::string target, std::string referrer);

    /// The app that led there: bundle identifier, version code, A/B test and variant, joined by `DELIMITER`.
    std::string source;
    std::string referrer;
    std::string keyword;
    std::string target;
    /// Whole seconds since 1970.
    std::int64_t timestamp = 0;

    std::string SourceBundleId() const { return SourceGetString(0); }
    int SourceVersion() const { return SourceGetInt(1); }
    int SourceABTestId() const { return SourceGetInt(2); }
    int SourceABTestVariantId() const { return SourceGetInt(3); }
    /// Empty when the source has fewer parts.
    std::string SourceGetString(int index) const;
    /// 0 when that part is no number.
    int SourceGetInt(int index) const;

    std::string ToJson() const;
    void Fields(engine::FieldVisitor& field);
};

}
