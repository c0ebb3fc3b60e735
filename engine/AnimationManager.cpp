/*
 * Plays a timeline by setting node properties from its key frames, on a timer of the root node.
 * play() starts the timer, shows time 0 and makes the calls due there; each tick then runs
 * advance(), which moves the clock, places the nodes through show() and makes the calls just
 * passed through callBetween(). Nodes are held weakly, so a track whose node is gone is skipped.
 * runs_ changes with every start and stop, which is how a running step notices that a callback has
 * changed what plays.
 */
#include "engine/AnimationManager.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"

using layout::Key;
using layout::Timeline;
using layout::Track;

namespace {

float between(float from, float to, float share) { return from + (to - from) * share; }

std::uint8_t channel(const layout::Attribute& from, const layout::Attribute& to, int shift, float share) {
    return static_cast<std::uint8_t>(between(float(from.bits >> shift & 0xff), float(to.bits >> shift & 0xff), share) +
                                     0.5f);
}

/// Puts the node where the track has it at that time.
void place(Node& node, const Track& track, float time) {
    const auto next = std::find_if(track.frames.begin(), track.frames.end(),
                                   [&](const Track::Frame& frame) { return frame.time > time; });
    // Frames must be in order of time, and there must be at least one. Before the first frame and
    // after the last, both ends are the same frame, so the value holds.
    const Track::Frame& from = next == track.frames.begin() ? *next : *(next - 1);
    const Track::Frame& to = next == track.frames.end() ? from : *next;
    // Between frames at 1 s and 3 s, time 1.5 gives 0.25, which easing bends to 0.0625 * 2.5 =
    // 0.156. Ends without a distance in time give 0 instead of a division by zero.
    float share = to.time > from.time ? (time - from.time) / (to.time - from.time) : 0;
    if (track.eased) share = share * share * (3 - 2 * share);
    const layout::Attribute& a = from.value;
    const layout::Attribute& b = to.value;
    switch (track.property) {
        case Key::At: {
            const Size area = node.getParent() ? node.getParent()->getContentSize() : Size{};
            node.setPosition(between(a.x.of(area.width), b.x.of(area.width), share),
                             between(a.y.of(area.height), b.y.of(area.height), share));
            break;
        }
        case Key::Scale:
            node.setScale(between(a.x.points, b.x.points, share), between(a.y.points, b.y.points, share));
            break;
        case Key::Rotation: node.setRotation(between(a.x.points, b.x.points, share)); break;
        case Key::Opacity:
            node.setOpacity(
                static_cast<std::uint8_t>(std::clamp(between(a.x.points, b.x.points, share), 0.0f, 255.0f) + 0.5f));
            break;
        case Key::Color:
            node.setColor({channel(a, b, 24, share), channel(a, b, 16, share), channel(a, b, 8, share)});
            break;
        case Key::Visible: node.setVisible(a.bits); break;
        default: break;
    }
}

}  // namespace

bool AnimationManager::runAnimationsForSequenceNamed(std::string_view name) {
    for (const Timeline& timeline : scope_.timelines) {
        if (timeline.name != name) continue;
        play(timeline);
        return true;
    }
    logging::warn("there is no timeline " + std::string(name));
    return false;
}

void AnimationManager::setCallFunction(std::string_view name, bool document, std::function<void()> function) {
    functions_[document][layout::keepText(name)] = std::move(function);
}

void AnimationManager::stop() {
    ++runs_;
    if (const NodePtr root = root_.lock(); root && timer_) root->unschedule(timer_);
    timer_ = 0;
}

void AnimationManager::play(const Timeline& timeline) {
    const NodePtr root = root_.lock();
    if (!root) return;
    stop();
    timeline_ = &timeline;
    time_ = 0;
    const auto self = ref(this);
    timer_ = root->schedule([self](float dt) { self->advance(dt); });
    show(0);
    // callBetween leaves out its lower bound, so only a start below zero reaches a call at time 0.
    callBetween(-1, 0);
}

void AnimationManager::advance(float dt) {
    const int run = runs_;
    const float before = time_;
    const float end = timeline_->seconds;
    time_ = std::min(time_ + dt, end);
    show(time_);
    callBetween(before, time_);
    if (run != runs_ || time_ < end) return;
    if (timeline_->loop) {
        // What the frame had left over counts for the next round, so that a loop keeps its time.
        time_ = end > 0 ? std::fmod(before + dt - end, end) : 0;
        // In a timeline of 2 s, a step of 0.3 from 1.9 lands at 0.2; the calls from 0 up to there
        // are due now, as the next tick begins after them.
        callBetween(-1, time_);
    } else {
        // Stopped first, since the callback may start another timeline, which a later stop() would
        // end.
        stop();
    }
    if (const auto completed = completed_) completed();
}

void AnimationManager::show(float time) {
    for (const Track& track : timeline_->tracks) {
        if (const NodePtr node = targets_[track.element].lock()) place(*node, track, time);
    }
}

void AnimationManager::callBetween(float after, float upTo) {
    const int run = runs_;
    for (const layout::Call& call : timeline_->calls) {
        if (call.time <= after || call.time > upTo) continue;
        const auto found = functions_[call.document].find(call.function);
        if (found == functions_[call.document].end()) continue;
        // Copied, since the function may replace its own entry through setCallFunction while it
        // runs.
        const auto function = found->second;
        function();
        if (run != runs_) return;
    }
}
