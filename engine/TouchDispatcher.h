// Brings each finger to the nodes that take touches.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/Node.h"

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
    /// A finger has just come down or left: what happens now is the player's doing.
    bool isTouched() const;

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
    static bool isTap(const Held& held, Vec2 location);
    static bool isMeantForAnother(const Held& held, Node& front, Vec2 location);

    std::unordered_map<int, Held> held_;
    double touchedAt_ = -1;
};
