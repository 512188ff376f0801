#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Shows the first of several things that fits into the height that others leave, or else the last one.
class SizeLeftObjectPicker : public engine::Component {
public:
    /// Also when it is switched on and when what takes height first has another one.
    void Setup();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override { Setup(); }

private:
    struct ObjectToShow {
        Ref<engine::SceneObject> rectHolder;
        /// Whose height is needed.
        Ref<engine::SceneObject> rectFit;

        float NeededHeight() const;
        void Fields(engine::FieldVisitor& field);
    };
    float HeightLeft();

    Ref<engine::SceneObject> holder;
    bool adjustSizeUsingScale = false;
    float additionalRemoveSize = 0;
    std::vector<Ref<engine::SceneObject>> usedItems;
    std::vector<ObjectToShow> objectToShows;
    std::vector<Ref<engine::SceneObject>> followed;
};

}
