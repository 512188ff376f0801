#pragma once
#include <string>
#include <vector>

#include "engine/events/Event.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

class Button;
class Text;

/// Offers a list of options when it is clicked. The list closes when an option is chosen or something else is
/// pressed.
class Dropdown : public Selectable, public IPointerClick {
public:
    /// Shows the chosen option.
    Ref<Text> label;
    /// Inactive while closed. It holds the item.
    Ref<SceneObject> list;
    /// A button with a text, copied for each option.
    Ref<Button> item;

    /// With the number of the option; only when another one is chosen.
    Event<int> OnChanged;

    void SetOptions(std::vector<std::string> newOptions);
    int Value() const { return value; }
    void SetValue(int newValue);
    void SetWithoutNotice(int newValue);

    void Open();
    void Close();

    void OnPointerClick(const PointerEvent& event) override;
    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    void Choose(int option);

    std::vector<std::string> options;
    int value = 0;
    std::vector<Ref<SceneObject>> items;
};

}
