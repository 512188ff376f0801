#pragma once
#include <string>

#include "engine/maths/Maths.h"

namespace Quillory::QuilPulsePackage {

/// The names are sent.
enum class DeviceType { phone, tablet, desktop };

class IDeviceInfo {
public:
    virtual ~IDeviceInfo() = default;
    virtual DeviceType GetDeviceType() const = 0;
};

class AndroidDeviceInfo : public IDeviceInfo {
public:
    /// Of the device that the game runs on.
    AndroidDeviceInfo();
    /// `size` in pixels.
    AndroidDeviceInfo(std::string model, engine::ivec2 size, float dpi, bool isHandheld);
    DeviceType GetDeviceType() const override { return type; }

private:
    DeviceType type = DeviceType::phone;
};

class iOSDeviceInfo : public IDeviceInfo {
public:
    DeviceType GetDeviceType() const override { return DeviceType::phone; }
};

class DeviceInfo {
public:
    static std::string GetDeviceTypeName();
};

}
