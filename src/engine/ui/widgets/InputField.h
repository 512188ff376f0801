#pragma once
#include <string>

#include "engine/events/Event.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

class Label;
struct KeyPress;

/// One line of text that can be typed. It takes the keyboard while it is selected.
class InputField : public Selectable, public IPointerClick {
public:
    enum class Content { Standard, Email, WholeNumber, DecimalNumber, Password };

    /// What shows the text, and what stands there while there is none.
    Ref<Label> label;
    Ref<Graphic> placeholder;
    /// 0 for none.
    int characterLimit = 0;

    Event<const std::string&> OnChanged;
    /// Enter was pressed.
    Event<const std::string&> OnSubmit;
    /// With the entered line, after Enter or when the keyboard goes to somebody else.
    Event<const std::string&> OnEndEdit;
    /// The field takes the keyboard or gives it back.
    Event<bool> OnFocus;

    const std::string& GetText() const { return text; }
    /// Tells `OnChanged` if it is another one.
    void SetText(const std::string& newText);
    void SetWithoutNotice(const std::string& newText);

    Content GetContent() const { return content; }
    void SetContent(Content newContent);
    /// Stands for each character of a password.
    void SetMask(char32_t newMask);

    /// Selects the field and all its text. A click does the same.
    void BeginEdit();
    void EndEdit();
    bool IsEditing() const { return isEditing; }
    /// Before which character the next one is typed.
    int CaretPosition() const { return caret; }
    void SelectAll();

    void OnPointerClick(const PointerEvent& event) override;
    void OnDeselected() override;
    void Fields(FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    void OnTyped(const std::string& typed);
    void OnKey(const KeyPress& press);
    bool Accepts(char32_t character) const;
    void Insert(std::u32string typed);
    void Erase(int from, int to);
    void Change(const std::u32string& characters, int newCaret);
    void ShowText();
    void ShowCaret();
    void KeepInSight(float place);

    std::string text;
    Content content = Content::Standard;
    char32_t mask = U'\u2022';
    /// Made when they are first needed, below the label.
    Ref<Graphic> caretBar;
    Ref<Graphic> selection;
    /// How far a long line is moved to the left.
    float shift = 0;
    int caret = 0;
    bool isAllSelected = false;
    bool isEditing = false;
    double blinkStart = 0;
};

}
