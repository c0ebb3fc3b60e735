// The host's notification centre in memory.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "local/LocalObject.h"

/// An observer that is gone, or that was taken out while a notification goes round, is not called.
class Notifications : public LocalObject {
public:
    Notifications();

    void observe(const Value& observer, const Value& handler, const std::string& name);
    void forget(const Value& observer, const std::string& name);
    void post(const std::string& name, const Value& object);
    /// Registrations whose observers are alive.
    std::size_t count() const;
    /// What somebody listens to.
    std::set<std::string> names() const;

private:
    struct Observer {
        std::weak_ptr<Object> object;
        std::string name;
        Value handler;
        bool active = true;
    };
    std::vector<std::shared_ptr<Observer>> observers_;
};
