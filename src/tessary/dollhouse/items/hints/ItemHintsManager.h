#pragma once
#include "engine/objects/Pool.h"
#include "tessary/dollhouse/items/hints/ItemHint.h"
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

class House;

/// Marks every item that an animal could use now, for as long as the child drags something. An item that is
/// taken loses its marker, one that becomes free gets one. They come one after another, those near the finger
/// first; a tap is over before the first.
class ItemHintsManager : public Component {
public:
    void ShowItemHints();
    void HideItemHints() { isShowing = false; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    void ShowNext();
    void HideOthers();

    Ref<House> dollhouseController;
    Ref<ItemHint> itemHintPrefab;

    bool isShowing = false;
    /// When the next marker may come, and from where it is near.
    double nextTime = 0;
    vec2 start{0};
    engine::Pool<ItemHint> hints;
};

}
