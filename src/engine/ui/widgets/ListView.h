#pragma once
#include <deque>
#include <optional>

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

namespace engine {

class SceneObject;

/// Shows a list of any length in a scroll view, whose content it stands on. Only what is in sight has rows:
/// copies of one template, which are used again and again. The content hangs at the upper edge of its
/// viewport.
class ListView : public Component {
public:
    /// What a row is copied from.
    Ref<SceneObject> row;

    /// Has to fill a row, which stands in its place already, with an item of this number. Told when the item
    /// comes into sight, when the width changes, and after `Refresh`. May set the item's height.
    Event<SceneObject&, int> OnShow;

    int Count() const { return static_cast<int>(items.size()); }
    /// One more at the end. Items without height are hidden.
    void Add(float height);
    void SetHeight(int item, float height);
    /// What is in sight stays where it is.
    void RemoveFirst();
    void Clear();
    /// Fills the row of an item anew, or all rows.
    void Refresh(int item);
    void Refresh();

    /// Whether the view is so near to the end of the list.
    bool IsAtEnd(float tolerance);
    /// Before this returns, the last items are in sight.
    void ScrollToEnd();

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    struct Item {
        float height;
        /// Where it ends, counted from the first item that the list ever had. Right for the first `settled`.
        double end;
    };
    struct Row {
        std::optional<int> item;
        Ref<SceneObject> object;
    };

    void Settle();
    double LengthOfAll();
    double StartOf(int item) const;
    /// The first item that ends below a place.
    int ItemAt(double place) const;
    vec2 ViewSize() const;
    void Place(float shift);
    void ShowRows();
    void Fill(int first, int end);
    /// Shows an item in the row that it has, in a free one or in a new one.
    void Give(int item);

    std::deque<Item> items;
    int settled = 0;
    /// Where the first item begins.
    double start = 0;
    /// Of items that have gone since the content was placed.
    float removed = 0;

    std::vector<Row> rows;
    bool isStale = true;
    float shownTop = 0;
    vec2 shownSize{0};
};

}
