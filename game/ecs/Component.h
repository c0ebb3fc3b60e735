// The base of what a fighter or a fight is put together from.
#pragma once

#include <string>
#include <utility>

class Component {
public:
    virtual ~Component() = default;

    const std::string& getEntityId() const { return entityId_; }
    void setEntityId(std::string id) { entityId_ = std::move(id); }

    bool isEnabled() const { return enabled_; }
    void enable(bool enabled) {
        enabled_ = enabled;
        enabled ? onEnable() : onDisable();
    }
    virtual void onEnable() {}
    virtual void onDisable() {}
    virtual void update(float) {}

private:
    std::string entityId_;
    bool enabled_ = false;
};
