#pragma once
#include "engine/objects/Pool.h"
#include "tessary/dollhouse/items/hints/ItemHint.h"
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

class House;

/// Marks every item that an animal could use now, for as long as the child drags something. An item that is
/// taken loses its marker, one that becomes free gets one.
class ItemHintsManager : public Component {
public:
    void ShowItemHints() { isShowing = true; }
    void HideItemHints() { isShowing = false; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    void ShowMissing();
    void HideOthers();

    Ref<House> dollhouseController;
    Ref<ItemHint> itemHintPrefab;

    bool isShowing = false;
    engine::Pool<ItemHint> hints;
};

}
