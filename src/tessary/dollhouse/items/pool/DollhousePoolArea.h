#pragma once
#include "tessary/dollhouse/items/DollhouseItems.h"

namespace Tessary::Dollhouse {

class DollhousePool;

/// The garden with the pool: a place for animals that is never locked.
class DollhousePoolArea : public Component {
public:
    DollhousePool& Pool() const { return *pool; }
    const DollhouseItems& Items() const { return items; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;

private:
    Ref<DollhousePool> pool;
    DollhouseItems items;
};

}
