#pragma once
#include "engine/ui/Align.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"

namespace engine {

/// Places the children of its object side by side. Inactive and doomed ones don't count. Switched off, it
/// leaves them where they are.
class LayoutGroup : public LayoutController, public ILayoutItem {
public:
    /// Left, bottom, right, top.
    vec4 padding{0};
    /// Where the children lie together if there is more room than they need.
    HorizontalAlign align = HorizontalAlign::Left;
    VerticalAlign verticalAlign = VerticalAlign::Top;

    bool Arrange(int axis, bool isForced) override;
    /// The child was put elsewhere and has to come back, even to the same place.
    void Forget(const SceneObject& child);
    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    /// A place along one axis, counted from the left or upper edge.
    struct Span {
        float start = 0;
        float length = 0;
    };
    virtual void Place(std::span<SceneObject* const> children, int axis, std::span<Span> places) const = 0;

    std::vector<SceneObject*> Counted() const;
    float PaddingBefore(int axis) const { return axis == 0 ? padding.x : padding.w; }
    float PaddingAlong(int axis) const { return axis == 0 ? padding.x + padding.z : padding.y + padding.w; }
    /// Without the padding.
    float Room(int axis) const;
    float AlignShare(int axis) const { return axis == 0 ? ShareBefore(align) : ShareBefore(verticalAlign); }

private:
    struct Placed {
        LifeNumber child = 0;
        Span span;
    };
    std::array<std::vector<Placed>, 2> latest;
};

/// One after the other.
class LineLayout : public LayoutGroup {
public:
    float spacing = 0;
    /// Whether the children get the width or height that they prefer; otherwise they keep their own.
    bool setsWidth = false;
    bool setsHeight = false;
    /// Whether they share all the room.
    bool fillsWidth = false;
    bool fillsHeight = false;

    float PreferredLength(int axis) const override;
    void Fields(FieldVisitor& field) override;

protected:
    explicit LineLayout(int along) : along(along) {}
    void Place(std::span<SceneObject* const> children, int axis, std::span<Span> places) const override;

private:
    bool Sets(int axis) const { return axis == 0 ? setsWidth : setsHeight; }
    bool Fills(int axis) const { return axis == 0 ? fillsWidth : fillsHeight; }
    float LengthOf(const SceneObject& child, int axis) const;

    int along;
};

/// From left to right.
class HorizontalLayout : public LineLayout {
public:
    HorizontalLayout() : LineLayout(0) {}
};

/// From top to bottom.
class VerticalLayout : public LineLayout {
public:
    VerticalLayout() : LineLayout(1) {}
};

/// Rows of equal cells, from the upper left.
class GridLayout : public LayoutGroup {
public:
    vec2 cellSize{100};
    vec2 spacing{0};
    /// 0 for as many as have room.
    int columns = 0;

    float PreferredLength(int axis) const override;
    void Fields(FieldVisitor& field) override;

protected:
    void Place(std::span<SceneObject* const> children, int axis, std::span<Span> places) const override;

private:
    int ColumnCount() const;
};

}
