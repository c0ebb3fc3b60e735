#include "host/CCSafeNotificationCenter.h"

#include <string>
#include <utility>

#include "engine/Node.h"
#include "host/HostObject.h"

namespace {

HostRef host() { return HostRef::named("CCSafeNotificationCenter"); }

}  // namespace

void CCSafeNotificationCenter::observeInScene(Node* node, Notification name, Handler handler) {
    if (!node) return;
    registerScriptObserver(node, std::move(handler), name);
    node->atExit(
        [node, name = std::string(name.text())] { unregisterScriptObserver(node, Notification::fromOutside(name)); });
}

void CCSafeNotificationCenter::registerScriptObserver(Object* observer, Handler handler, Notification name) {
    if (!observer || !handler) return;
    std::function<void(Value)> told = tied(observer, std::move(handler));
    host().call("registerScriptObserver", ref(observer), callback(std::move(told)), name.text());
}

void CCSafeNotificationCenter::unregisterScriptObserver(Object* observer, Notification name) {
    if (observer) host().call("unregisterScriptObserver", ref(observer), name.text());
}

void CCSafeNotificationCenter::postNotification(Notification name, const Value& object) {
    host().call("postNotification", name.text(), object);
}
