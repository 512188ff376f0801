#pragma once
#include "quillory/base/indicators/IndicatorController.h"

namespace Quillory {

/// The player's settings: music, sounds, vibration, notifications. Their saved state is read at the first
/// use.
class IndicatorManager {
public:
    static IndicatorController& GetController(IndicatorType indicator);
};

}
