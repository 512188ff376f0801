#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Keeps an element clear of a notch.
class ReactToNotch : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    /// Upwards, in pixels of the screen.
    virtual float Shift() const = 0;

private:
    void Apply();

    Ref<engine::SceneObject> target;
    engine::vec2 initialAnchoredPosition{0};
};

/// Moves it by the notch above it.
class ReactToTopNotch : public ReactToNotch {
public:
    void Fields(engine::FieldVisitor& field) override;

private:
    float Shift() const override;

    bool down = true;
};

/// Moves it by half the notch below it.
class ReactToBottomNotch : public ReactToNotch {
public:
    void Fields(engine::FieldVisitor& field) override;

private:
    float Shift() const override;

    bool up = true;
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
