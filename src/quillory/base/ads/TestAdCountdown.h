#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Image;
class Label;
}

namespace Quillory {

/// Counts down how long a test ad has to be watched. Then the button that gives it up makes way for the one
/// that ends it.
class TestAdCountdown : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    Ref<engine::Image> ring;
    Ref<engine::Label> seconds;
    Ref<engine::SceneObject> whileCounting;
    Ref<engine::SceneObject> afterwards;
    double begin = 0;
};

}
