#include "quillory/analytics/service/DeviceInfo.h"

#include <algorithm>

#include "engine/drawing/Screen.h"
#include "engine/settings/Platform.h"
#include "engine/text/EnumNames.h"

namespace Quillory::QuilPulsePackage {

AndroidDeviceInfo::AndroidDeviceInfo()
    : AndroidDeviceInfo(engine::Platform::DeviceModel(), engine::Screen::Size(), engine::Screen::Dpi(),
                        engine::Platform::IsHandheld) {}

AndroidDeviceInfo::AndroidDeviceInfo(std::string model, engine::ivec2 size, float dpi, bool isHandheld) {
    std::ranges::transform(model, model.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c; });
    for (const char* emulator : {"sdk", "emulator", "genymotion"})
        if (model.find(emulator) != model.npos) {
            type = DeviceType::desktop;
            return;
        }
    constexpr float LargestPhone = 6.5f;  // inches
    if (isHandheld && length(engine::vec2(size)) / dpi > LargestPhone) type = DeviceType::tablet;
}

std::string DeviceInfo::GetDeviceTypeName() {
    static const AndroidDeviceInfo device;
    return std::string(engine::NameOf(device.GetDeviceType()));
}

}
