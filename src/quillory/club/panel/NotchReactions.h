#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Moves an element by the notch above it.
class ReactToTopNotch : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    void Apply();

    Ref<engine::SceneObject> target;
    bool down = true;
    engine::vec2 initialAnchoredPosition{0};
};

/// Moves an element by half the notch below it.
class ReactToBottomNotch : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    void Apply();

    Ref<engine::SceneObject> target;
    bool up = true;
    engine::vec2 initialAnchoredPosition{0};
};

/// Moves the lower left corner of an element to where the bar's close button leaves room.
class DisplaySettingsRectAdjuster : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    bool IsWanted() const;
    void Adjust();
    float Adjusted(int axis, bool isAdjusted, float notch) const;

    Ref<engine::SceneObject> holder;
    engine::vec2 adjustToOffsets{0};
    bool accountWithSafeArea = false;
    bool adjustX = false;
    bool adjustY = false;
    /// Acts only while the bar's close button is on display.
    bool displayNavigationBarCloseButton = false;
    engine::vec2 startingOffset{0};
};

}
