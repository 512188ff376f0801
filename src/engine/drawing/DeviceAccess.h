#pragma once
#include <mutex>

namespace engine {

/// Lets another thread make textures for the window, so that no frame waits for them. While one lives, its
/// thread has the graphics device; the next one waits, and so does the end of the window.
class DeviceAccess {
public:
    /// For the window that is open.
    static void Open();
    /// Not where only the main thread may have the device.
    static bool IsOpen();
    static void Close();

    DeviceAccess();
    ~DeviceAccess();
    DeviceAccess(const DeviceAccess&) = delete;
    DeviceAccess& operator=(const DeviceAccess&) = delete;

private:
    std::lock_guard<std::mutex> lock;
};

}
