#pragma once
#include <vector>

#include "quillory/Quillory.h"

namespace engine {
class Image;
class Label;
}

namespace Quillory::Subscription {

enum class SubscriptionUIBindingObjectType { Text = 0, TextColor = 1, ImageColor = 2 };

/// What a key of the club's texts sets.
struct SubscriptionUIBindingData {
    SubscriptionUIBindingObjectType object_type = SubscriptionUIBindingObjectType::Text;
    std::string binding;
    void Fields(engine::FieldVisitor& field);
};

/// Puts texts and colours of the club on a label or an image when it wakes. Texts that come later don't show.
class SubscriptionUIBinding : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Apply(const SubscriptionUIBindingData& binding);

    std::vector<SubscriptionUIBindingData> bindings;
    Ref<engine::Label> text_component;
    Ref<engine::Image> image_component;
};

}
