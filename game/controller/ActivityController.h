// What the feature layer adds to the host's running events.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/controller/ActivityEventObj.h"
#include "host/ActivityController.h"

class ActivityController : public host::ActivityController {
public:
    /// Empty when no event of that id is running.
    static ActivityEventObj getActObj(const ItemId& id) {
        return ActivityEventObj(host::ActivityController::getActObj(id));
    }
    /// The object of an event that the server announced; nothing for events that the host handles itself and for those
    /// that are not for this player.
    static std::shared_ptr<ActivityEventObjForLua> createActObjByParams(const Dictionary& params);
    static bool isActivityOpen(const ItemId& id) { return static_cast<bool>(getActObj(id)); }
    /// Has the host show an event, and counts the visit.
    static void shouActUIById(const ItemId& id);
    /// Opens the screen that the feature layer draws for a running event.
    static void openActUI(const std::string& id);
};

/// For an event whose owner decides what opens, beside the owner's code:
/// `const ActivityOpener opener("57160", [] { cup().requestActivityData(true); });`
struct ActivityOpener {
    ActivityOpener(std::string_view activityId, void (*open)());
};
