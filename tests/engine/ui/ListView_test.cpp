#include "engine/ui/widgets/ListView.h"

#include <gmock/gmock.h>

#include "engine/ui/UiStage.h"
#include "engine/ui/widgets/ScrollView.h"

namespace engine {
namespace {

using testing::ElementsAre;

/// 200 units high, with items of 40.
class ListViewTest : public UiStage {
protected:
    ListViewTest() {
        SceneObject& row = Box("row", page, {0, 0}, {300, 40});
        row.SetActive(false);
        SceneObject& content = Box("content", window, {0, 0}, {0, 0});
        content.SetPlacement(
            {.anchorMin = {0, 1}, .anchorMax = {1, 1}, .pivot = {0.5f, 1}, .sizeDelta = {0, 0}});
        view.content = content;
        list = content.Add<ListView>();
        list->row = row;
        list->OnShow.Add(&root, [this](SceneObject& shown, int item) {
            shown.name = std::to_string(first + item);
            ++shows;
        });
    }
    void Fill(int count) {
        for (int i = 0; i < count; ++i) list->Add(40);
    }
    /// From the top, those that can be seen.
    std::vector<std::string> InSight() {
        std::vector<const SceneObject*> rows;
        for (const SceneObject* row : list->Object().Children())
            if (row->IsActive()) rows.push_back(row);
        std::ranges::sort(rows, std::greater(), [](const SceneObject* row) { return row->Position().y; });
        std::vector<std::string> names;
        for (const SceneObject* row : rows) names.push_back(row->name);
        return names;
    }

    SceneObject& window = Box("window", page, {0, 0}, {300, 200});
    ScrollView& view = window.Add<ScrollView>();
    Ref<ListView> list;
    /// What the first item is called.
    int first = 0;
    int shows = 0;
};

TEST_F(ListViewTest, TenThousandItemsNeedAsManyRowsAsCanBeSeen) {
    Fill(10000);
    RunFrames(1);
    EXPECT_EQ(InSight().front(), "0");
    view.SetVerticalPosition(0.5f);
    RunFrames(1);
    EXPECT_EQ(InSight().size(), 6u);
    EXPECT_EQ(InSight().front(), "4997");
    list->ScrollToEnd();
    EXPECT_EQ(InSight().back(), "9999");
    EXPECT_LE(list->Object().Children().size(), 8u);

    const int before = shows;
    RunFrames(10);
    EXPECT_EQ(shows, before) << "nothing moves, so nothing is filled";
}

TEST_F(ListViewTest, WhatIsInSightStaysWhereItIsWhileOldItemsGo) {
    Fill(100);
    RunFrames(1);
    view.SetVerticalPosition(0.5f);
    RunFrames(1);
    const auto seen = InSight();
    const float place = list->Object().Children().front()->Position().y;
    for (int i = 0; i < 10; ++i, ++first) {
        list->RemoveFirst();
        list->Add(40);
    }
    RunFrames(1);
    EXPECT_EQ(InSight(), seen);
    EXPECT_FLOAT_EQ(list->Object().Children().front()->Position().y, place);
}

TEST_F(ListViewTest, AnItemCanGrowWhenItIsShownAndOthersCanBeHidden) {
    list->OnShow.Add(&root, [this](SceneObject& shown, int item) {
        if (item == 1) list->SetHeight(item, 100);
    });
    Fill(50);
    list->SetHeight(2, 0);
    RunFrames(1);
    EXPECT_THAT(InSight(), ElementsAre("0", "1", "3", "4"));
    list->SetHeight(2, 40);
    list->SetHeight(0, 0);
    RunFrames(1);
    EXPECT_THAT(InSight(), ElementsAre("1", "2", "3", "4"));
}

TEST_F(ListViewTest, TheMouseWheelMovesTheListUnderIt) {
    Fill(100);
    Touches::Move(Touches::Mouse, Middle);
    RunFrames(1);
    Touches::TurnWheel({0, -2});
    RunFrames(2);
    EXPECT_EQ(InSight().front(), "3");
    Touches::TurnWheel({0, 9});
    RunFrames(2);
    EXPECT_EQ(InSight().front(), "0");
}

}
}
