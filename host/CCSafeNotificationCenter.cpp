#include "host/CCSafeNotificationCenter.h"

#include "engine/Node.h"
#include "host/HostObject.h"

namespace {

HostRef host() { return HostRef::named("CCSafeNotificationCenter"); }

}  // namespace

void CCSafeNotificationCenter::observeInScene(Node* node, std::string_view name,
                                              std::function<void(const Value&)> handler) {
    if (!node) return;
    registerScriptObserver(node, std::move(handler), name);
    node->atExit([node, name = std::string(name)] { unregisterScriptObserver(node, name); });
}

void CCSafeNotificationCenter::registerScriptObserver(Object* observer, std::function<void(const Value&)> handler,
                                                      std::string_view name) {
    if (!observer || !handler) return;
    std::function<void(Value)> told = tied(observer, std::move(handler));
    host().call("registerScriptObserver", ref(observer), callback(std::move(told)), name);
}

void CCSafeNotificationCenter::unregisterScriptObserver(Object* observer, std::string_view name) {
    if (observer) host().call("unregisterScriptObserver", ref(observer), name);
}

void CCSafeNotificationCenter::postNotification(std::string_view name, const Value& object) {
    host().call("postNotification", name, object);
}
