// The running scene, its clock and its touches. One clock drives everything, so a test can turn it by hand.
#pragma once

#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/Node.h"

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

/// Offers each press to the nodes that take touches, the frontmost first, and its later phases to who claimed it.
class TouchDispatcher {
public:
    void began(int id, Vec2 location);
    void moved(int id, Vec2 location);
    void ended(int id, Vec2 location);
    void cancelled(int id, Vec2 location);
    void cancelAll();
    /// From now on only `node` gets the touch; it is cancelled for everybody else who claimed it.
    void takeOver(int id, Node& node);
    /// A node that leaves the scene hears no more of the touches it claimed.
    void forget(Node& node);
    /// Who claimed the touch and still follows it.
    std::vector<NodePtr> claimers(int id) const;

private:
    struct Held {
        Touch touch;
        /// What lay there when the finger came down.
        std::vector<std::weak_ptr<Node>> screens;
        std::vector<std::weak_ptr<Node>> claimers = {};
        /// From whom it was taken over: they may still have been tapped.
        std::vector<std::weak_ptr<Node>> lost = {};
    };
    using Phase = void (Node::*)(const Touch&);
    void tell(int id, Vec2 location, Phase phase);
    /// Who is asked about a touch there, in this order.
    static std::vector<NodePtr> nodesAt(Vec2 location);
    static NodePtr screenOf(Node& node);
    static bool isMeantForAnother(const Held& held, const Node& front, Vec2 location);

    std::unordered_map<int, Held> held_;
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
