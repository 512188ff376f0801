#pragma once
#include <cstdint>

#include "quillory/base/saved_data/Saved.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// The names are part of saved keys.
enum class IndicatorType { Music = 0, Sounds = 1, Vibration = 2, Notifications = 3 };

/// One of the player's settings, which all packages show and obey. Every change is saved at once.
class IndicatorController {
public:
    enum IndicatorSaveFlags : std::int32_t { enabled = 1, value = 2 };
    static constexpr std::string_view INDICATOR_SAVE_PREFIX = "QuilIndicator_";
    static constexpr auto DEFAULT_STATE = IndicatorSaveFlags(enabled | value);

    /// The default counts until a change was saved.
    IndicatorController(IndicatorType type, IndicatorSaveFlags defaultValue);
    IndicatorController(const IndicatorController&) = delete;

    /// The setting is on.
    bool Value() const { return IsSet(IndicatorSaveFlags::value); }
    void SetValue(bool isOn);
    Event<bool> OnValueChanged;

    /// The player is offered the setting.
    bool Enabled() const { return IsSet(IndicatorSaveFlags::enabled); }
    void SetEnabled(bool isOffered);
    Event<bool> OnEnabledChanged;

private:
    bool IsSet(IndicatorSaveFlags flag) const { return (state & flag) == flag; }
    /// False when nothing changed.
    bool SetFlag(IndicatorSaveFlags flag, bool isSet);

    Saved<std::int32_t> state;
};

}
