#pragma once
#include <memory>

#include "engine/drawing/DrawList.h"

namespace engine {

/// How pictures travel to the graphics device: as large as the screen shows them, and by another thread, so
/// that no frame waits. Until a picture is there in its right size, a smaller one is seen.
class TextureUpload {
public:
    /// The device is there.
    static void Begin();

    /// The texture's number at the device, which has at least a small version of it from now on.
    static std::uint32_t Handle(Texture& texture);
    /// For a picture that is to be drawn: whether it is still on its way, and a loading screen covers its
    /// place.
    static bool MayWait(const Texture* texture);
    /// Sees to it that a batch gets all the pixels that it shows.
    static void Notice(const DrawList& list, const DrawList::Batch& batch, const mat4& toClip);
    /// The same for a picture that a shader lays over the one of the batch.
    static void NoticeLaidOver(Texture& texture, const Texture& shown);

    /// The next scene will be seen at once and begin with this: its pictures travel from now on.
    static void SendAhead(const DrawList& list, const mat4& toClip);

    /// Whether a texture made from pixels is there. If not, it travels from this frame's end on.
    static bool Has(Texture& texture);

    /// After everything was drawn: what the frame has missed begins to travel, and what has arrived is seen.
    static void Advance();
    /// Whether the last frame had all its pictures in their right size. False for a scene that nobody has
    /// drawn.
    static bool IsDone();
    /// Sends all that is missing, however long it takes.
    static void Finish();

    /// After a change of scenes, pictures that were not drawn for long make room. They are sent again when
    /// they are needed.
    static void ReleaseUnused();
    static void Release(Texture& texture);
    /// The device is gone with all that it had.
    static void Forget();

    /// What the textures take at the device, in bytes.
    static std::size_t Memory() { return memory; }

private:
    struct Parcel;
    struct Shipment;
    /// How often a texture's largest version should be halved.
    static int RightHalving(const Texture& texture);
    static void SendAtOnce(Texture& texture);
    static void SendWhole(Texture& texture, int halvings);
    static void SendPixels(Texture& texture);
    static void Show(Texture& texture, std::uint32_t handle, std::size_t bytes);
    static void Drop(Texture& texture);
    static void ShowStandIn(Texture& texture, const std::string& fault);
    /// It is needed, and not there in its right size.
    static bool IsMissed(const Texture& texture);
    /// All that are missed or were asked for.
    static void Load();
    static void Unload();
    static void Unpack(const Parcel& parcel);
    /// Of those that this scene has not drawn.
    static void ReleaseOldest();

    /// Nothing while all are there.
    static std::shared_ptr<Shipment> shipment;
    static std::size_t memory;
};

}
