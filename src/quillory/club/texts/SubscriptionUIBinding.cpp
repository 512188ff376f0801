#include "quillory/club/texts/SubscriptionUIBinding.h"

#include <charconv>

#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/letters/Markup.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription {

namespace {

const engine::Registered<SubscriptionUIBinding> registered{"SubscriptionUIBinding"};

/// "\n" is a line break, "\u00fc" a character; before anything else a backslash only goes.
std::string Unescape(std::string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size()) {
            result += text[i];
            continue;
        }
        const char escaped = text[++i];
        unsigned code = 0;
        if (escaped == 'n') {
            result += '\n';
        } else if (escaped == 't') {
            result += '\t';
        } else if (const std::string_view digits = text.substr(i + 1, 4);
                   escaped == 'u' && digits.size() == 4 &&
                   std::from_chars(digits.data(), digits.data() + 4, code, 16).ptr == digits.data() + 4) {
            engine::AppendUtf8(result, code);
            i += 4;
        } else {
            result += escaped;
        }
    }
    return result;
}

}

void SubscriptionUIBindingData::Fields(engine::FieldVisitor& field) {
    field("object_type", object_type);
    field("binding", binding);
}

void SubscriptionUIBinding::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("bindings", bindings);
    field("text_component", text_component);
    field("image_component", image_component);
}

void SubscriptionUIBinding::OnWake() {
    if (!text_component) text_component = Object().Find<engine::Label>();
    if (!image_component) image_component = Object().Find<engine::Image>();
    for (const auto& binding : bindings) Apply(binding);
}

void SubscriptionUIBinding::Apply(const SubscriptionUIBindingData& binding) {
    const std::string value = SubscriptionLocalizationManager::GetUIValue(binding.binding);
    switch (binding.object_type) {
        case SubscriptionUIBindingObjectType::Text:
            if (text_component && !value.empty()) text_component->SetText(Unescape(value));
            break;
        case SubscriptionUIBindingObjectType::TextColor:
            if (const auto color = engine::ReadColor(value); color && text_component)
                text_component->SetColor(*color);
            break;
        case SubscriptionUIBindingObjectType::ImageColor:
            if (const auto color = engine::ReadColor(value); color && image_component)
                image_component->SetColor(*color);
            break;
    }
}

}
