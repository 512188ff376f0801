#pragma once
#include <string>
#include <string_view>

#include "engine/authored/Record.h"
#include "engine/log/Log.h"
#include "engine/text/DateTime.h"
#include "engine/text/EnumNames.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Tessary::Shared {

/// Numbers, flags, times and records as the game saves them.
class SavedDataHelper {
public:
    /// Any number above 0 is true.
    static bool GetBool(std::string_view key, bool defaultValue) {
        return Quillory::SavedData::GetInt(key, defaultValue ? 1 : 0) > 0;
    }
    static void SetBool(std::string_view key, bool value) { Quillory::SavedData::SetInt(key, value ? 1 : 0); }

    /// With the name of a member as the key.
    template <class Key>
        requires std::is_enum_v<Key>
    static bool GetBool(Key key, bool defaultValue) {
        return GetBool(engine::NameOf(key), defaultValue);
    }
    template <class Key>
        requires std::is_enum_v<Key>
    static void SetBool(Key key, bool value) {
        SetBool(engine::NameOf(key), value);
    }

    static std::string DateToString(const engine::DateTime& time) { return time.RoundTripText(); }
    static void SetDateTime(std::string_view key, const engine::DateTime& time);
    /// False for a time in an older form, read as well as it can be; now, when it cannot. An empty text is
    /// the first of all times.
    static bool TryGetUnfixedDateTime(std::string_view text, engine::DateTime& time);
    static bool TryGetUnfixedDateTimeByKey(std::string_view key, engine::DateTime& time);

    /// A new record where nothing was saved, or nothing that can be read.
    template <class T>
    static T GetFromJson(std::string_view key) {
        const std::string text = Quillory::SavedData::GetJSON(key, "");
        T record{};
        if (!IsBlank(text))
            engine::Guarded("the saved value of " + std::string(key),
                            [&] { record = engine::ReadRecord<T>(text); });
        return record;
    }
    template <class T>
    static void SetAsJson(std::string_view key, const T& value) {
        Quillory::SavedData::SetJSON(key, engine::WriteRecord(value).Write());
    }

private:
    static bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n") == text.npos; }
};

}
