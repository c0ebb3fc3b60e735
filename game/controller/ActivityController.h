// What the feature layer adds to the host's running events.
#pragma once

#include <memory>
#include <string>

#include "game/controller/ActivityEventObj.h"
#include "host/ActivityController.h"

class ActivityController : public host::ActivityController {
public:
    /// The object of an event that the server announced; nothing for events that the host handles itself.
    static std::shared_ptr<ActivityEventObjForLua> createActObjByParams(const Dictionary& params);
    static bool isActivityOpen(const ItemId& id) { return static_cast<bool>(getActObj(id)); }
    /// The frame that stands for an event in icons; empty when the host has none.
    static std::string getIconFrame(const ItemId& id);
    /// Has the host show an event, and counts the visit.
    static void shouActUIById(const ItemId& id);
    /// Opens the screen that the feature layer draws for a running event.
    static void openActUI(const ItemId& id);
};
