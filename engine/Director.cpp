/*
 * Drives the program frame by frame: each step moves the clock, drops nodes removed earlier, runs
 * the free timers and then ticks the nodes. Callbacks may start or stop timers and nodes
 * meanwhile, so both loops are built to bear changes to their lists.
 */
#include "engine/Director.h"

#include "engine/Canvas.h"

int Scheduler::schedule(std::function<void(float)> function, float interval) {
    entries_.push_back(std::make_shared<Entry>(Entry{++lastId_, interval, 0, std::move(function)}));
    return lastId_;
}

void Scheduler::unschedule(int id) {
    std::erase_if(entries_, [&](const auto& entry) {
        if (entry->id != id) return false;
        // A running `step` walks its own copy of the list; the id 0 tells it to skip this entry.
        entry->id = 0;
        return true;
    });
}

int Scheduler::count() const { return static_cast<int>(entries_.size()); }

void Scheduler::step(float dt) {
    constexpr float kSlack = 1e-4f;
    const auto entries = entries_;
    for (const auto& entry : entries) {
        entry->elapsed += dt;
        // Catches up after a long frame: an interval of 0.5 and a `dt` of 1.2 make two calls and
        // leave 0.2.
        while (entry->id != 0 && entry->elapsed + kSlack >= entry->interval) {
            const float passed = entry->interval > 0 ? entry->interval : entry->elapsed;
            entry->elapsed -= passed;
            entry->function(passed);
            if (entry->interval <= 0) break;
        }
    }
}

// Never destroyed: nodes held by other statics may still come here at the end of the program.
Director& Director::getInstance() {
    static Director& director = *new Director;
    return director;
}

void Director::runScene(NodePtr scene) {
    const NodePtr old = std::move(scene_);
    if (old) {
        old->exitScene();
        old->cleanup();
        releaseLater(old);
    }
    scene_ = std::move(scene);
    if (scene_) scene_->enterScene();
}

void Director::step(float dt) {
    now_ += dt;
    releaseRemoved();
    scheduler_.step(dt);
    // Nodes that start ticking now begin with the next frame.
    const std::size_t count = ticking_.size();
    // Goes by index, since a tick may add to `ticking_` and move its storage; entries are erased
    // only after the loop.
    for (std::size_t i = 0; i < count; ++i) {
        Node* node = ticking_[i];
        if (!node || !node->running_) continue;
        const NodePtr held = ref(node);
        node->tick(dt);
    }
    std::erase_if(ticking_, [](Node* node) { return !node || node->stopsTicking(); });
}

void Director::render(Canvas& canvas) {
    canvas.begin(winSize_);
    if (scene_) scene_->visit(canvas, {Transform{}, Color4{}});
}

void Director::releaseLater(NodePtr node) {
    if (node) removed_.push_back(std::move(node));
}

void Director::releaseRemoved() {
    // A destructor may hand in further nodes, so this goes on until none are left.
    while (!removed_.empty()) {
        const std::vector<NodePtr> removed = std::move(removed_);
        removed_.clear();
    }
}
