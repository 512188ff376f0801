#pragma once
#include "engine/drawing/DrawList.h"
#include "engine/ui/letters/TextLayout.h"

namespace engine {

/// What a label says and how: the shared half of `Label` in a canvas and `WorldLabel` in the world.
class Text {
public:
    virtual ~Text() = default;

    const std::string& GetText() const { return text; }
    void SetText(std::string newText);
    const TextStyle& Style() const { return style; }
    void SetStyle(TextStyle newStyle);
    void SetFontSize(float size);

    /// The characters and lines in their places as of now. Edited colours and visible flags show after
    /// `PushCharacters`, and last until the text, its colour or its room changes.
    std::span<TextCharacter> Characters();
    std::span<const TextLine> Lines();
    void PushCharacters() { ShapeChanged(); }

    /// Shows only the first characters, for a text that appears as if it were typed.
    void Reveal(int count);
    static constexpr int All = -1;

    /// The size that the text takes when its lines may be so wide.
    vec2 PreferredSize(float maximumWidth = Unlimited) const;

    /// The id of the link under a point on the screen, empty when there is none.
    std::string_view LinkAt(vec2 screenPoint);

protected:
    virtual Rectangle Box() const = 0;
    virtual Color WritingColor() const = 0;
    /// The triangles have to be made anew.
    virtual void ShapeChanged() = 0;
    /// A point on the screen in the units of the label; false when it lies beside it or behind the camera.
    virtual bool ToLabel(vec2 screenPoint, vec2& local) const = 0;

    void TextFields(FieldVisitor& field);
    void MarkChanged();
    /// Adds the triangles in the label's own units. Letters are drawn for so many pixels a unit.
    void Write(DrawList& list, const DrawState& state, float pixelsPerUnit);

private:
    TextLayout& Arranged();
    void WriteIcon(DrawList& list, DrawState state, const TextCharacter& character) const;

    std::string text;
    TextStyle style;
    int revealed = All;

    TextLayout layout;
    Rectangle arrangedBox;
    bool isArranged = false;

    struct Measure {
        float width = -1;
        vec2 size{0};
    };
    /// The latest answers: layouts ask for the same two again and again.
    mutable std::array<Measure, 2> measures;
};

}
