// The host's notification centre: named messages between the host and the features.
#pragma once

#include <functional>
#include <initializer_list>
#include <type_traits>

#include "engine/Object.h"
#include "host/Notification.h"
#include "host/Value.h"

class Node;

class CCSafeNotificationCenter {
public:
    using Handler = std::function<void(const Value& object)>;

    /// For `onEnter`: calls `handler` whenever one of the names is posted, until the node leaves the scene. A screen that
    /// another one covers still hears the answers to what was ordered on it: for 12 seconds, the longest that one takes,
    /// or until another node of its own class observes the name.
    /// The handler takes the object posted or nothing.
    template <class Function>
    static void observe(Node* node, std::initializer_list<Notification> names, const Function& handler) {
        for (const Notification name : names) {
            if constexpr (std::is_invocable_v<Function, const Value&>) observeInScene(node, name, handler);
            else observeInScene(node, name, [handler](const Value&) { handler(); });
        }
    }
    template <class Function>
    static void observe(Node* node, Notification name, const Function& handler) {
        observe(node, {name}, handler);
    }

    /// Calls `handler` with the object posted whenever `name` is. An observer that is gone is never called.
    static void registerScriptObserver(Object* observer, Handler handler, Notification name);
    static void unregisterScriptObserver(Object* observer, Notification name);
    static void postNotification(Notification name, const Value& object = {});
    /// A covered screen hears something right now: it neither opens nor closes what stands before it.
    static bool isFromBehind();

private:
    static void observeInScene(Node* node, Notification name, Handler handler);
};
