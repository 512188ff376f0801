#pragma once
#include "engine/maths/Maths.h"
#include "engine/objects/Component.h"
#include "engine/ui/pointer/PointerEvents.h"

namespace engine {

class Graphic;

/// The base of all widgets: it can be pressed and selected, and a graphic shows its state.
class Selectable : public Component,
                   public IPointerDown,
                   public IPointerUp,
                   public ISelection,
                   public IInteractable {
public:
    enum class State { Normal, Pressed, Selected, Disabled };
    enum class Transition { None, Tint };

    struct Colors {
        Color normal;
        Color pressed{0.85f, 0.85f, 0.85f, 1};
        Color selected;
        Color disabled{0.8f, 0.8f, 0.8f, 0.5f};
        /// In real time.
        float fadeSeconds = 0.1f;

        Color Of(State state) const;
        void Fields(FieldVisitor& field);
    };
    Colors colors;
    Transition transition = Transition::Tint;
    /// What shows the state; by itself the graphic of the same object.
    Ref<Graphic> target;

    /// By its own switch and all canvas groups around it.
    bool IsInteractable() const;
    void SetInteractable(bool interactable);
    State GetState() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnSelected() override;
    void OnDeselected() override;
    void OnInteractableChanged() override { RefreshState(); }

    void Fields(FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

    virtual void ShowState(State state, bool isInstant);

private:
    void RefreshState(bool isInstant = false);

    bool isInteractable = true;
    bool isPressed = false;
    bool isSelected = false;
};

}
