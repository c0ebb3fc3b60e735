// Events whose stage and texts the feature layer works out itself.
#pragma once

#include <string>

#include "host/ActivityStage.h"
#include "host/HostObject.h"

/// The host keeps it among its events and asks it by the names of its operations. Derive one class for each kind of
/// event that has rules of its own.
class ActivityEventObjForLua : public RecordObject {
public:
    struct Stage {
        ActivityStage stage = ActivityStage_Preparing;
        /// Seconds; below 0 when there is nothing to count down.
        double left = -1;
    };

    using RecordObject::RecordObject;

    virtual Stage getCurActivityStageAndLeftTime();
    virtual std::string getGameTickStr();
    /// Name of the event's art pack.
    virtual std::string getDyResName() { return data.text("id") + "_face"; }
    /// The host calls it when the activity center opens.
    virtual void requestActivityDetail() {}

    Value call(std::string_view operation, std::span<const Value> arguments) override;
};
