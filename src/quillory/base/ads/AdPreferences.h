#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

class InGameAdUnit;

enum class BannerSize { SMALL, LARGE, SMART };
enum class BannerPosition { TOP, BOTTOM };

/// What every load is told, once the app has said it.
struct AdPreferences {
    BannerSize banner_size = BannerSize::SMALL;
    BannerPosition banner_position = BannerPosition::TOP;
};

/// Where panels lie, in pixels.
struct AdOffset {
    int x = 0;
    int y = 0;

    static AdOffset GetDefault() { return {}; }
};

struct AdShowParameters {
    /// The surface in the scene to show on, instead of the screen.
    Ref<InGameAdUnit> in_game_ad_unit;
};

}
