// The statuses that can be in force in the city, as their configuration rows tell them.
#pragma once

#include <optional>
#include <string>

#include "CommonLib/Controller.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/ToolController.h"

class StatusController : public Controller<StatusController> {
public:
    /// The frame of its picture; empty for an unknown one.
    static std::string getStatusIcon(const ItemId& status) { return fieldOf(status, "icon"); }
    /// Its place in the row of pictures, and whether it stands there at all: 0 for no.
    static int getStatusShowPos(const ItemId& status) { return number(status, "show_pos"); }
    static int getStatusShowType(const ItemId& status) { return number(status, "show_type"); }
    static int getStatusType(const ItemId& status) { return number(status, "type"); }
    /// In seconds; nothing while it isn't in force.
    static std::optional<double> getStatusEndTime(const ItemId& status) {
        const Dictionary running = ToolController::statusItems().dictionary(std::to_string(getStatusType(status)));
        if (!running.has("endTime")) return {};
        return secondsOf(running["endTime"]);
    }

private:
    static int number(const ItemId& status, std::string_view field) { return Value(fieldOf(status, field)).integer(); }
};
