// Scrolling a long list must cost a frame no more than scrolling a short one.
#include <benchmark/benchmark.h>

#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"

namespace {

void scrollList(benchmark::State& state) {
    const int rows = static_cast<int>(state.range(0));
    Director& director = Director::getInstance();
    const auto list = TableView::create({640, 1000});
    list->source.count = [=] { return rows; };
    // Heights alternate between 120 and 80, so 100 rows are 10000 high and the view of 1000 shows
    // about ten.
    list->source.size = [](int idx) { return Size{640, idx % 2 ? 80.0f : 120.0f}; };
    // A plain pointer, because the list owns this function: a shared one would keep the list alive
    // forever.
    list->source.cell = [view = list.get()](int idx) {
        std::shared_ptr<TableViewCell> cell = view->dequeueCell();
        if (!cell) {
            cell = TableViewCell::create();
            cell->addChild(Label::create("", 22));
        }
        // Only 100 different texts occur, so the long list has no more of them to measure than the
        // short one.
        static_cast<Label&>(*cell->getChildren().front()).setString(idx % 100);
        return cell;
    };
    director.runScene(Layer::create());
    director.getScene()->addChild(list);
    list->reloadData();

    Canvas canvas(director.getWinSize());
    constexpr float kStep = 37;
    for (auto _ : state) {
        Vec2 offset = list->getContentOffset() + Vec2{0, kStep};
        // Past offset 0 the scrolling starts over from the minimum, so any number of rounds keeps
        // moving.
        if (offset.y > 0) offset = list->minContainerOffset();
        list->setContentOffset(offset);
        director.step(1 / 60.0f);
        director.render(canvas);
    }
    director.runScene(nullptr);
    director.step(0);
}
BENCHMARK(scrollList)->Arg(100)->Arg(100000)->Unit(benchmark::kMicrosecond);

}  // namespace
