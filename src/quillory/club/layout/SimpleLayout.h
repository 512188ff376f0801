#pragma once
#include "quillory/club/layout/Fitting.h"

namespace Quillory::Subscription::UI {

/// Puts the children of its object one after the other, in every frame, and gives the total to others.
/// Inactive ones take no room; children that change places without changing their number are not noticed.
class SimpleLayout : public Fitting {
protected:
    explicit SimpleLayout(int axis) : axis(axis) {}

    void OnEnable() override { Fit(); }
    void Fit() override;
    /// The total has changed for somebody.
    virtual void SizeChanged() {}

    float spacing = 0;
    float paddingBefore = 0;
    float paddingAfter = 0;
    std::vector<Ref<engine::SceneObject>> resized;

private:
    int axis;
    std::vector<Ref<engine::SceneObject>> childElements;
};

/// From left to right.
class SimpleHorizontalLayout : public SimpleLayout {
public:
    SimpleHorizontalLayout() : SimpleLayout(0) {}
    void Fields(engine::FieldVisitor& field) override;
};

/// From top to bottom.
class SimpleVerticalLayout : public SimpleLayout {
public:
    SimpleVerticalLayout() : SimpleLayout(1) {}

    Event<> OnSizeChanged;

    float Spacing() const { return spacing; }
    void SetSpacing(float newSpacing) { spacing = newSpacing; }
    float TopPadding() const { return paddingBefore; }
    void SetTopPadding(float padding) { paddingBefore = padding; }
    float BotPadding() const { return paddingAfter; }
    void SetBotPadding(float padding) { paddingAfter = padding; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void SizeChanged() override { OnSizeChanged(); }
};

}
