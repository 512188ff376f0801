#include "engine/ui/pointer/Pointer.h"

#include <gmock/gmock.h>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiStage.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> heard;

void Hear(const Component& component, const char* what) {
    heard.push_back(component.Object().name + " " + what);
}

class PressListener : public Component, public IPointerDown, public IPointerUp {
public:
    void OnPointerDown(const PointerEvent&) override { Hear(*this, "down"); }
    void OnPointerUp(const PointerEvent&) override { Hear(*this, "up"); }
};
class ClickListener : public Component, public IPointerClick {
public:
    void OnPointerClick(const PointerEvent&) override { Hear(*this, "click"); }
};
class DragListener : public Component, public IBeginDrag, public IDrag, public IEndDrag {
public:
    void OnBeginDrag(const PointerEvent&) override { Hear(*this, "begin"); }
    void OnDrag(const PointerEvent& event) override { way += event.delta; }
    void OnEndDrag(const PointerEvent&) override { Hear(*this, "end"); }
    vec2 way{0};
};

class PointerTest : public UiStage {
protected:
    PointerTest() { heard.clear(); }
    SceneObject& list = Box("list", page, {0, 0}, {400, 400});
    SceneObject& tile = Box("tile", list, {0, 0}, {100, 100});
};

TEST_F(PointerTest, ReleaseFollowsThePressAndAClickNeedsBothOnTheElement) {
    tile.Add<ClickListener>();
    tile.Add<PressListener>();
    Tap(Middle);
    EXPECT_THAT(heard, ElementsAre("tile down", "tile up", "tile click"));

    heard.clear();
    Press(Middle);
    Slide(Middle, {100, 100});
    Release();
    EXPECT_THAT(heard, ElementsAre("tile down", "tile up"));

    heard.clear();
    Press(Middle);
    Touches::CancelAll();
    RunFrames(1);
    EXPECT_THAT(heard, ElementsAre("tile down", "tile up")) << "the phone has taken the finger";
}

TEST_F(PointerTest, ASecondQuickTapIsNotForWhatTheFirstBroughtUnderTheFinger) {
    canvas.ignoresStrayTaps = true;
    int steps = 0;
    int opened = 0;
    tile.Add<Button>().OnClick.Add(Forever, [&] { ++steps; });
    Tap(Middle);
    Tap(Middle);
    EXPECT_EQ(steps, 2) << "nothing has changed";

    SceneObject& cover = Box("cover", page, {0, 0}, {400, 400});
    cover.Add<Button>().OnClick.Add(Forever, [&] { ++opened; });
    Tap(Middle);
    EXPECT_EQ(opened, 0);
    Tap(Middle + vec2(150, 0));
    EXPECT_EQ(opened, 1) << "another place";
    RunFor(0.4);
    Tap(Middle);
    EXPECT_EQ(opened, 2);
    cover.SetActive(false);
    Tap(Middle);
    EXPECT_EQ(steps, 2) << "it lay below";
}

TEST_F(PointerTest, EachKindGoesToTheNearestThatHandlesItAndToNobodyAbove) {
    tile.Add<PressListener>();
    list.Add<PressListener>();
    list.Add<ClickListener>();
    page.Add<ClickListener>();
    Tap(Middle);
    EXPECT_THAT(heard, ElementsAre("tile down", "tile up", "list click"));
}

TEST_F(PointerTest, ADragOfTheListReleasesTheTileAndTakesItsClick) {
    tile.Add<PressListener>();
    tile.Add<ClickListener>();
    auto& drag = list.Add<DragListener>();
    Press(Middle);
    Slide(Middle, Middle + vec2(0, 40));
    Release();
    EXPECT_THAT(heard, ElementsAre("tile down", "tile up", "list begin", "list end"));
    EXPECT_GT(drag.way.y, 20);
}

TEST_F(PointerTest, ATremblingFingerStillClicks) {
    tile.Add<ClickListener>();
    list.Add<DragListener>();
    Press(Middle);
    Slide(Middle, Middle + vec2(3, 4));
    Release();
    EXPECT_THAT(heard, ElementsAre("tile click"));
}

TEST_F(PointerTest, ADragGoesToTheListWhoseDirectionFits) {
    SceneObject& column = Box("column", list, {0, 0}, {400, 1000});
    SceneObject& row = Box("row", column, {0, 0}, {400, 100});
    SceneObject& items = Box("items", row, {0, 0}, {1000, 100});
    auto& vertical = list.Add<ScrollView>();
    vertical.content = column;
    auto& horizontal = row.Add<ScrollView>();
    horizontal.content = items;
    horizontal.isHorizontal = true;
    horizontal.isVertical = false;
    RunFrames(1);

    Press(Middle);
    Slide(Middle, Middle + vec2(5, 80));
    EXPECT_GT(column.Placement().anchoredPosition.y, 50);
    EXPECT_EQ(items.Placement().anchoredPosition.x, 0);
    Release();
    RunFor(2);

    const vec2 start = vec2(row.Position());
    Press(start);
    Slide(start, start + vec2(-80, 5));
    EXPECT_LT(items.Placement().anchoredPosition.x, -50);
    Release();
}

TEST_F(PointerTest, FingersWorkSideBySide) {
    SceneObject& other = Box("other", page, {-400, 0}, {100, 100});
    tile.Add<PressListener>();
    other.Add<PressListener>();
    Press(Middle, 0);
    Press({240, 360}, 1);
    Release(0);
    Release(1);
    EXPECT_THAT(heard, ElementsAre("tile down", "other down", "tile up", "other up"));
}

TEST_F(PointerTest, AnElementMayRemoveItselfAndItsListInItsOwnClick) {
    int later = 0;
    auto& button = tile.Add<Button>();
    button.OnClick.Add(&canvas, [this] { list.DestroyNow(); });
    button.OnClick.Add(&canvas, [&] { ++later; });
    tile.Add<ClickListener>();
    Tap(Middle);
    EXPECT_EQ(later, 1);
    EXPECT_THAT(heard, IsEmpty());
    Tap(Middle);
    EXPECT_EQ(later, 1);
}

TEST_F(PointerTest, AnElementThatGoesUnderTheFingerHearsNothingMore) {
    tile.Add<PressListener>();
    tile.Add<ClickListener>();
    Press(Middle);
    tile.Destroy();
    Release();
    EXPECT_THAT(heard, ElementsAre("tile down"));
}

TEST_F(PointerTest, AGroupCanFreezeItsButtonsOrLetTouchesThrough) {
    int tileClicks = 0;
    int listClicks = 0;
    tile.Add<Button>().OnClick.Add(&canvas, [&] { ++tileClicks; });
    list.Add<Button>().OnClick.Add(&canvas, [&] { ++listClicks; });
    auto& group = tile.Add<CanvasGroup>();

    group.alpha = 0;
    Tap(Middle);
    EXPECT_EQ(tileClicks, 1) << "alpha alone does not stop touches";

    group.SetInteractable(false);
    Tap(Middle);
    EXPECT_EQ(tileClicks, 1);
    EXPECT_EQ(listClicks, 0) << "a frozen button still covers what lies beneath";
    EXPECT_EQ(tile.Get<Button>().GetState(), Selectable::State::Disabled);

    group.blocksTouches = false;
    Tap(Middle);
    EXPECT_EQ(listClicks, 1);
}

TEST_F(PointerTest, EventsCanBePassedOn) {
    struct Passer : Component, IPointerClick {
        void OnPointerClick(const PointerEvent& event) override {
            Pointer::Send(*Object().Parent(), &IPointerClick::OnPointerClick, event);
        }
    };
    tile.Add<Passer>();
    list.Add<ClickListener>();
    Tap(Middle);
    EXPECT_THAT(heard, ElementsAre("list click"));
}

}
}
