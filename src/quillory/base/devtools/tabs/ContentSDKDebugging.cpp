#include "quillory/base/devtools/tabs/ContentSDKDebugging.h"

#include "engine/text/EnumNames.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

namespace Quillory {

namespace {

const engine::Registered<SDKDebuggingEntry> registeredEntry{"SDKDebuggingEntry"};
const engine::Registered<ContentSDKDebugging> registered{"ContentSDKDebugging"};

constexpr engine::Color EnabledColor{0, 1, 0, 1};
constexpr engine::Color DisabledColor{1, 0, 0, 1};

}

void SDKDebuggingEntry::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("textTitle", textTitle);
    field("textButton", textButton);
    field("btn", btn);
    field("img", img);
}

void SDKDebuggingEntry::OnWake() {
    Listen(btn->OnClick, &SDKDebuggingEntry::OnClick);
}

void SDKDebuggingEntry::Init(SDKDebug::ServiceName service) {
    filter = service;
    isEnabled = SDKDebug::IsServiceInTestMode(service);
    textTitle->SetText(std::string(engine::NameOf(service)));
    ShowState();
}

void SDKDebuggingEntry::OnClick() {
    isEnabled = !isEnabled;
    SDKDebug::SetServiceInTestMode(filter, isEnabled);
    ShowState();
}

void SDKDebuggingEntry::ShowState() {
    textButton->SetText(isEnabled ? "Enabled" : "Disabled");
    img->SetColor(isEnabled ? EnabledColor : DisabledColor);
}

void ContentSDKDebugging::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("entry_template", entry_template);
    field("tList", tList);
}

void ContentSDKDebugging::OnUpdate() {
    const auto& services = SDKDebug::activated_debug_services;
    for (; shown < services.size(); ++shown)
        engine::Instantiate(*entry_template, tList.Get()).Init(services[shown]);
}

}
