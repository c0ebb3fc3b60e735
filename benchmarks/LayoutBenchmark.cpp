/*
 * Times a list of 50 rows that come from a layout file. listFromLayout builds the list anew in
 * each round, while unchangedFrame builds it once and times only the steps and renders that
 * follow. Both switch the data path and forget the loaded layouts, then undo this at the end, so
 * that layouts read under one path don't serve the other.
 */
#include <benchmark/benchmark.h>

#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Layout.h"

namespace {

constexpr int kRows = 50;

int countNodes(const Node& node) {
    int count = 1;
    for (const NodePtr& child : node.getChildren()) count += countNodes(*child);
    return count;
}

NodePtr makeList() {
    auto list = Node::create();
    for (int i = 0; i < kRows; ++i) {
        const LoadedLayout row = loadLayout("ListRow");
        // The layout must have a Label of this name, as the cast relies on it.
        static_cast<Label*>(row.root->findByName("m_nameLabel"))->setString("Row " + std::to_string(i));
        // Rows go down from the top: row 0 is at 1136, row 49 at 156.
        row.root->setPosition(20, float(1136 - i * 20));
        list->addChild(row.root);
    }
    return list;
}

/// 50 rows of 35 nodes: built from their layout file, laid out and submitted for drawing.
void listFromLayout(benchmark::State& state) {
    const std::string before = files::dataPath();
    files::setDataPath("benchmarks");
    forgetLayouts();
    Director& director = Director::getInstance();
    Canvas canvas(director.getWinSize());
    for (auto _ : state) {
        director.runScene(makeList());
        director.render(canvas);
        director.step(0.016f);
    }
    // Less one for the list node itself, which countNodes includes.
    state.counters["nodes"] = countNodes(*director.getScene()) - 1;
    state.counters["items"] = double(canvas.items().size());
    director.runScene(nullptr);
    files::setDataPath(before);
    forgetLayouts();
}
BENCHMARK(listFromLayout)->Unit(benchmark::kMillisecond);

/// The same list once more without a change.
void unchangedFrame(benchmark::State& state) {
    const std::string before = files::dataPath();
    files::setDataPath("benchmarks");
    forgetLayouts();
    Director& director = Director::getInstance();
    Canvas canvas(director.getWinSize());
    director.runScene(makeList());
    for (auto _ : state) {
        director.step(0.016f);
        director.render(canvas);
    }
    director.runScene(nullptr);
    files::setDataPath(before);
    forgetLayouts();
}
BENCHMARK(unchangedFrame)->Unit(benchmark::kMillisecond);

}  // namespace
