#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/interface/ScrollList.h"
#include "engine/interface/Text.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

using namespace engine;

namespace {

Object& NewCanvas() {
    Object& canvas = Object::Create("Canvas");
    canvas.Add<Canvas>();
    return canvas;
}

// 300 elements on a screen: 150 buttons with their labels, in a grid.
void ShowManyElements(benchmark::State& state) {
    Engine engine({.headless = true});
    Object& grid = Object::Create("Grid", &NewCanvas());
    grid.layout = Layout{.anchorMin = {0, 0}, .anchorMax = {1, 1}};
    grid.Add<GridLayout>().cellSize = {70, 80};
    const auto button = Resources::Load<Template>("ui/Button");
    for (int i = 0; i < 150; ++i) {
        Text& label = *Instantiate(button->Root(), &grid).GetInChildren<Text>();
        label.text = Format("{0}", i);
        label.size = 24;
    }
    const auto frame = [&] {
        engine.Step();
        Picture::Draw();
    };
    for (int i = 0; i < 10; ++i) frame();
    RunSteadyFrames(state, frame);
}
BENCHMARK(ShowManyElements)->Unit(benchmark::kMicrosecond);

class Titles : public Component, public CellSource {
public:
    int GetNumberOfCells(ScrollList&) override { return 2000; }
    float GetCellViewSize(ScrollList&, int) override { return 120; }
    CellView& GetCellView(ScrollList& list, int index, int) override {
        CellView& row = list.Take(*row_->Root().Get<CellView>());
        row.object().GetInChildren<Text>()->text = Format("Bài hát {0}", index);
        return row;
    }
    Shared<Template> row_ = Resources::Load<Template>("ui/Button");
};
DESCRIBE(Titles, BASE(Component))

// A list of 2,000 rows, two of which are new in every frame.
void ScrollThroughList(benchmark::State& state) {
    Engine engine({.headless = true});
    Object& view = Object::Create("List", &NewCanvas());
    view.layout = Layout{.anchorMin = {0, 0}, .anchorMax = {1, 1}};
    ScrollList& list = view.Add<ScrollList>();
    Titles& titles = view.Add<Titles>();
    titles.row_->Root().GetOrAdd<CellView>();
    list.SetSource(titles);
    list.Reload();
    float place = 0;
    const auto frame = [&] {
        place += 240.0f / (2000 * 120);
        list.position.y = 1 - (place - std::floor(place));
        engine.Step();
        Picture::Draw();
    };
    frame();  // the first one opens fonts
    for (auto _ : state) frame();
}
BENCHMARK(ScrollThroughList)->Unit(benchmark::kMicrosecond);

}  // namespace
