#include "engine/ui/widgets/Dropdown.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/letters/Text.h"
#include "engine/ui/pointer/Pointer.h"
#include "engine/ui/widgets/Button.h"

namespace engine {

namespace {

const Registered<Dropdown> registered{"Dropdown"};

/// Above everything that a game shows.
constexpr int ListOrder = 30000;

}

void Dropdown::Fields(FieldVisitor& field) {
    Selectable::Fields(field);
    field("options", options);
    field("value", value);
    field("label", label);
    field("list", list);
    field("item", item);
}

void Dropdown::OnEnable() {
    Selectable::OnEnable();
    if (list) list->SetActive(false);
    SetWithoutNotice(value);
}

void Dropdown::OnDisable() {
    Close();
    Selectable::OnDisable();
}

void Dropdown::SetOptions(std::vector<std::string> newOptions) {
    Close();
    options = std::move(newOptions);
    SetWithoutNotice(value);
}

void Dropdown::SetWithoutNotice(int newValue) {
    value = std::clamp(newValue, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    if (label) label->SetText(options.empty() ? "" : options[static_cast<std::size_t>(value)]);
}

void Dropdown::SetValue(int newValue) {
    const int before = value;
    SetWithoutNotice(newValue);
    if (value != before) OnChanged(value);
}

void Dropdown::OnPointerClick(const PointerEvent&) {
    if (!IsInteractable()) return;
    if (list && list->IsActive()) {
        Close();
    } else {
        Open();
    }
}

void Dropdown::Open() {
    if (!list || !item || !items.empty()) return;
    Pointer::Select(&Object());
    item->Object().SetActive(false);
    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        auto& copy = Instantiate(*item, item->Object().Parent());
        if (auto* text = copy.Object().FindInChildren<Text>(true))
            text->SetText(options[static_cast<std::size_t>(i)]);
        copy.OnClick.Add(this, &Dropdown::Choose, i);
        copy.Object().SetActive(true);
        items.emplace_back(copy.Object());
    }
    if (!list->Find<Canvas>()) list->Add<Canvas>().SetOrder(ListOrder);
    list->SetActive(true);
    Layout::Rebuild(*list);
}

void Dropdown::Close() {
    for (const Ref<SceneObject>& shown : std::exchange(items, {}))
        if (shown) shown->Destroy();
    if (list) list->SetActive(false);
}

void Dropdown::Choose(int option) {
    const Ref<Dropdown> self = this;
    SetValue(option);
    if (self) Close();
}

void Dropdown::OnUpdate() {
    if (items.empty()) return;
    const SceneObject* selected = Pointer::Selected();
    if (!selected || !selected->IsBelow(Object())) Close();
}

}
