#include "quillory/base/indicators/IndicatorController.h"

namespace Quillory {

IndicatorController::IndicatorController(IndicatorType type, IndicatorSaveFlags defaultValue)
    : state(std::string(INDICATOR_SAVE_PREFIX) + std::string(engine::NameOf(type)), defaultValue) {}

void IndicatorController::SetValue(bool isOn) {
    if (SetFlag(IndicatorSaveFlags::value, isOn)) OnValueChanged(isOn);
}

void IndicatorController::SetEnabled(bool isOffered) {
    if (SetFlag(IndicatorSaveFlags::enabled, isOffered)) OnEnabledChanged(isOffered);
}

bool IndicatorController::SetFlag(IndicatorSaveFlags flag, bool isSet) {
    if (IsSet(flag) == isSet) return false;
    state = isSet ? state | flag : state & ~flag;
    return true;
}

}
