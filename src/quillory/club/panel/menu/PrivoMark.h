#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/club/panel/menu/SlidingGroup.h"

namespace engine {
class Image;
}

namespace Quillory::Subscription::UI {

/// The seal of those who watch over children's privacy. It leads to their page about the publisher.
class PrivoMark : public engine::Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    void OnPointerDown(const engine::PointerEvent&) override {}
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void OnWake() override;

private:
    void Show();
};

/// The group that brings the seal into the panel's menu.
class PrivoMarkIntro : public SlidingGroup {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

    engine::vec2 ShownPosition() const override;
    engine::vec2 HiddenPosition() const override;
    engine::vec2 Size() const override { return holderSize.Now(); }
    void GroupingChanged(bool isEnabled) override;

private:
    void TakeCustomPositions();

    Ref<engine::Image> image;
    Dynamic<float> hiddenHolderYPos;
    Dynamic<engine::vec2> positionOffset;
    Dynamic<engine::vec2> positionOffset_grouped;
    Dynamic<engine::vec2> holderSize;
};

}
