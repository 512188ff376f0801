#include "engine/ui/layout/Layout.h"

#include "engine/objects/Pool.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/Fitters.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/UiStage.h"
#include "engine/ui/widgets/ScrollView.h"

namespace engine {
namespace {

class LayoutTest : public UiStage {
protected:
    SceneObject& list = Box("list", page, {0, 0}, {320, 100});
    VerticalLayout& column = list.Add<VerticalLayout>();
    ContentFitter& fitter = list.Add<ContentFitter>();

    LayoutTest() {
        column.spacing = 10;
        fitter.fitsHeight = true;
    }
};

TEST_F(LayoutTest, ARebuildGivesFinalSizesThroughAllLevelsAtOnce) {
    SceneObject& line = Box("line", list, {0, 0}, {320, 10});
    auto& label = line.Add<Label>();
    label.SetText("A text that needs several lines in a list of this width, and more than one or two");
    line.Add<ContentFitter>().fitsHeight = true;
    SceneObject& cells = Box("cells", list, {0, 0}, {320, 10});
    cells.Add<GridLayout>().cellSize = {100, 50};
    cells.Add<ContentFitter>().fitsHeight = true;
    for (int i = 0; i < 7; ++i) Box("cell", cells, {0, 0}, {1, 1});

    Layout::Rebuild(list);
    const float height = line.LocalRect().size.y;
    EXPECT_GE(height, 3 * 36);
    EXPECT_EQ(cells.LocalRect().size.y, 150);
    EXPECT_FLOAT_EQ(list.LocalRect().size.y, height + 10 + 150);
    EXPECT_EQ(cells.Children()[4]->LocalRect().size, vec2(100, 50));
    EXPECT_FLOAT_EQ(cells.Children()[4]->Position().y, cells.Position().y);
}

TEST_F(LayoutTest, ARowAddedNowCanBeScrolledToInTheNextLine) {
    SceneObject& window = Box("window", page, {0, 0}, {320, 200});
    list.SetParent(&window);
    auto& view = window.Add<ScrollView>();
    view.content = list;
    for (int i = 0; i < 9; ++i) Box("row", list, {0, 0}, {320, 40});
    Layout::Rebuild(list);
    view.SetVerticalPosition(0);
    const SceneObject& last = *list.Children().back();
    EXPECT_FLOAT_EQ(last.Position().y - 20, window.Position().y - 100);
}

TEST_F(LayoutTest, InactiveAndDoomedChildrenDoNotCount) {
    for (int i = 0; i < 4; ++i) Box("row", list, {0, 0}, {320, 40});
    list.Children()[0]->Destroy();
    list.Children()[1]->SetActive(false);
    Layout::Rebuild(list);
    EXPECT_EQ(list.LocalRect().size.y, 90);
}

TEST_F(LayoutTest, PlacesWhatAPoolHandsOutAgain) {
    auto& original = Box("row", page, {0, 0}, {100, 40}).Add<Image>();
    Pool<Image> rows;
    rows.Take(original, &list);
    Image& second = rows.Take(original, &list);
    RunFrames(1);
    const vec2 place = second.Object().Placement().anchoredPosition;
    second.Object().SetActive(false);
    EXPECT_EQ(&rows.Take(original, &list), &second);
    RunFrames(1);
    EXPECT_EQ(second.Object().Placement().anchoredPosition, place);
}

TEST_F(LayoutTest, SwitchedOffItLeavesTheChildrenWhereTheyAre) {
    for (int i = 0; i < 3; ++i) Box("row", list, {0, 0}, {100, 40});
    RunFrames(1);
    SceneObject& row = *list.Children()[1];
    column.SetEnabled(false);
    row.SetAnchoredPosition({7, 7});
    list.Children()[0]->SetActive(false);
    RunFrames(2);
    Layout::Rebuild(list);
    EXPECT_EQ(row.Placement().anchoredPosition, vec2(7, 7));
}

TEST_F(LayoutTest, ALineSharesItsRoomAmongThoseWhoFillIt) {
    SceneObject& bar = Box("bar", page, {0, 0}, {320, 60});
    auto& row = bar.Add<HorizontalLayout>();
    row.padding = {10, 0, 10, 0};
    row.spacing = 10;
    row.setsWidth = row.fillsWidth = true;
    for (const float width : {50.0f, 100.0f})
        Box("part", bar, {0, 0}, {1, 20}).Add<LayoutElement>().preferredSize = {width, -1};
    Layout::Rebuild(bar);
    EXPECT_FLOAT_EQ(bar.Children()[0]->LocalRect().size.x, 120);
    EXPECT_FLOAT_EQ(bar.Children()[1]->LocalRect().size.x, 170);
}

}
}
