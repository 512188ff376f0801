#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Button;
class Graphic;
class Label;
}

namespace Quillory {

struct LogEntry;

/// A row in a list of texts. A tap opens and closes the text; a small button copies it.
class LogRow : public engine::Component {
public:
    /// With the number of the entry.
    Event<std::uint64_t> OnToggle;

    void Show(const LogEntry& entry);
    /// What its text needs in the present width.
    float PreferredHeight() const;

    void CopyToClipboard();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void SetStyle(bool isOpen);

    Ref<engine::Button> button;
    Ref<engine::Label> text;
    Ref<engine::Label> counter_text;
    Ref<engine::Label> copy_button_text;
    /// In the colour of the entry.
    Ref<engine::Graphic> mark;

    std::uint64_t number = 0;
    std::string full_text;
    /// As authored.
    float fontSize = 0;
};

}
