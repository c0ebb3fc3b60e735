// The running scene, its clock and its touches. One clock drives everything, so a test can turn it by hand.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Node.h"
#include "engine/TouchDispatcher.h"

/// Repeating calls that belong to no node; whoever starts one stops it.
class Scheduler {
public:
    /// Answers the entry's id, never 0.
    int schedule(std::function<void(float)> function, float interval);
    void unschedule(int entry);
    int count() const;
    void step(float dt);

private:
    struct Entry {
        int id;
        float interval;
        float elapsed;
        std::function<void(float)> function;
    };
    std::vector<std::shared_ptr<Entry>> entries_;
    int lastId_ = 0;
};

class Director {
public:
    static Director& getInstance();

    /// The window in points: 640 by 1136 on a phone.
    Size getWinSize() const { return winSize_; }
    void setWinSize(Size size) { winSize_ = size; }
    bool isTablet() const { return winSize_.width > 1000; }

    Node* getScene() const { return scene_.get(); }
    /// Replaces the running scene; nothing leaves the window empty.
    void runScene(NodePtr scene);

    /// Lets `dt` seconds pass in one frame: timers, then actions.
    void step(float dt);
    /// Seconds since the start, by the same clock.
    double now() const { return now_; }

    /// Lays the scene out and hands it to `canvas`.
    void render(Canvas& canvas);

    /// Keeps a removed node to the end of the frame, so that a handler may close the screen it runs on.
    void releaseLater(NodePtr node);
    /// Drops what was removed; done by each step.
    void releaseRemoved();

    /// Nodes with timers or actions.
    std::size_t tickingCount() const { return ticking_.size(); }

    Scheduler& scheduler() { return scheduler_; }
    TouchDispatcher& touches() { return touches_; }

private:
    friend class Node;
    Size winSize_{640, 1136};
    NodePtr scene_;
    double now_ = 0;
    Scheduler scheduler_;
    TouchDispatcher touches_;
    std::vector<NodePtr> removed_;
    std::vector<Node*> ticking_;
};
