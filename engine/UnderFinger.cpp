#include "engine/UnderFinger.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/Director.h"
#include "engine/Node.h"

namespace {

struct Change {
    std::weak_ptr<Node> node;
    double time;
};
std::vector<Change> changes;

void forgetOld() {
    constexpr double kTimeToSee = 0.5;
    std::erase_if(changes, [now = Director::getInstance().now()](const Change& change) {
        return change.node.expired() || now < change.time || now >= change.time + kTimeToSee;
    });
}

}  // namespace

void underFinger::changedByItself(Node& node) {
    forgetOld();
    changes.push_back({ref(&node), Director::getInstance().now()});
}

bool underFinger::hasJustChanged(const Node& node) {
    forgetOld();
    return std::ranges::any_of(changes, [&](const Change& change) {
        const Node* at = &node;
        while (at && at != change.node.lock().get()) at = at->getParent();
        return at;
    });
}
