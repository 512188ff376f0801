#pragma once
#include <limits>
#include <optional>

#include "engine/objects/Component.h"
#include "engine/objects/Rect.h"

namespace engine {

class Camera;
class Graphic;

/// Shows the user interface below its object: over the screen, where a world position is a pixel, or in the
/// plane of a camera, with which it moves. It sets its object's place, scale and rectangle by itself, so that
/// the rectangle measures the screen in canvas units.
///
/// A canvas inside another can come and go at run time. It changes nothing until it is given an order; from
/// then on what lies below it is drawn and hit at that order.
class Canvas : public Component {
public:
    /// Over the screen without a camera. Otherwise drawn if the camera shows the layer of the canvas.
    Ref<Camera> camera;
    /// How far before the camera it lies.
    float planeDistance = 1;
    /// The size in canvas units for which everything is made; zero counts in pixels.
    vec2 referenceResolution{0};
    /// Which side of the screen keeps the reference size: 0 the width, 1 the height.
    float match = 0;
    /// The reference size has room on every screen: the side that is shorter than in the reference keeps it.
    bool showsWholeReference = false;
    /// The second of two quick taps clicks nothing here if the first has brought something else under the
    /// finger. It counts for the canvases inside this one, too.
    bool ignoresStrayTaps = false;

    /// Higher ones are drawn later and hit first.
    int Order() const;
    void SetOrder(int newOrder) { order = newOrder; }

    /// Pixels in a canvas unit.
    float ScaleFactor() const;
    /// The pixels that it covers.
    Rectangle PixelRect() const;
    /// The plane of the canvas under a point on the screen, in the world; and back.
    vec3 ScreenToWorld(vec2 pixel) const;
    vec2 WorldToScreen(vec3 point) const;

    /// What catches touches under a point on the screen, topmost first, also in canvases inside this one.
    std::vector<Graphic*> ElementsAt(vec2 pixel) const;
    /// The same for all canvases.
    static std::vector<Graphic*> AllElementsAt(vec2 pixel);

    /// Those that are shown, in the order of drawing.
    static std::vector<Canvas*> InDrawingOrder();

    /// Takes over the size of the screen and the place of the camera as they are now. It happens by itself
    /// when the screen changes, before elements are looked for, after the updates of a frame and before it is
    /// drawn.
    void Follow();
    static void FollowAll();

    /// The outermost canvas around it, which may be itself.
    const Canvas& Root() const;
    /// Whether it is drawn by itself: it is the outermost one or has an order of its own.
    bool StandsAlone() const;

    void Fields(FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    static constexpr int AsParent = std::numeric_limits<int>::min();

    const Canvas* Parent() const;
    bool IsShown() const;
    void PlaceBefore(const Camera& eye, vec2 size, float factor);

    int order = AsParent;
};

}
