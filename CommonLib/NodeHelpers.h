// Timers, taps and list offsets, for any node.
#pragma once

#include <functional>

#include "engine/Node.h"

class ScrollView;

// Calls that end with their node's actions. `Node::schedule` does the same for a node's own timers.
ActionPtr performWithDelay(Node* node, std::function<void()> callback, float delay);
/// First after `delay` seconds, then again and again.
ActionPtr schedule(Node* node, std::function<void()> callback, float delay);
/// Every frame, with the seconds since the last one. A node has one such function.
void scheduleUpdate(Node* node, std::function<void(float)> function);
void unscheduleUpdate(Node* node);

// Repeating calls of their own, for what is no node. They run until stopped, or until their owner is gone.
int scheduleScriptFunc(const Object* owner, std::function<void()> function, float interval = 1);
/// 0 stands for no timer.
void unscheduleScriptFunc(int entryId);

/// For the timers above: a call of the target's `callbackFunc`, or of its `scheduleBack`, while the target is there.
template <class T>
std::function<void()> delayDealWithFunc(const std::shared_ptr<T>& target) {
    return [held = std::weak_ptr(target)] {
        if (const auto alive = held.lock()) alive->callbackFunc();
    };
}
template <class T>
std::function<void()> scheduleDealWithFunc(const std::shared_ptr<T>& target) {
    return [held = std::weak_ptr(target)] {
        if (const auto alive = held.lock()) alive->scheduleBack();
    };
}

/// `isPointInside` for a node that may be missing. Never for one without a parent.
bool isTouchInside(const Node* node, float x, float y);
/// A press and its release are a tap when the finger hardly moved.
bool isTouchTriggered(float x, float y, Vec2 start, float distance = 18);
/// The same for lists that scroll up and down.
bool isTouchTriggered(float x, float y, float startY, float distance = 18);

/// Brings a list back whose content was scrolled beyond its ends.
void checkTableViewOffsetRange(ScrollView* list);
/// A running text runs from left to right in languages that are read from the right.
void fitMarqueeStyle(Node* marquee);
