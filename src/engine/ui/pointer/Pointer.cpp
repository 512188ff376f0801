#include "engine/ui/pointer/Pointer.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {

namespace {

/// A finger that rests trembles by less than this.
float DragThreshold() {
    constexpr float Inches = 0.06f;
    constexpr float FewestPixels = 10;
    return std::max(Inches * Screen::Dpi(), FewestPixels);
}

template <class... Interfaces>
bool Handles(const SceneObject& object) {
    const auto components = object.Components();
    return std::any_of(components.begin(), components.end(), [](Component* component) {
        return component->IsRunning() && !component->IsDoomed() &&
               (dynamic_cast<Interfaces*>(component) || ...);
    });
}

template <class... Interfaces>
SceneObject* Nearest(SceneObject* from) {
    for (SceneObject* at = from; at; at = at->Parent())
        if (Handles<Interfaces...>(*at)) return at;
    return nullptr;
}

SceneObject* NearestForDrag(SceneObject* from) {
    return Nearest<IBeginDrag, IDrag, IEndDrag>(from);
}

bool FitsDrag(const SceneObject& object, vec2 movement) {
    const auto components = object.Components();
    return std::all_of(components.begin(), components.end(), [&](Component* component) {
        const auto* choosy = component->IsRunning() ? dynamic_cast<IDragDirection*>(component) : nullptr;
        return !choosy || choosy->FitsDrag(movement);
    });
}

/// If no direction fits, the nearest one gets the drag.
SceneObject* ChooseForDrag(SceneObject* from, vec2 movement) {
    SceneObject* nearest = NearestForDrag(from);
    for (SceneObject* at = nearest; at; at = NearestForDrag(at->Parent()))
        if (FitsDrag(*at, movement)) return at;
    return nearest;
}

Ref<SceneObject> selected;

SceneObject* TopAt(vec2 place) {
    const auto elements = Canvas::AllElementsAt(place);
    return elements.empty() ? nullptr : &elements.front()->Object();
}

struct Tap {
    vec2 place{0};
    double time = -1;
    Ref<SceneObject> clicked;
} lastTap;

/// The second half of a double tap whose first half has changed what lies under the finger.
bool IsStray(vec2 place) {
    constexpr double LongestPause = 0.3;
    const ivec2 screen = Screen::Size();
    const float farthest = static_cast<float>(std::min(screen.x, screen.y)) / 10;
    return Time::RealNow() - lastTap.time < LongestPause && glm::distance(place, lastTap.place) < farthest &&
           lastTap.clicked != Nearest<IPointerClick>(TopAt(lastTap.place));
}

}

/// A finger on the user interface, from its press to its release.
class Finger {
public:
    explicit Finger(const Touch& touch) {
        event.finger = touch.finger;
        event.pressPosition = touch.position;
    }
    int Number() const { return event.finger; }

    void Press(const Touch& touch) {
        Follow(touch);
        const auto elements = Canvas::AllElementsAt(touch.position);
        SceneObject* top = elements.empty() ? nullptr : &elements.front()->Object();
        event.over = event.pressed = top;
        if (top) event.pressCamera = elements.front()->FindCanvas()->Root().camera;

        released = Nearest<IPointerUp>(top);
        const bool isMeant =
            !top || !elements.front()->FindCanvas()->Root().ignoresStrayTaps || !IsStray(touch.position);
        clicked = isMeant ? Nearest<IPointerClick>(top) : nullptr;
        const Ref<SceneObject> pressed = Nearest<IPointerDown>(top);
        const Ref<SceneObject> draggable = Nearest<IPotentialDrag>(top);
        Pointer::Select(Nearest<ISelection>(top));
        if (pressed) Pointer::Send(*pressed, &IPointerDown::OnPointerDown, event);
        if (draggable) Pointer::Send(*draggable, &IPotentialDrag::OnPotentialDrag, event);
    }

    void Move(const Touch& touch) {
        Follow(touch);
        if (!event.isDragging && glm::distance(touch.position, event.pressPosition) > DragThreshold())
            BeginDrag();
        if (event.isDragging && dragged && touch.delta != vec2(0))
            Pointer::Send(*dragged, &IDrag::OnDrag, event);
    }

    void Release(const Touch& touch) {
        Follow(touch);
        event.over = TopAt(touch.position);
        if (!event.isDragging) lastTap = {touch.position, Time::RealNow(), clicked};
        SendRelease();
        // The release may have removed or moved what was under the finger.
        if (clicked && clicked == Nearest<IPointerClick>(event.over.Get()))
            Pointer::Send(*clicked, &IPointerClick::OnPointerClick, event);
        EndDrag();
    }

    void Cancel() {
        SendRelease();
        EndDrag();
    }

private:
    void Follow(const Touch& touch) {
        event.position = touch.position;
        event.delta = touch.delta;
    }

    void BeginDrag() {
        event.isDragging = true;
        dragged = ChooseForDrag(event.pressed.Get(), event.position - event.pressPosition);
        if (!dragged) return;
        // What moves with the list is neither held nor clicked any more.
        if (clicked != dragged) clicked = nullptr;
        if (released != dragged) SendRelease();
        if (dragged) Pointer::Send(*dragged, &IBeginDrag::OnBeginDrag, event);
    }

    void EndDrag() {
        if (event.isDragging && dragged) Pointer::Send(*dragged, &IEndDrag::OnEndDrag, event);
        event.isDragging = false;
    }

    void SendRelease() {
        if (const Ref<SceneObject> target = std::exchange(released, nullptr))
            Pointer::Send(*target, &IPointerUp::OnPointerUp, event);
    }

    PointerEvent event;
    Ref<SceneObject> released;
    Ref<SceneObject> clicked;
    Ref<SceneObject> dragged;
};

namespace {

std::vector<std::unique_ptr<Finger>> fingers;

void Bring(const Touch& touch) {
    auto found = std::find_if(fingers.begin(), fingers.end(),
                              [&](const auto& finger) { return finger->Number() == touch.finger; });
    if (touch.phase == TouchPhase::Began) {
        if (found != fingers.end()) fingers.erase(found);
        fingers.push_back(std::make_unique<Finger>(touch));
        return fingers.back()->Press(touch);
    }
    if (found == fingers.end()) return;
    if (touch.phase == TouchPhase::Moved || touch.phase == TouchPhase::Stationary)
        return (*found)->Move(touch);

    const std::unique_ptr<Finger> leaving = std::move(*found);
    fingers.erase(found);
    if (touch.phase == TouchPhase::Ended) {
        leaving->Release(touch);
    } else {
        leaving->Cancel();
    }
}

void BringAll() {
    if (Touches::Current().empty()) return;
    const std::vector<Touch> touches(Touches::Current().begin(), Touches::Current().end());
    for (const Touch& touch : touches) Bring(touch);
}
const AtStep registered{Step::Pointer, &BringAll};

}

SceneObject* Pointer::Selected() {
    return selected.Get();
}

void Pointer::Select(SceneObject* object) {
    if (selected == object) return;
    const Ref<SceneObject> before = std::exchange(selected, object);
    if (before) SendToAll<ISelection>(*before, [](ISelection& component) { component.OnDeselected(); });
    if (selected == object && object)
        SendToAll<ISelection>(*object, [](ISelection& component) { component.OnSelected(); });
}

}
