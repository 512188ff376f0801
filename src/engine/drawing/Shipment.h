#pragma once
#include <atomic>
#include <memory>

#include "engine/drawing/Texture.h"

namespace engine {

/// A texture on its way to the graphics device: a picture from one of its sizes down to the smallest, or
/// pixels. It brings all that it needs, so any thread can send it that has the device.
class Parcel {
public:
    Parcel(Texture& texture, int halvings);
    void Send();
    /// Of a texture that is there, those that have changed since they were sent.
    static void SendChangedRows(Texture& texture);

    /// Nothing once it was released.
    Texture* texture;

    // What has arrived.
    std::uint32_t handle = 0;
    std::size_t bytes = 0;
    int halvings;
    /// Why a picture could not be read. A checkerboard has arrived in its place.
    std::string fault;

private:
    void SendPixels();
    void SendPicture();
    void SendSize(int number);
    void SendStandIn();

    PackedPicture picture;
    /// Nothing for a picture.
    std::shared_ptr<const std::vector<std::uint8_t>> pixels;
    ivec2 size;
    Texture::Filter filter;
    const Texture& standIn;
};

/// Parcels that travel one after the other, while the game goes on.
class Shipment {
public:
    static std::shared_ptr<Shipment> Begin(std::vector<Parcel> parcels);

    /// Where no other thread can have the device, this one sends a parcel with each call.
    void GoOn();
    void WaitForNext();
    /// Each one that has arrived, once. Nothing when none has.
    const Parcel* TakeNext() { return taken < sent ? &parcels[taken++] : nullptr; }
    bool IsEmpty() const { return taken == parcels.size(); }

    /// The texture no longer wants what is on its way.
    void Release(const Texture& texture);
    /// The device is gone, and nothing more is sent.
    void Lose() { isLost = true; }

private:
    void SendNext();
    void SendAll();

    std::vector<Parcel> parcels;
    std::atomic<std::size_t> sent = 0;
    std::size_t taken = 0;
    std::atomic<bool> isLost = false;
};

}
