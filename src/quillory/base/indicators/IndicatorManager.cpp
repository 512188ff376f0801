#include "quillory/base/indicators/IndicatorManager.h"

#include <map>
#include <stdexcept>

namespace Quillory {

namespace {

std::map<IndicatorType, IndicatorController> MakeIndicators() {
    std::map<IndicatorType, IndicatorController> indicators;
    const auto add = [&](IndicatorType type, IndicatorController::IndicatorSaveFlags state) {
        indicators.try_emplace(type, type, state);
    };
    add(IndicatorType::Music, IndicatorController::DEFAULT_STATE);
    add(IndicatorType::Sounds, IndicatorController::DEFAULT_STATE);
    add(IndicatorType::Vibration, IndicatorController::value);
    add(IndicatorType::Notifications, IndicatorController::DEFAULT_STATE);
    return indicators;
}

}

IndicatorController& IndicatorManager::GetController(IndicatorType indicator) {
    static std::map<IndicatorType, IndicatorController> indicators = MakeIndicators();
    const auto found = indicators.find(indicator);
    if (found == indicators.end()) throw std::out_of_range("Indicator not added to list");
    return found->second;
}

}
