#include "quillory/analytics/service/DeviceInfo.h"

#include <gtest/gtest.h>

namespace Quillory::QuilPulsePackage {

TEST(DeviceInfo, TellsPhonesTabletsAndEmulatorsApart) {
    struct Case {
        const char* model;
        engine::ivec2 size;
        float dpi;
        bool isHandheld;
        DeviceType expected;
    };
    for (const Case& device : {Case{"Pixel", {1080, 1920}, 440, true, DeviceType::phone},
                               {"Tab", {1200, 1920}, 240, true, DeviceType::tablet},
                               {"Tab", {1200, 1920}, 240, false, DeviceType::phone},
                               {"Android SDK built for x86", {1200, 1920}, 240, true, DeviceType::desktop},
                               {"GenyMotion", {1080, 1920}, 440, true, DeviceType::desktop}})
        EXPECT_EQ(AndroidDeviceInfo(device.model, device.size, device.dpi, device.isHandheld).GetDeviceType(),
                  device.expected)
            << device.model;
}

}
