// Running events: what the feature layer adds to each of them, and those whose stage and texts it works out itself.
#pragma once

#include <memory>
#include <string>

#include "host/ActivityController.h"
#include "host/HostObject.h"

/// A running event, whoever made its object.
class ActivityEventObj : public ActivityObj {
public:
    using ActivityObj::ActivityObj;

    /// Whether it runs on the player's server: each one does.
    static bool isServerValid() { return true; }
    /// Name of its art pack.
    std::string getDyResName() const { return id() + "_face"; }
    /// The frames of its advert and of its icon; empty when the host has none.
    std::string getAdFrame() const;
    std::string getIconFrame() const;

private:
    void loadResource() const;
};

/// The host keeps it among its events and asks it by the names of its operations; its properties are the host's own.
/// Derive one class for each type of events that has rules of its own, and name the type beside it:
/// `const ActivityType<PuzzleEventObj> type(58);`
class ActivityEventObjForLua : public HostObject {
public:
    using Stage = ActivityObj::Stage;

    ActivityEventObjForLua();

    /// Takes the event in; false when it is not for this player.
    bool init(const Dictionary& params);

    /// Nothing for an event that has no stage now.
    virtual std::optional<Stage> getCurActivityStageAndLeftTime() { return getNormalCurActivityStageAndLeftTime(); }
    /// What the activity center shows under the event.
    virtual std::string getGameTickStr() { return getNormalGameTickStr(); }
    /// The host calls it when the activity center opens.
    virtual void requestActivityDetail() {}

    Value call(std::string_view operation, std::span<const Value> arguments) override;
    Value getProperty(std::string_view name) override { return host_.get(name); }
    void setProperty(std::string_view name, Value value) override { host_.set(name, std::move(value)); }

protected:
    /// Runs before the event is checked, and whenever the server tells the event anew.
    virtual void parse(const Dictionary& params) { host_.call("parse", params); }
    virtual bool isRelatedSwitchOpen() { return true; }

    Stage getNormalCurActivityStageAndLeftTime() const;
    std::string getNormalGameTickStr();

    std::string id() const { return host_.get<std::string>("id"); }
    double startTime() const { return host_.get<double>("startTime"); }
    double endTime() const { return host_.get<double>("endTime"); }

private:
    bool isAnalyticIDOk() const;

    /// The host's part of the object.
    HostRef host_;
};

namespace activityTypes {
using Maker = std::shared_ptr<ActivityEventObjForLua> (*)();
void add(int type, Maker maker);
/// Nothing for types that the host handles itself.
Maker find(int type);
}  // namespace activityTypes

/// Registers the class for a type of the configuration.
template <class T>
struct ActivityType {
    explicit ActivityType(int type) {
        activityTypes::add(type, []() -> std::shared_ptr<ActivityEventObjForLua> { return std::make_shared<T>(); });
    }
};
