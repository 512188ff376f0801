#include "tessary/shared/progress/SavedDataHelper.h"

#include "quillory/base/device/SystemUtils.h"

using engine::DateTime;
using Quillory::SavedData;

namespace Tessary::Shared {

void SavedDataHelper::SetDateTime(std::string_view key, const DateTime& time) {
    SavedData::SetString(key, DateToString(time));
}

bool SavedDataHelper::TryGetUnfixedDateTime(std::string_view text, DateTime& time) {
    if (IsBlank(text)) {
        time = {};
        return true;
    }
    if (const auto exact = DateTime::FromRoundTrip(text)) {
        time = *exact;
        return true;
    }
    time = Quillory::SystemUtils::DateTimeParse(text, DateTime::Now());
    return false;
}

bool SavedDataHelper::TryGetUnfixedDateTimeByKey(std::string_view key, DateTime& time) {
    return TryGetUnfixedDateTime(SavedData::GetString(key, ""), time);
}

}
