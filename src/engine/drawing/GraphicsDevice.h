#pragma once
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Picture.h"

namespace engine {

class TextureUpload;

/// Draws lists of triangles with OpenGL ES into the window. Without a window it does nothing, so that frames
/// can be filled and measured alone.
class GraphicsDevice {
public:
    /// While it rests, frames are filled but not drawn: for runs that nobody watches.
    static void SetResting(bool resting);
    static void BeginFrame();
    static void Clear(ClearMode mode, const Color& background);
    /// `toClip` takes the list's coordinates to -1 ... 1.
    static void Draw(const DrawList& list, const mat4& toClip);

    /// After everything was drawn.
    static void EndFrame();

    /// For a scene that no loading screen covers: what its first frame will draw. The pictures travel during
    /// the frames before it.
    static void SendAhead(const DrawList& list, const mat4& toClip);

    /// For a large texture made from pixels, before it is drawn: whether it is there. If not, another thread
    /// sends it, so that no frame waits for it; ask again in each frame, and leave its pixels alone. True
    /// while the device rests.
    static bool Has(Texture& texture);

    /// Whether the last frame had all pictures of the scene in their right size. True while the device rests.
    static bool HasEveryPicture();
    /// What the screen shows. It is drawn once more if it went into a window. Empty when nothing was drawn
    /// yet.
    static Picture ReadFrame();
    static TextureUpload& Textures();
    /// The window goes, or a phone has taken the device from a game in the background, and everything that
    /// was sent is gone. It is sent again when it is needed.
    static void Forget();
};

}
