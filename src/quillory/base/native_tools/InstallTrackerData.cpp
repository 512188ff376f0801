#include "quillory/base/native_tools/InstallTrackerData.h"

#include <ranges>

#include "engine/authored/Record.h"
#include "engine/text/DateTime.h"
#include "engine/text/Numbers.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/device/SystemUtils.h"

namespace Quillory {

InstallTrackerData::InstallTrackerData(std::string keyword, std::string target, std::string referrer)
    : source(SystemUtils::GetBundleID() + DELIMITER + std::to_string(SystemUtils::GetVersionCode()) +
             DELIMITER + std::to_string(ABTesting::test_id) + DELIMITER +
             std::to_string(ABTesting::variant_id)),
      referrer(std::move(referrer)),
      keyword(std::move(keyword)),
      target(std::move(target)),
      timestamp(static_cast<std::int64_t>(engine::DateTime::UtcNow().ToUnix())) {}

std::string InstallTrackerData::SourceGetString(int index) const {
    for (const auto part : std::views::split(source, DELIMITER))
        if (index-- == 0) return std::string(part.begin(), part.end());
    return {};
}

int InstallTrackerData::SourceGetInt(int index) const {
    return engine::ReadInteger<int>(SourceGetString(index)).value_or(0);
}

std::string InstallTrackerData::ToJson() const {
    return engine::WriteRecord(*this).Write();
}

void InstallTrackerData::Fields(engine::FieldVisitor& field) {
    field("source", source);
    field("referrer", referrer);
    field("keyword", keyword);
    field("target", target);
    field("timestamp", timestamp);
}

}
