/*
 * Decides whether a tap meets something that the player has had no time to see. Two memories feed
 * the answers, both held against the same half second of the Director's clock: a list of nodes
 * that changed without a finger, and the last tap with its screen, its place and a text that
 * describes what it pressed. hasJustChanged() searches the list, hasJustCome() compares a new tap
 * with the last one. It has to be asked before tapped() notes that same tap, or the tap would be
 * compared with itself.
 */
#include "engine/UnderFinger.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"

namespace {

constexpr double kTimeToSee = 0.5;

bool isJustNow(double time) {
    const double now = Director::getInstance().now();
    // The end is excluded, so that a start value of -0.5 can stand for no tap at all: at time 0, 0
    // < -0.5 + 0.5 is false.
    return now >= time && now < time + kTimeToSee;
}

struct Change {
    std::weak_ptr<Node> node;
    double time;
};
std::vector<Change> changes;

void forgetOld() {
    std::erase_if(changes, [](const Change& change) { return change.node.expired() || !isJustNow(change.time); });
}

struct Tap {
    std::weak_ptr<Node> screen;
    std::string thing;
    Vec2 at;
    double time = -kTimeToSee;
};
Tap lastTap;

/// What a text says beside its figures: "12.5K", "3d" and "00:05" are nothing but figures.
void addWords(std::string& words, std::string_view text) {
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    const auto isLetter = [](char c) { return static_cast<unsigned char>(c) >= 0x80 || std::isalpha(c); };
    bool inFigure = false;
    for (const char c : text) {
        // An ASCII letter right after a figure belongs to it: in "12.5K" the point ends the first
        // figure, 5 starts another, and K is left out with it. Letters beyond ASCII count as words
        // even there.
        inFigure = isDigit(c) || (inFigure && isLetter(c) && static_cast<unsigned char>(c) < 0x80);
        if (!inFigure && isLetter(c)) words += c;
    }
}

/// The texts below `node` that stand on `area`, also those that only lie over it.
void addWords(std::string& words, const Node& node, const Node& area) {
    if (!node.isVisible()) return;
    if (const auto* label = dynamic_cast<const Label*>(&node)) {
        const Size size = label->getContentSize();
        if (area.isPointInside(label->convertToWorldSpace({size.width / 2, size.height / 2})))
            addWords(words, label->getString());
    }
    for (const NodePtr& child : node.getChildren()) addWords(words, *child, area);
}

/// The row of the innermost list around `node`, or of the list that `node` is; otherwise `node` itself.
const Node& rowOf(const Node& node, Vec2 at) {
    if (const auto* list = dynamic_cast<const ScrollView*>(&node)) {
        const auto& rows = list->getContainer()->getChildren();
        const auto row = std::ranges::find_if(
            rows, [&](const NodePtr& each) { return each->isVisible() && each->isPointInside(at); });
        return row == rows.end() ? node : **row;
    }
    const Node* row = &node;
    for (const Node* above = row->getParent(); above; above = above->getParent()) {
        const auto* list = dynamic_cast<const ScrollView*>(above->getParent());
        // Rows are the direct children of a list's container, so the node reached just below the
        // container is the row.
        if (list && list->getContainer() == above) return *row;
        row = above;
    }
    return node;
}

/// By which a player tells what lies there from something else, also when it is drawn anew.
std::string thingAt(const Node& node, const Node& screen, Vec2 at) {
    std::string thing = typeid(node).name();
    thing += node.getName();
    if (const auto* control = dynamic_cast<const Control*>(&node)) thing += control->getHandlerName();
    addWords(thing, screen, rowOf(node, at));
    return thing;
}

}  // namespace

void underFinger::changedByItself(Node& node) {
    forgetOld();
    changes.push_back({ref(&node), Director::getInstance().now()});
}

bool underFinger::hasJustChanged(const Node& node) {
    forgetOld();
    return std::ranges::any_of(changes, [&](const Change& change) {
        // A change whose node is gone gives null here, and the climb then ends at the root without
        // a match.
        const Node* at = &node;
        while (at && at != change.node.lock().get()) at = at->getParent();
        return at;
    });
}

void underFinger::tapped(const Node& node, const NodePtr& screen, Vec2 at) {
    lastTap = {screen, thingAt(node, *screen, at), at, Director::getInstance().now()};
}

void underFinger::looked() { lastTap.time = -kTimeToSee; }

bool underFinger::hasJustCome(const Node& node, const NodePtr& screen, Vec2 at) {
    if (!isJustNow(lastTap.time) || std::hypot(at.x - lastTap.at.x, at.y - lastTap.at.y) > 2 * Touch::tremble())
        return false;
    // A screen that has been destroyed since gives null and so counts as another one.
    return screen != lastTap.screen.lock() || thingAt(node, *screen, at) != lastTap.thing;
}
