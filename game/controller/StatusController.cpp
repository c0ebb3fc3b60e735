/*
 * Reads the fields of a status from its configuration row and finds out when it ends. The end is
 * looked up by the type, not by the status's own id: one of type 7 reads the entry "7" of the
 * running statuses, so statuses of one type share an end.
 */
#include "game/controller/StatusController.h"

#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/ToolController.h"

namespace {

int field(const ItemId& status, std::string_view name) {
    return Value(CCCommonUtilsForLua::getPropById(status, name)).integer();
}

}  // namespace

std::string StatusController::getStatusIcon(const ItemId& status) const {
    return CCCommonUtilsForLua::getPropById(status, "icon");
}
int StatusController::getStatusShowPos(const ItemId& status) const { return field(status, "show_pos"); }
int StatusController::getStatusShowType(const ItemId& status) const { return field(status, "show_type"); }
int StatusController::getStatusType(const ItemId& status) const { return field(status, "type"); }

std::optional<double> StatusController::getStatusEndTime(const ItemId& status) const {
    const Dictionary running = ToolController::statusItems().dictionary(std::to_string(getStatusType(status)));
    if (!running.has("endTime")) return {};
    return secondsOf(running["endTime"]);
}
