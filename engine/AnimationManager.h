// Plays the timelines of a loaded layout.
#pragma once

#include <functional>
#include <string_view>
#include <unordered_map>

#include "engine/LayoutSchema.h"
#include "engine/Node.h"

/// Plays one timeline at a time, while the layout is in the scene.
class AnimationManager : public Object {
public:
    AnimationManager(const layout::Scope& scope, const NodePtr& root) : scope_(scope), root_(root) {}

    /// Starts a timeline over whatever plays. False when the layout has none of that name.
    bool runAnimationsForSequenceNamed(std::string_view name);
    /// Called at the end of a timeline, each time round for a looping one.
    void setAnimationCompletedCallback(std::function<void()> function) { completed_ = std::move(function); }
    /// Called when a timeline passes a call of that name.
    void setCallFunction(std::string_view name, bool document, std::function<void()> function);
    /// The timeline that plays, or played last.
    std::string_view getRunningSequenceName() const { return timeline_ ? timeline_->name : std::string_view(); }
    void stop();

    /// Used by the layout: which node an animated element became.
    void addTarget(std::int32_t element, const NodePtr& node) { targets_[element] = node; }
    void play(const layout::Timeline& timeline);

private:
    void advance(float dt);
    void show(float time);
    void callBetween(float after, float upTo);

    const layout::Scope& scope_;
    std::weak_ptr<Node> root_;
    std::unordered_map<std::int32_t, std::weak_ptr<Node>> targets_;
    std::unordered_map<std::string_view, std::function<void()>> functions_[2];
    std::function<void()> completed_;
    const layout::Timeline* timeline_ = nullptr;
    float time_ = 0;
    int timer_ = 0;
    int runs_ = 0;
};
