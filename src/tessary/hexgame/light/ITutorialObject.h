#pragma once

namespace Tessary::HexGame {

class LessonLight;

/// What a tutorial can lift above its dark overlay. Between the first and the last call it darkens itself.
class ITutorialObject {
public:
    virtual ~ITutorialObject() = default;
    /// Keeps its present dimming.
    virtual void SetAsTutorialObject(LessonLight& light) = 0;
    /// 0 is lifted above the overlay, 1 as dark as the background.
    virtual float GetTutorialOverlayAlpha() const = 0;
    virtual void SetCustomTutorialOverlayAlpha(float alpha) = 0;
    virtual void RemoveAsTutorialObject() = 0;
};

/// What a tutorial can make glow.
class ITutorialHighlightObject {
public:
    virtual ~ITutorialHighlightObject() = default;
    virtual void EnableHighlight(bool isHighlightEnabled) = 0;
    virtual void SetHighlightAlpha(float alpha) = 0;
};

}
