// The share of the user interface in a frame, from changed elements to filled batches, without the graphics
// device.
#include <benchmark/benchmark.h>

#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/widgets/Button.h"

namespace {

using namespace engine;

/// 40 elements, as a level shows them: ten buttons of a picture, an icon, a badge and a number, in a row.
struct LevelInterface {
    static constexpr int Buttons = 10;

    Canvas& canvas = SceneObject::Create("Canvas").Add<Canvas>();
    SceneObject& row = SceneObject::Create("Row", &canvas.Object());
    std::vector<Label*> numbers;

    LevelInterface() {
        row.SetPlacement({.sizeDelta = {1200, 200}});
        row.Add<HorizontalLayout>().spacing = 10;
        for (int i = 0; i < Buttons; ++i) {
            SceneObject& button = AddImage("ui/button-round", row);
            button.Add<Button>();
            AddImage("ui/icons/play", button);
            AddImage("ui/badge", button);
            SceneObject& text = SceneObject::Create("Number", &button);
            text.SetPlacement({.sizeDelta = {100, 50}});
            numbers.push_back(&text.Add<Label>());
            numbers.back()->SetText(std::to_string(i));
        }
        Frame::Run(1 / 60.0);
    }
    ~LevelInterface() { canvas.Object().DestroyNow(); }

    static SceneObject& AddImage(const char* sprite, SceneObject& parent) {
        SceneObject& object = SceneObject::Create(sprite, &parent);
        object.SetPlacement({});
        object.Add<Image>().SetSprite(Asset<Sprite>::Load(sprite));
        return object;
    }
};

void PaintInterface(benchmark::State& state) {
    LevelInterface level;
    const bool isMoving = state.range(0) != 0;
    DrawList list;
    float by = 1;
    for (auto _ : state) {
        if (isMoving) level.row.SetAnchoredPosition({by = -by, 0});
        list.Clear();
        PaintCanvas(level.canvas, list);
        benchmark::DoNotOptimize(list.Vertices().data());
    }
}
BENCHMARK(PaintInterface)->ArgName("moving")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// With layouts and updates, while one number counts.
void FrameOfInterface(benchmark::State& state) {
    LevelInterface level;
    int count = 0;
    for (auto _ : state) {
        level.numbers[0]->SetText(std::to_string(++count % 100));
        Frame::Run(1 / 60.0);
    }
}
BENCHMARK(FrameOfInterface)->Unit(benchmark::kMicrosecond);

void FindElementUnderFinger(benchmark::State& state) {
    LevelInterface level;
    for (auto _ : state) benchmark::DoNotOptimize(Canvas::AllElementsAt({640, 360}));
}
BENCHMARK(FindElementUnderFinger)->Unit(benchmark::kMicrosecond);

void ArrangeLongText(benchmark::State& state) {
    std::string text;
    while (text.size() < 1000) text += "Small animals dance, sing and eat apples. 小动物们在房子里跳舞。";
    for (auto _ : state) benchmark::DoNotOptimize(MeasureText(text, TextStyle(), 600));
}
BENCHMARK(ArrangeLongText)->Unit(benchmark::kMicrosecond);

}
