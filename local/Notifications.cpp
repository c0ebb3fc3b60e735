/*
 * Keeps who listens to which name and calls their handlers when it is posted. Scripts reach it
 * through the operations that the constructor offers. Observers are held weakly, so a registration
 * does not keep its object alive, and entries of gone ones stay until forget() sweeps them out.
 */
#include "local/Notifications.h"

#include <algorithm>

#include "local/Journal.h"

Notifications::Notifications() : LocalObject("CCSafeNotificationCenter") {
    // Posting has a line of its own.
    offer("registerScriptObserver", &Notifications::observe);
    offer("unregisterScriptObserver", &Notifications::forget);
    offer("postNotification", &Notifications::post);
}

void Notifications::observe(const Value& observer, const Value& handler, const std::string& name) {
    if (!observer.object()) return;
    // One observer hears a name once, through what it registered last.
    for (const auto& known : observers_) {
        if (known->name == name && known->object.lock() == observer.object()) {
            // A round under way shares this entry and calls the new handler.
            known->handler = handler;
            return;
        }
    }
    observers_.push_back(std::make_shared<Observer>(Observer{observer.object(), name, handler}));
}

void Notifications::forget(const Value& observer, const std::string& name) {
    std::erase_if(observers_, [&](const auto& known) {
        const auto object = known->object.lock();
        if (object && (object != observer.object() || known->name != name)) return false;
        // post() may still hold this entry in its copy, and the flag keeps it from being called.
        known->active = false;
        return true;
    });
}

std::size_t Notifications::count() const {
    return static_cast<std::size_t>(std::count_if(observers_.begin(), observers_.end(),
                                                  [](const auto& known) { return !known->object.expired(); }));
}

std::set<std::string> Notifications::names() const {
    std::set<std::string> names;
    for (const auto& known : observers_) {
        if (!known->object.expired()) names.insert(known->name);
    }
    return names;
}

void Notifications::post(const std::string& name, const Value& object) {
    Journal::getInstance().notify(name, object);
    // Copied because handlers may register or forget while the loop runs; a new registration does
    // not hear this round.
    const auto observers = observers_;
    for (const auto& observer : observers) {
        if (observer->name != name) continue;
        // Holds the observer while its handler runs.
        const auto alive = observer->object.lock();
        if (alive && observer->active) observer->handler({object});
    }
}
