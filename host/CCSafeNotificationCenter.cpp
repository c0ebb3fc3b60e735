#include "host/CCSafeNotificationCenter.h"

#include <limits>
#include <memory>
#include <string>
#include <utility>

#include "engine/Director.h"
#include "host/HostObject.h"
#include "host/PopupBaseView.h"

namespace {

/// The longest that an answer takes.
constexpr double kAnswerSeconds = 12;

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

}  // namespace

void CCSafeNotificationCenter::observeInScene(Node* node, Notification name, Handler handler) {
    if (!node) return;
    const auto forget = [node, name = std::string(name.text())] {
        unregisterScriptObserver(node, Notification::fromOutside(name));
    };
    const auto hearsUntil = std::make_shared<double>(std::numeric_limits<double>::infinity());
    const auto told = [hearsUntil, handler = std::move(handler)](const Value& object) {
        if (now() <= *hearsUntil) handler(object);
    };
    // Back in view within the 12 seconds, it would hear everything twice.
    forget();
    registerScriptObserver(node, told, name);
    node->atExit([node, hearsUntil, forget] {
        if (!isCovered(*node)) return forget();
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
