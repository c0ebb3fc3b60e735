#include "host/CCSafeNotificationCenter.h"

#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/Director.h"
#include "host/HostObject.h"
#include "host/PopupBaseView.h"

namespace {

/// The longest that an answer takes.
constexpr double kAnswerSeconds = 12;

bool isBehind = false;

HostRef host() { return HostRef::named("CCSafeNotificationCenter"); }

double now() { return Director::getInstance().now(); }

/// The node is out of the scene with its whole screen, not alone as a list's row.
bool isCovered(const Node& node) {
    const Node* screen = nullptr;
    for (const Node* above = &node; above; above = above->getParent()) {
        if (dynamic_cast<const PopupBaseView*>(above)) screen = above;
    }
    return screen && !screen->isRunning();
}

/// Is covered, and still hears the name.
struct Listener {
    std::weak_ptr<Object> node;
    std::string name;
};
std::vector<Listener> covered;

/// What is posted from now on is meant for `newcomer`, not for its like behind it.
void takeOver(const Node& newcomer, std::string_view name) {
    std::erase_if(covered, [&](const Listener& listener) {
        const auto node = listener.node.lock();
        if (!node) return true;
        const Object& behind = *node;
        if (listener.name != name || typeid(behind) != typeid(newcomer)) return false;
        CCSafeNotificationCenter::unregisterScriptObserver(node.get(), Notification::fromOutside(name));
        return true;
    });
}

}  // namespace

void CCSafeNotificationCenter::observeInScene(Node* node, Notification name, Handler handler) {
    if (!node) return;
    const auto forget = [node, name = std::string(name.text())] {
        unregisterScriptObserver(node, Notification::fromOutside(name));
    };
    const auto hearsUntil = std::make_shared<double>(std::numeric_limits<double>::infinity());
    const auto told = [hearsUntil, handler = std::move(handler)](const Value& object) {
        if (now() > *hearsUntil) return;
        const bool isCovered = *hearsUntil < std::numeric_limits<double>::infinity();
        const bool before = std::exchange(isBehind, isCovered);
        handler(object);
        isBehind = before;
    };
    takeOver(*node, name.text());
    // Back in view within the 12 seconds, it would hear everything twice.
    forget();
    registerScriptObserver(node, told, name);
    node->atExit([node, name = std::string(name.text()), hearsUntil, forget] {
        if (!isCovered(*node)) return forget();
        covered.push_back({node->weak_from_this(), name});
        *hearsUntil = now() + kAnswerSeconds;
        // Closing ends what the node keeps.
        node->keep({nullptr, [forget](void*) { forget(); }});
    });
}

void CCSafeNotificationCenter::registerScriptObserver(Object* observer, Handler handler, Notification name) {
    if (!observer || !handler) return;
    std::function<void(Value)> told = tied(observer, std::move(handler));
    host().call("registerScriptObserver", ref(observer), callback(std::move(told)), name.text());
}

void CCSafeNotificationCenter::unregisterScriptObserver(Object* observer, Notification name) {
    // It may just be going.
    if (const auto alive = ref(observer)) host().call("unregisterScriptObserver", alive, name.text());
}

void CCSafeNotificationCenter::postNotification(Notification name, const Value& object) {
    host().call("postNotification", name.text(), object);
}

bool CCSafeNotificationCenter::isFromBehind() { return isBehind; }
