#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Image;
}

namespace Quillory::Subscription::UI {

class DynamicLayoutText;

/// A short message below the upper edge, which fades away.
class ToastMessageView : public engine::Component {
public:
    void Show(const std::string& message);

    void Fields(engine::FieldVisitor& field) override;

private:
    Routine FadeAway();

    Ref<engine::Image> background;
    Ref<engine::Image> outline;
    Ref<DynamicLayoutText> text;
    float showDuration = 3;
    float fadeAfter = 2;
    float heightPadding = 50;
    float widthPadding = 50;
};

/// Shows one such message at a time: the next takes the place of the one before.
class ToastSystem {
public:
    static void Show(const std::string& message);

private:
    static Ref<ToastMessageView> current;
};

}
