// What a frame costs before any pixel is filled: building, laying out and submitting; and what texts cost.
#include <benchmark/benchmark.h>

#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"

namespace {

// The 35 are the row itself, its background and the 33 nodes of the loop. 50 rows of height 22
// take 1100, which fits the canvas height of 1136.
constexpr int kRows = 50, kNodesInRow = 35;
constexpr float kRowHeight = 22;

/// A list row as screens have it: a background, icons, bars and texts, 35 nodes with itself. All rows are in view.
NodePtr makeRow(int index, long long text) {
    auto row = Node::create();
    row->setContentSize(640, kRowHeight);
    row->setPosition(0, float(index) * kRowHeight);
    const auto add = [&](NodePtr node, int column) {
        node->setPosition(10 + float(column) * 18, kRowHeight / 2);
        row->addChild(std::move(node));
    };
    add(Scale9Sprite::create("list_cell_bg", {630, 20}), 0);
    for (int i = 1; i < kNodesInRow - 1; ++i) {
        // Columns 1 to 33 give 9 small buttons and 8 each of icons, empty nodes and labels.
        switch (i % 4) {
            case 0: add(Sprite::create("icon_gold"), i); break;
            case 1: add(Scale9Sprite::create("btn_green", {16, 16}), i); break;
            case 2: add(Node::create(), i); break;
            default:
                // The number differs for every row of every list: row 49 of text 0 gets 49, row 0
                // of text 1 gets 50.
                add(Label::create("Row " + std::to_string(text * kRows + index) + " text " + std::to_string(i), 14), i);
        }
    }
    return row;
}

NodePtr makeList(long long text) {
    auto list = Layer::create();
    for (int i = 0; i < kRows; ++i) list->addChild(makeRow(i, text));
    return list;
}

void buildAndSubmitList(benchmark::State& state) {
    Canvas canvas({640, 1136});
    long long text = 0;
    for (auto _ : state) {
        // With argument 1 each round builds texts that this run hasn't shown before; with 0 each
        // round repeats the same ones, so the gap between the two results is the price of new
        // texts.
        Director::getInstance().runScene(makeList(state.range(0) ? ++text : 0));
        Director::getInstance().render(canvas);
        benchmark::DoNotOptimize(canvas.items().data());
        Director::getInstance().releaseRemoved();
    }
    // The director is shared by the benchmarks, so the scene is taken away before the next one
    // runs.
    Director::getInstance().runScene(nullptr);
}
BENCHMARK(buildAndSubmitList)->ArgName("new texts")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void submitUnchangedList(benchmark::State& state) {
    Canvas canvas({640, 1136});
    // Built outside the loop, so that only rendering is timed.
    Director::getInstance().runScene(makeList(0));
    for (auto _ : state) {
        Director::getInstance().render(canvas);
        benchmark::DoNotOptimize(canvas.items().data());
    }
    Director::getInstance().runScene(nullptr);
}
BENCHMARK(submitUnchangedList)->Unit(benchmark::kMicrosecond);

void measureNewText(benchmark::State& state, const char* text) {
    long long number = 0;
    auto label = Label::create();
    for (auto _ : state) {
        // The rising number makes each text of a run a new one, so no round can reuse the
        // measurement of an earlier round.
        label->setString(text + std::to_string(++number));
        benchmark::DoNotOptimize(label->getContentSize());
    }
}
BENCHMARK_CAPTURE(measureNewText, english, "Collect your reward ");
BENCHMARK_CAPTURE(measureNewText, chinese, "领取你的奖励 ");
BENCHMARK_CAPTURE(measureNewText, arabic, "احصل على مكافأتك ");

void fillPhonePicture(benchmark::State& state) {
    Canvas canvas({640, 1136});
    Director::getInstance().runScene(makeList(0));
    // The canvas is filled once; the loop times only turning it into a picture, at scale 0.5 for
    // argument 50 and 1 for 100.
    Director::getInstance().render(canvas);
    for (auto _ : state) benchmark::DoNotOptimize(renderPicture(canvas, float(state.range(0)) / 100));
    Director::getInstance().runScene(nullptr);
}
BENCHMARK(fillPhonePicture)->ArgName("scale %")->Arg(50)->Arg(100)->Unit(benchmark::kMillisecond);

}  // namespace
