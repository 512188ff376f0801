#pragma once
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Shipment.h"

namespace engine {

/// Decides which textures lie at the graphics device, how large, and when they travel there. `README.md`
/// draws their way.
class TextureUpload {
public:
    // --- while a frame is drawn ---
    /// Sees to it that a batch gets all the pixels that it shows.
    void Notice(const DrawList& list, const DrawList::Batch& batch, const mat4& toClip);
    /// The same for a picture that a shader lays over the one of the batch.
    void NoticeLaidOver(Texture& texture, const Texture& shown);
    /// For a picture that is to be drawn: whether it is still on its way, and a loading screen covers its
    /// place.
    bool MayWait(const Texture* texture);
    /// The texture's number at the device, which has at least a small version of it from now on.
    std::uint32_t Handle(Texture& texture);
    /// Whether a texture made from pixels is there. If not, it travels from this frame's end on.
    bool Has(Texture& texture);

    /// After everything was drawn: what the frame has missed begins to travel, and what has arrived is seen.
    void EndFrame();
    /// Whether the last frame had all its pictures in their right size. False for a scene that nobody has
    /// drawn.
    bool IsDone() const { return wasComplete; }
    /// Sends all that is missing, however long it takes.
    void Finish();

    // --- from scene to scene ---
    /// The next scene will be seen at once and begin with this. Its pictures travel from now on.
    void SendAhead(const DrawList& list, const mat4& toClip);
    /// Pictures that were not drawn for long make room. They are sent again when they are needed.
    void BeginScene();

    void Release(Texture& texture);
    /// The device is gone with all that it had.
    void Forget();

    /// What the textures take at the device, in bytes.
    std::size_t Memory() const { return memory; }

private:
    bool IsThere(const Texture& texture) const { return texture.deviceNumber == deviceNumber; }
    /// How often a picture's largest version should be halved.
    int RightHalving(const Texture& texture) const;
    /// How often it is halved when the frame that draws it has to send it.
    int HalvingAtOnce(const Texture& texture);
    /// This scene has drawn it, and it is not there in its right size.
    bool IsMissed(const Texture& texture) const;

    void Load();
    void Unload();
    void Show(const Parcel& parcel);
    void Drop(Texture& texture);
    void ReleaseOldest();

    // Of the device. A new window has a new one.
    std::uint32_t deviceNumber = 1;
    std::size_t memory = 0;
    /// Nothing while all are there.
    std::shared_ptr<Shipment> shipment;

    // Of the scene.
    int sceneNumber = 0;
    /// What becomes of a picture that is drawn before it is there.
    enum class Missing {
        SentWhole,    ///< and the frame waits: the scene is seen from its first frame on
        LeftOut,      ///< a loading screen covers its place, until all are there
        SentSmaller,  ///< as far as the frame has time for it
    };
    Missing missing = Missing::SentWhole;
    /// As the very first scene is. Until then this one waits for its pictures, too.
    bool isNextSeenAtOnce = true;

    // Of the frame.
    std::size_t bytesSent = 0;
    std::vector<Ref<Texture>> askedFor;
    bool wasComplete = false;
};

}
