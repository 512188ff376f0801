#pragma once
#include "tessary/dollhouse/items/DollhouseIdleItemBase.h"

namespace Tessary::Dollhouse {

/// Decoration that moves by itself: curtains, stars, bubbles. Its object has an animator; while the room is
/// locked, that stands still and no particles fly below it.
class DollhouseAnimatorItem : public DollhouseIdleItemBase {
public:
    void Init(bool isLocked) override;
};

}
