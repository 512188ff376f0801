#include "quillory/base/devtools/console/DebugErrorText.h"

#include "engine/drawing/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/ImmediateInterface.h"
#include "quillory/base/developers/DeveloperNews.h"
#include "quillory/base/gui/GUIUtils.h"
#include "quillory/base/root/Quillory.h"

namespace Quillory {

namespace {

const engine::Registered<DebugErrorText> registered{"DebugErrorText"};

std::string labelError = "Check console for errors!";

}

Ref<DebugErrorText> DebugErrorText::instance;

void DebugErrorText::Show(const std::string& text) {
    if (!DeveloperNews::isConsoleOpen) return;
    if (!text.empty()) labelError = text;
    if (!instance) {
        auto* root = engine::Scenes::Find<Quillory>();
        if (!root) return;
        instance = root->Object().Add<DebugErrorText>();
    }
    instance->SetEnabled(true);
}

void DebugErrorText::Close() {
    if (instance) instance->SetEnabled(false);
}

void DebugErrorText::OnEnable() {
    Listen(engine::ImmediateInterface::OnDraw, [] { Draw(); });
}

/// At the lower edge of what can be seen.
void DebugErrorText::Draw() {
    constexpr GUIStyle style{.font_size = 48, .is_bold = true, .text_color = {1, 0, 0, 1}};
    const engine::Rectangle safe = engine::Screen::SafeArea();
    const float above = static_cast<float>(engine::Screen::Size().y) - safe.min.y - style.font_size;
    GUIUtils::OutlinedLabel({{safe.min.x, above}, {safe.size.x, style.font_size}}, labelError, style,
                            {0, 0, 0, 1});
}

}
