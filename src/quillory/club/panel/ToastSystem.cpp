#include "quillory/club/panel/ToastSystem.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "quillory/club/layout/DynamicLayoutText.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/panel/SubscriptionRoot.h"

using engine::Color;
using engine::Ease;
using engine::Tween;
using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ToastMessageView> registered{"ToastMessageView"};
}

void ToastMessageView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("background", background);
    field("outline", outline);
    field("text", text);
    field("showDuration", showDuration);
    field("fadeAfter", fadeAfter);
    field("heightPadding", heightPadding);
    field("widthPadding", widthPadding);
}

void ToastMessageView::Show(const std::string& message) {
    text->SetText(message);
    const vec2 size = text->GetPreferredSizeDelta() + vec2(widthPadding, heightPadding);
    Object().SetRectSize(size);
    const float notch = SafeAreaHelper::ToUnits(Object(), SafeAreaHelper::TopNotchSize());
    const vec2 place{0, -(size.y * 0.5f * Object().LocalScale().y + notch)};
    Tween::MoveAnchored(Object(), place, 0.35f, {.easing = Ease::InOutCubic});
    Run(FadeAway());
}

Routine ToastMessageView::FadeAway() {
    co_await Seconds(fadeAfter);
    const Color colors[] = {background->GetColor(), outline->GetColor(), text->GetColor()};
    co_await Tween::Value<float>(this, 1, 0, showDuration - fadeAfter,
                                 {this, [this, colors](float strength) {
                                      const auto faded = [=](const Color& color) {
                                          return color.WithAlpha(color.a * strength);
                                      };
                                      background->SetColor(faded(colors[0]));
                                      outline->SetColor(faded(colors[1]));
                                      text->SetColor(faded(colors[2]));
                                  }});
    Object().Destroy();
}

Ref<ToastMessageView> ToastSystem::current;

void ToastSystem::Show(const std::string& message) {
    engine::Guarded("a toast", [&] {
        if (current) current->Object().DestroyNow();
        // The toast has an order of its own, above all popups.
        engine::SceneObject* canvas = SubscriptionRoot::MainCanvasTransform();
        if (const auto others = engine::Canvas::InDrawingOrder(); !canvas && !others.empty())
            canvas = &others.back()->Object();
        if (!canvas) return;
        auto& toast = engine::Instantiate(engine::Templates::Load("club/ToastMessagePrefab"), canvas)
                          .Get<ToastMessageView>();
        current = toast;
        toast.Show(message);
    });
}

}
