#include "engine/ui/widgets/InputField.h"

#include "engine/authored/Fields.h"
#include "engine/input/Keyboard.h"
#include "engine/objects/SceneObject.h"
#include "engine/settings/Platform.h"
#include "engine/text/Utf8.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/pointer/Pointer.h"

namespace engine {

namespace {

const Registered<InputField> registered{"InputField"};

constexpr double BlinkSeconds = 0.5;
constexpr float CaretWidth = 3;
constexpr Color SelectionColor{0.25f, 0.56f, 0.99f, 0.35f};

std::u32string ToCharacters(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) characters.push_back(TakeCharacter(text));
    return characters;
}

std::string ToText(std::u32string_view characters) {
    std::string text;
    for (const char32_t character : characters) AppendUtf8(text, character);
    return text;
}

Graphic& MakeBar(const char* name, Label& label, const Color& color) {
    SceneObject& object = SceneObject::Create(name, &label.Object());
    auto& bar = object.Add<Graphic>();
    bar.SetColor(color);
    bar.catchesTouches = false;
    return bar;
}

void PlaceBar(Graphic& bar, const Label& label, float left, float right, const TextLine& line) {
    const vec2 pivot = label.Object().Placement().pivot;
    bar.Object().SetPlacement({.anchorMin = pivot,
                               .anchorMax = pivot,
                               .pivot = vec2(0),
                               .anchoredPosition = {left, line.bottom},
                               .sizeDelta = {right - left, line.top - line.bottom}});
}

}

void InputField::Fields(FieldVisitor& field) {
    Selectable::Fields(field);
    field("text", text);
    field("content", content);
    field("characterLimit", characterLimit);
    field("label", label);
    field("placeholder", placeholder);
}

void InputField::OnWake() {
    Selectable::OnWake();
    ShowText();
}

void InputField::OnDisable() {
    EndEdit();
    Selectable::OnDisable();
}

void InputField::OnPointerClick(const PointerEvent& event) {
    if (!IsInteractable()) return;
    if (!isEditing) return BeginEdit();

    const auto* canvas = Object().FindInAncestors<Canvas>();
    if (!canvas || !label) return;
    const float x = label->Object().ToLocal(canvas->ScreenToWorld(event.position)).x;
    const auto characters = label->Characters();
    caret = static_cast<int>(std::count_if(
        characters.begin(), characters.end(),
        [x](const TextCharacter& character) { return (character.left + character.right) * 0.5f < x; }));
    isAllSelected = false;
    ShowCaret();
}

void InputField::OnDeselected() {
    Selectable::OnDeselected();
    EndEdit();
}

void InputField::BeginEdit() {
    if (isEditing || !IsRunning() || !IsInteractable()) return;
    Pointer::Select(&Object());
    isEditing = true;
    Keyboard::SetTyping(true);
    Keyboard::OnText.Add(this, &InputField::OnTyped);
    Keyboard::OnKey.Add(this, &InputField::OnKey);
    SelectAll();
    OnFocus(true);
}

void InputField::EndEdit() {
    if (!std::exchange(isEditing, false)) return;
    Keyboard::OnText.Remove(this, &InputField::OnTyped);
    Keyboard::OnKey.Remove(this, &InputField::OnKey);
    Keyboard::SetTyping(false);
    isAllSelected = false;
    ShowCaret();
    const Ref<InputField> self = this;
    OnFocus(false);
    if (self) OnEndEdit(std::string(text));
}

void InputField::SelectAll() {
    caret = static_cast<int>(ToCharacters(text).size());
    isAllSelected = caret > 0;
    ShowCaret();
}

void InputField::SetText(const std::string& newText) {
    if (newText == text) return;
    SetWithoutNotice(newText);
    OnChanged(std::string(text));
}

void InputField::SetWithoutNotice(const std::string& newText) {
    text = newText;
    caret = static_cast<int>(ToCharacters(text).size());
    isAllSelected = false;
    ShowText();
}

void InputField::SetContent(Content newContent) {
    content = newContent;
    ShowText();
}

void InputField::SetMask(char32_t newMask) {
    mask = newMask;
    ShowText();
}

bool InputField::Accepts(char32_t character) const {
    const bool isDigit = character >= U'0' && character <= U'9';
    const bool isAtStart = caret == 0 || isAllSelected;
    switch (content) {
        case Content::WholeNumber:
            return isDigit || (character == U'-' && isAtStart);
        case Content::DecimalNumber:
            return isDigit || (character == U'-' && isAtStart) ||
                   (character == U'.' && (isAllSelected || text.find('.') == text.npos));
        case Content::Email:
            return character > U' ';
        case Content::Standard:
        case Content::Password:
            return character >= U' ';
    }
    return false;
}

void InputField::OnTyped(const std::string& typed) {
    std::u32string characters = ToCharacters(typed);
    std::erase_if(characters, [this](char32_t character) { return !Accepts(character); });
    if (!characters.empty()) Insert(std::move(characters));
}

void InputField::Insert(std::u32string typed) {
    std::u32string characters = isAllSelected ? std::u32string() : ToCharacters(text);
    const auto at = std::min<std::size_t>(isAllSelected ? 0 : caret, characters.size());
    if (characterLimit > 0)
        typed.resize(std::min(typed.size(), static_cast<std::size_t>(characterLimit) -
                                                std::min<std::size_t>(characterLimit, characters.size())));
    characters.insert(at, typed);
    Change(characters, static_cast<int>(at + typed.size()));
}

void InputField::Erase(int from, int to) {
    std::u32string characters = ToCharacters(text);
    const int end = static_cast<int>(characters.size());
    if (std::exchange(isAllSelected, false)) {
        from = 0;
        to = end;
    }
    if (from < 0 || to > end) return;
    characters.erase(static_cast<std::size_t>(from), static_cast<std::size_t>(to - from));
    Change(characters, from);
}

void InputField::Change(const std::u32string& characters, int newCaret) {
    const std::string newText = ToText(characters);
    isAllSelected = false;
    caret = newCaret;
    const bool isNew = std::exchange(text, newText) != newText;
    ShowText();
    if (isNew) OnChanged(newText);
}

void InputField::OnKey(const KeyPress& press) {
    const int end = static_cast<int>(ToCharacters(text).size());
    const auto moveTo = [&](int place) {
        isAllSelected = false;
        caret = std::clamp(place, 0, end);
        ShowCaret();
    };
    switch (press.key) {
        case Key::Left:
            return moveTo(isAllSelected ? 0 : caret - 1);
        case Key::Right:
            return moveTo(isAllSelected ? end : caret + 1);
        case Key::Home:
            return moveTo(0);
        case Key::End:
            return moveTo(end);
        case Key::Backspace:
            return Erase(caret - 1, caret);
        case Key::Delete:
            return Erase(caret, caret + 1);
        case Key::Escape:
            return EndEdit();
        case Key::A:
            if (press.withCommand) SelectAll();
            return;
        case Key::C:
        case Key::X:
            if (!press.withCommand || !isAllSelected || content == Content::Password) return;
            Platform::CopyToClipboard(text);
            if (press.key == Key::X) Erase(0, end);
            return;
        case Key::V:
            if (press.withCommand) OnTyped(Platform::CopiedText());
            return;
        case Key::Enter: {
            const Ref<InputField> self = this;
            OnSubmit(std::string(text));
            if (self) EndEdit();
            return;
        }
        default:
            return;
    }
}

void InputField::ShowText() {
    if (placeholder) placeholder->SetEnabled(text.empty());
    if (!label) return;
    if (TextStyle style = label->Style(); style.isRich || style.wraps) {
        style.isRich = style.wraps = false;
        label->SetStyle(std::move(style));
    }
    const bool isHidden = content == Content::Password;
    label->SetText(isHidden ? ToText(std::u32string(ToCharacters(text).size(), mask)) : text);
    ShowCaret();
}

void InputField::ShowCaret() {
    if (!label || !Object().IsActiveInHierarchy()) return;
    if (isEditing && !caretBar) {
        selection = MakeBar("Selection", *label, SelectionColor);
        caretBar = MakeBar("Caret", *label, label->GetColor());
    }
    if (!caretBar || !selection) return;
    blinkStart = Time::UnscaledNow();
    caretBar->SetEnabled(isEditing && !isAllSelected);
    selection->SetEnabled(isEditing && isAllSelected);

    const auto characters = label->Characters();
    const auto lines = label->Lines();
    const auto before = std::min<std::size_t>(caret, characters.size());
    const Rectangle room = label->Object().LocalRect();
    const float emptyPlace = room.min.x + room.size.x * ShareBefore(label->Style().align);
    const float start = characters.empty() ? emptyPlace : characters.front().left;
    const float place = before > 0 ? characters[before - 1].right : start;
    KeepInSight(place);
    PlaceBar(*caretBar, *label, place, place + CaretWidth, lines.front());
    PlaceBar(*selection, *label, start, characters.empty() ? start : characters.back().right, lines.front());
}

void InputField::KeepInSight(float place) {
    const Rectangle room = label->Object().LocalRect();
    const float wanted = !isEditing             ? 0
                         : place < room.min.x   ? place - room.min.x
                         : place > room.Max().x ? place + CaretWidth - room.Max().x
                                                : 0;
    const vec2 position = label->Object().Placement().anchoredPosition;
    label->Object().SetAnchoredPosition(position + vec2(std::exchange(shift, wanted) - wanted, 0));
}

void InputField::OnUpdate() {
    if (!isEditing || isAllSelected || !caretBar) return;
    const double passed = Time::UnscaledNow() - blinkStart;
    caretBar->SetEnabled(static_cast<int>(passed / BlinkSeconds) % 2 == 0);
}

}
