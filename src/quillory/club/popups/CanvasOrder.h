#pragma once

namespace Quillory::Subscription {

/// How the club's canvases lie over each other.
struct CanvasOrder {
    /// The next popup's place. It only grows, so the last one opened lies on top.
    static inline int NextPopup = 200;
    /// Views lie below every popup.
    static constexpr int VIEWS = 195;
};

}
