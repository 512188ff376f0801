#include "quillory/base/indicators/IndicatorController.h"

#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

IndicatorController::IndicatorController(IndicatorType type, IndicatorSaveFlags defaultValue)
    : saved_data_key(std::string(INDICATOR_SAVE_PREFIX) + std::string(engine::NameOf(type))),
      state(defaultValue) {
    engine::Guarded("a saved setting", [&] { state = SavedData::GetInt(saved_data_key, defaultValue); });
}

void IndicatorController::SetValue(bool isOn) {
    if (SetFlag(IndicatorSaveFlags::value, isOn)) OnValueChanged(isOn);
}

void IndicatorController::SetEnabled(bool isOffered) {
    if (SetFlag(IndicatorSaveFlags::enabled, isOffered)) OnEnabledChanged(isOffered);
}

bool IndicatorController::SetFlag(IndicatorSaveFlags flag, bool isSet) {
    if (IsSet(flag) == isSet) return false;
    state = isSet ? state | flag : state & ~flag;
    SavedData::SetInt(saved_data_key, state);
    return true;
}

}
